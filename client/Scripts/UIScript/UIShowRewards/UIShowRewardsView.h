#pragma once

#include <memory>

#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsNode.h"

class UIShowRewardsDataBase;
enum class AdsType : int32_t;

// The one form that all rewards are shown on.
class UIShowRewardsView : public UIBase {
 public:
  UIShowRewardsNode::ShowRewardsTitles titles;
  UIShowRewardsNode::ShowRewardsScrollView scrollView;
  UIShowRewardsNode::ShowRewardsButtons buttons;
  UIShowRewardsNode::ShowRewardsEffects effects;
  UIShowRewardsNode::ShowRewardsMiddleElement middleElement;
  engine::Ref<MyButton> closeButton;
  UIShowRewardsNode::ShowRewardsDoubleImage doubleImage;
  std::shared_ptr<UIShowRewardsDataBase> dataBase;  // on the screen

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void OnClosed() override;

  void ResetView();
  void CloseButtonVisible(bool isShow);
  void ShowRewardEffect(const UIShowRewardsNode::RewardItemList& rewards) const;  // they fly to the top bar

 private:
  void AdsPlayFailedCallBack(AdsType type);

  engine::Vector2 closeButtonPlace;  // at the corner of the items
};
