#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsView.h"

#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/Scripts/FXManager/FXManager.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsDataBase.h"
#include "engine/scene/Type.h"

COMPONENT(UIShowRewardsView, UIBase, FIELD(titles.titleRoot), FIELD(titles.titleText), FIELD(titles.buildingTitleText),
          FIELD(titles.roleNameText), FIELD(titles.redTitleImageRoot), FIELD(titles.roleUpgradeImage),
          FIELD(titles.unlockRoleImage), FIELD(titles.plotsTitleImageRoot), FIELD(titles.plotsFailureTitle),
          FIELD(titles.plotsSuccessTitle), FIELD(titles.charmCityTitle), FIELD(titles.charmCitySuccessTitle),
          FIELD(titles.charmCityFailureTitle), FIELD(titles.isLandGoldBarTitle), FIELD(scrollView.scrollViewRoot),
          FIELD(scrollView.middleOneRewardsView), FIELD(scrollView.middleMoreRewardsView),
          FIELD(scrollView.bottomRewardsView), FIELD(scrollView.BottomRewardBG), FIELD(buttons.buttonsRoot),
          FIELD(buttons.normalBtn_Green), FIELD(buttons.normalBtnText), FIELD(buttons.normalBtn_Gray),
          FIELD(buttons.normalBtnText_Gray), FIELD(buttons.doubleBtn), FIELD(buttons.doubleBtnText),
          FIELD(buttons.sureBtn), FIELD(effects.effectsRoot), FIELD(effects.winEffect), FIELD(effects.failureEffect),
          FIELD(effects.committeeEffect), FIELD(middleElement.middleElementRoot), FIELD(middleElement.roleSpineRoot),
          FIELD(middleElement.buildingSpineRoot), FIELD(middleElement.propertyRoot), FIELD(middleElement.levelText),
          FIELD(middleElement.productionText), FIELD(middleElement.lessRiskText),
          FIELD(middleElement.buildingAddationRoot), FIELD(middleElement.buildingCreateTxt),
          FIELD(middleElement.unlockSpecImage), FIELD(middleElement.buildingImage), FIELD(middleElement.powerGo),
          FIELD(middleElement.avater), FIELD(middleElement.powerTxt), FIELD(middleElement.plotsRoot),
          FIELD(middleElement.plotsSuccessImage), FIELD(middleElement.plotsFailureImage),
          FIELD(middleElement.FaliureImage), FIELD(middleElement.RewardRoot), FIELD(middleElement.failureRewardText),
          FIELD(middleElement.failurePlotsBtnRoot), FIELD(middleElement.failureBottomText),
          FIELD(middleElement.luckDraw), FIELD(middleElement.luckDrawGoldText), FIELD(middleElement.charmCityRoot),
          FIELD(middleElement.charmCityPKMsg), FIELD(middleElement.charmCityRewards), FIELD(middleElement.nameText),
          FIELD(middleElement.IntegralText), FIELD(middleElement.rankPKText), FIELD(middleElement.imgAddIcon),
          FIELD(middleElement.imgReduceIcon), FIELD(middleElement.intergalChangeText),
          FIELD(middleElement.CharmCityStageName), FIELD(middleElement.CharmCityRewardsEffect),
          FIELD(middleElement.talkRoot), FIELD(middleElement.talkText), FIELD(middleElement.hideTaskRoot),
          FIELD(middleElement.isLandRoot), FIELD(closeButton), FIELD(doubleImage.doubleRoot))

void UIShowRewardsView::Awake() {
  UIBase::Awake();
  closeButtonPlace = closeButton->node->AnchoredPosition();
  ResetView();
  EventCenter::AddListener<EventMsgType::AdsPlayFailed, &UIShowRewardsView::AdsPlayFailedCallBack>(this);
}

void UIShowRewardsView::SetViewToControl() { UIShowRewardsController::Instance().UIShowRewardsView = this; }

void UIShowRewardsView::Refresh() {
  UIShowRewardsController::Instance().IsShowing = true;
  const auto* rewards = Data<std::shared_ptr<UIShowRewardsDataBase>>();
  dataBase = rewards ? *rewards : nullptr;
}

void UIShowRewardsView::ResetView() {
  titles.HideAll();
  scrollView.HideAll();
  buttons.HideAll();
  effects.HideAll();
  middleElement.HideAll();
  doubleImage.HideAll();
  CloseButtonVisible(false);
  closeButton->node->SetAnchoredPosition(closeButtonPlace);
}

void UIShowRewardsView::CloseButtonVisible(bool isShow) {
  closeButton->node->SetActive(isShow);
  closeButton->SetInteractable(isShow);
}

void UIShowRewardsView::ShowRewardEffect(const UIShowRewardsNode::RewardItemList& rewards) const {
  if (FXManager* effects = FXManager::Instance()) effects->ShowRewardEffect(rewards, node->Parent()->WorldPosition());
}

void UIShowRewardsView::OnClosed() {
  UIBase::OnClosed();
  ResetView();
  data.reset();
  const auto closed = std::exchange(dataBase, nullptr);
  if (closed) closed->Closed();
  UIShowRewardsController& controller = UIShowRewardsController::Instance();
  if (closed && closed->IsChallenge) {
    controller.IsShowing = false;
    // Its feature goes on first, perhaps with a talk.
    Timer::Register(nullptr, 0.5f, [] { UIShowRewardsController::Instance().ShowForm(false); });
  } else {
    controller.PopForm();
  }
}

void UIShowRewardsView::AdsPlayFailedCallBack(AdsType type) {
  if (type != AdsType::ShowRewardsButtonReset) return;
  if (dataBase) dataBase->AskAgain();
  for (MyButton* button :
       {buttons.doubleBtn.get(), buttons.normalBtn_Gray.get(), buttons.normalBtn_Green.get(), buttons.sureBtn.get()}) {
    button->SetInteractable(true);
  }
}
