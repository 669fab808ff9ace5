#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"
#include "tables/Values.h"

// What lies on the wheel, what was won, and how many adverts are left.
class LuckDrawModel : public BaseModel {
 public:
  std::vector<QuenmarkConfig::RewardItem> randomRewardItemLst;  // by cell
  std::vector<QuenmarkConfig::RewardItem> GetReardsItem;        // the last prize, as the server told it
  int32_t luckDrawPos = 0;                                      // its cell
  int32_t luckDarwADCount = 0;

  void Init();
  void InitLuckDrawData();  // lays the prizes onto the cells in a new order
  // Looks for the cell with this row's prize; without one `luckDrawPos` stays.
  void GetLuckDrawPos(uint32_t rewardID);

 private:
  void CheckTicketsCount();
  std::string _fullPath;  // of the red dot
};
