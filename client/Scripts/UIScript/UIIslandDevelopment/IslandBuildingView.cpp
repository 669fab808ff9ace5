#include "client/Scripts/UIScript/UIIslandDevelopment/IslandBuildingView.h"

#include <string>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/UIScript/UIIslandDevelopment/UIIslandDevelopmentModel.h"
#include "client/Scripts/UIScript/UIIslandDevelopment/UIIslandDevelopmentView.h"
#include "client/Scripts/UIScript/UIShowRewards/GiftRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "engine/draw/Label.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Clip.h"
#include "engine/motion/Particles.h"
#include "engine/scene/Type.h"

COMPONENT(IslandBuildingView, engine::Component, FIELD(LV), FIELD(costText), FIELD(tooDear), FIELD(upgradeBtn),
          FIELD(unlockBtn), FIELD(buildingBtn), FIELD(GetRewardsBtn), FIELD(ani))

void IslandBuildingView::Awake() {
  UIUtils::ButtonAddListener(upgradeBtn, [this] { OnUpgradeClick(); });
  UIUtils::ButtonAddListener(unlockBtn, [this] { OnUnlockBtnClick(); });
  UIUtils::ButtonAddListener(buildingBtn, [this] { OnBuildingBtnClick(); });
  UIUtils::ButtonAddListener(GetRewardsBtn, [this] {
    model->IslandBuildingReward(typeID, [this](int32_t num) { GetRewardBtnCallBack(num); });
  });
  EventCenter::AddListener<EventMsgType::IslandProp, &IslandBuildingView::UIUpdate>(this);
  ani->speed = RandomUtil::RandomFloat(0.5f, 1);  // so that the buildings don't sway in step
  if (!model) node->SetActive(false);
}

void IslandBuildingView::UIInit(UIIslandDevelopmentView& window, UIIslandDevelopmentModel& island, int32_t type) {
  view = &window;
  model = &island;
  typeID = type;
  lv = island.GetBuildingLV(type);
  isGetReward = island.GetBuildingRewardState(type);
  node->SetActive(true);
  UIUpdate();
}

void IslandBuildingView::UIUpdate() {
  if (!model) return;
  const auto* nextDefine = model->GetNextBuildingDefine(typeID, lv);
  upgradeCost = nextDefine ? nextDefine->Cost : noNextLevel;
  const bool isBuilt = lv > 0;
  unlockBtn->node->SetActive(model->GetBuildingLV(typeID) == 0);
  costText->SetText(std::to_string(upgradeCost));
  tooDear->SetActive(!CanPay());
  buildingBtn->node->SetActive(isBuilt);
  LV->SetText(Localization::Get("IslandBuildingLevel", lv));
  GetRewardsBtn->node->SetActive(isBuilt && !isGetReward);
  upgradeBtn->node->SetActive(isBuilt && CanPay());
}

bool IslandBuildingView::CanPay() const { return upgradeCost != noNextLevel && model->GoldBars() >= upgradeCost; }

void IslandBuildingView::OnUnlockBtnClick() {
  if (upgradeCost == noNextLevel) return;
  if (!CanPay()) return view->ShowBuildingTipsWindow(upgradeCost, true);
  model->SetIslandBuildingUpgrade(typeID, [this] { ShowSmook(); });
}

void IslandBuildingView::ShowSmook() {
  engine::Node* smook = view->Smook;
  smook->SetActive(false);  // it may still stand over another site
  smook->SetAnchoredPosition(node->AnchoredPosition());
  smook->SetActive(true);
  Timer::Register(this, smook->Get<engine::Animator>()->CurrentLength(), [this] {
    view->Smook->SetActive(false);
    EventCenter::Broadcast<EventMsgType::IslandBuildUpgrade>();
  });
}

void IslandBuildingView::OnUpgradeClick() {
  model->SetIslandBuildingUpgrade(typeID, [this] {
    view->Effect->node->SetAnchoredPosition(node->AnchoredPosition());
    view->Effect->Play();
    view->ShowSliderAni();
    EventCenter::Broadcast<EventMsgType::IslandBuildUpgrade>();
  });
}

void IslandBuildingView::OnBuildingBtnClick() {
  if (upgradeCost != noNextLevel) view->ShowBuildingTipsWindow(upgradeCost, false);
}

void IslandBuildingView::GetRewardBtnCallBack(int32_t num) {
  isGetReward = true;
  GetRewardsBtn->node->SetActive(false);
  ShowRewardPopUp<NormalOneCloseBtnShowRewards>(RewardItemList{{ConstDefine::Diamond, num}});
}
