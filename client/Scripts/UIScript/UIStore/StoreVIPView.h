#pragma once

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"

// The VIP card: today's reward for its holder, the offer for everybody else.
class StoreVIPView : public UIBase {
 public:
  engine::Ref<MyButton> CloseBtn;

  engine::Ref<engine::Node> IsVIPPanel;
  engine::Ref<engine::Label> TimeRemaining;
  engine::Ref<engine::Node> RewardItem;  // the template of the cells below RewardParent
  engine::Ref<engine::Node> RewardParent;
  engine::Ref<MyButton> GetRewardsBtn;

  engine::Ref<engine::Node> NOVIPPanel;
  engine::Ref<MyButton> BuyVIPBtn;
  engine::Ref<engine::Label> VIPPrice;
  engine::Ref<engine::Node> NoVIPItem;      // the template of the cells in the three lists
  engine::Ref<engine::Node> CurDayContent;  // the first day's rewards without the supervisors' pieces
  engine::Ref<engine::Node> EveryDayContent;
  engine::Ref<engine::Node> SpvisorContent;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;

 private:
  void ShowCard();
  void ShowOffer();
};
