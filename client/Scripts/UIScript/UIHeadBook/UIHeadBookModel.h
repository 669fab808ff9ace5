#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"

namespace protoDef {
class resGetAchievementBook;
}

// A building at one of its levels, and whether its one reward was claimed.
struct PetItemInfo {
  int32_t BuildLevel = 0;
  int32_t BuildTypeID = 0;
  bool isGetReward = false;
};

struct HandBookLevel {
  int32_t BuildLevel = 0;
  std::vector<std::shared_ptr<PetItemInfo>> PetCellInfoList;  // in the order of the table of types
};

class UIHeadBookModel : public BaseModel {
 public:
  std::vector<HandBookLevel> HandBookInfoList;  // the lowest level first

  void GetAchievementBook(std::function<void()> callBack);
  void ResGetAchievementBook(const protoDef::resGetAchievementBook& answer);
  // One claim at a time; a refused one is never called back.
  void AchievementBookReward(int32_t buildingID, int32_t buildingLevel, std::function<void()> callBack);
  void ResAchievementBookReward();

 private:
  std::function<void()> GetAchievementBookCallBack;
  std::function<void()> AchievementBookRewardCallBack;
};
