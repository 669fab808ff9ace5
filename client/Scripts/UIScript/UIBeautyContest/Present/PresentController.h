#pragma once

#include <cstdint>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"
#include "engine/base/Object.h"
#include "tables/Values.h"

class UIPresentView;

class UIPresentModel : public BaseModel {
 public:
  // Each gift with the player's present count, by ascending id.
  static std::vector<QuenmarkConfig::RewardItem> GetUIPresentItems();
  static int32_t GetPopularityAdditionByID(int32_t itemId);  // 0 for what is no gift
};

// The player's gifts to the own contestant. The item is spent at once; its popularity comes with the server's answer.
class PresentController : public BaseController<PresentController> {
 public:
  engine::Ref<UIPresentView> presentView;  // from its first opening on

  void GetGift(int32_t presentID);
  void BeautySendGiftCallBack(int32_t presentID);
};
