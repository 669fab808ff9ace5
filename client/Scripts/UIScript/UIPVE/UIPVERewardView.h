#pragma once

#include <cstdint>
#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Scripts/UIScript/UIPVE/BoxItem.h"
#include "engine/draw/Label.h"
#include "tables/Values.h"

struct PVERewardInfo {
  int32_t plotID = 0;                                   // its row in the table PVEReward
  std::vector<QuenmarkConfig::RewardItem> rewardItems;  // the first one counts minutes of production
  engine::Ref<BoxItem> CurBoxItem;
};

// Offers the gold of a map's paid cell for diamonds. Opened with a PVERewardInfo.
class UIPVERewardView : public UIBase {
 public:
  engine::Ref<engine::Label> MinuteText;
  engine::Ref<engine::Label> ProfitText;
  engine::Ref<engine::Label> diamondTxt;
  engine::Ref<MyButton> AdBtn;  // pays
  engine::Ref<MyButton> CloseBtn;

  void Awake() override;
  void Refresh() override;

 private:
  void AdClick();
  void Bought();

  PVERewardInfo rewardInfo;
  int32_t consumeDiamond = 0;
};
