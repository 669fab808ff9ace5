/*
 * Turns a building's transition, or a new building, into a reward pop-up with a normal and a
 * doubled claim. BuildDataAction adds the form and gives it both callbacks. Either one reports the
 * reward, clears isBuildingTransfer and has the guide and story talks checked again, the normal
 * claim at once and the doubled one when the form closes.
 */
#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/Building/UIBaseBuilding.h"
#include "client/Scripts/UIScript/UISceneUnlockTalk/SceneUnlockTalkController.h"
#include "client/Scripts/UIScript/UIShowRewards/UIBuildingShowRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "tables/BuildingTables.h"
#include "tables/CommonTables.h"
#include "tables/ServiceTables.h"

using QuenmarkConfig::AdvertiseDefine;
using QuenmarkConfig::BuildingDefine;

void UIShowRewardsController::AddListener() {
  EventCenter::AddListener<EventMsgType::BuildingTransition, &UIShowRewardsController::BuildingTransitionAction>(this);
  EventCenter::AddListener<EventMsgType::NewBuilding, &UIShowRewardsController::NewBuilding>(this);
  EventCenter::AddListener<EventMsgType::UFOEnd, &UIShowRewardsController::ShowTalk>(this);
  EventCenter::AddListener<EventMsgType::PlotTalkEnd, &UIShowRewardsController::TalkEnd>(this);
}

// Mirrors AddListener pair by pair; an event added there needs its line here too.
void UIShowRewardsController::RemoveListener() {
  EventCenter::RemoveListener<EventMsgType::BuildingTransition, &UIShowRewardsController::BuildingTransitionAction>(
      this);
  EventCenter::RemoveListener<EventMsgType::NewBuilding, &UIShowRewardsController::NewBuilding>(this);
  EventCenter::RemoveListener<EventMsgType::UFOEnd, &UIShowRewardsController::ShowTalk>(this);
  EventCenter::RemoveListener<EventMsgType::PlotTalkEnd, &UIShowRewardsController::TalkEnd>(this);
}

void UIShowRewardsController::NewBuilding(int32_t buildId) {
  // BuildingTransitionAction only adds the form and doesn't call ShowForm. A new building
  // therefore calls it right away, while a transition leaves it to a later call such as the one in
  // ShowTalk.
  BuildingTransitionAction(buildId);
  ShowForm(false);
}

void UIShowRewardsController::ShowTalk() {
  UIBaseBuilding::SetUpgradeAnimationState(false);
  ShowForm(false);
}

void UIShowRewardsController::BuildingTransitionAction(int32_t buildId) {
  const auto* adsCfg =
      SystemControl::Get<AdsSystem>()->GetAdsConfigByAdsInfoType(QuenmarkConfig::AdsInfoType::BuildingRewardsAds);
  BuildDataAction(adsCfg, Buildings().GetBuildingDefine(buildId));
}

// Common to both claims. The claim text tells them apart in the currency report: empty for the
// normal one, a label for the doubled one.
static void StageChangeEnded(const BuildingDefine& cfg, const std::string& claim) {
  SDKTool::OnAdsModuleActived(QuenmarkConfig::FucntionModuleType::BuildingUpgrade);
  SDKTool::OnPropOutPutEvent("建筑转职获得道具", cfg.RewardList);
  SDKTool::OnCurrencyOutPutEvent("建筑转职获得货币", claim, cfg.RewardList);
  Buildings().DoFlySpecialty(cfg);
  // While this is set, PauseReason holds back all steps and talks, so it has to be cleared before
  // CheckTutorial runs.
  TutorialController::Instance().isBuildingTransfer = false;
}

static void EndGuideStep(const BuildingDefine& cfg) {
  // Only the committee building moves the guide's state machine on; other types leave it alone.
  if (cfg.Type == QuenmarkConfig::BuildingType::Committee) TutorialController::Instance().SetStateMachine();
}

void UIShowRewardsController::BuildDataAction(const AdvertiseDefine* adsCfg, const BuildingDefine* cfg) {
  if (!cfg) {
    // No pop-up will come to clear the flag, so it is cleared here. Left set, it would go on
    // blocking the guide and the talks.
    TutorialController::Instance().isBuildingTransfer = false;
    return;
  }
  ClaimButtons claim = ClaimButtons::Of(adsCfg);
  // Holds the pointer to the row, not a copy, so the row has to outlive the form.
  claim.normalAction = [cfg] {
    MyLog::Log("建筑转职单倍奖励");
    StageChangeEnded(*cfg, "");
    SceneUnlockTalkController::Instance().CheckTutorial();
    EndGuideStep(*cfg);
  };
  const auto form = AddForm<UIBuildingShowRewards>(*cfg, cfg->buildName, adsCfg ? adsCfg->Title : "", cfg->RewardList,
                                                   ShowRewardsItemType::BottomReward, std::move(claim));
  // Without an advertisement row there is nothing to double, so the form becomes a normal one.
  form->isNormalRewards = !adsCfg;
  // What is due may close the pop-up, which still shows the doubled reward, so it has to wait.
  form->doubleAction = [cfg, &form = *form] {
    MyLog::Log("建筑转职双倍奖励");
    NetWorkRequest::ReceiveAdRewards();
    SDKTool::OnAdsClickedEvent(50);
    StageChangeEnded(*cfg, "广告双倍");
    EndGuideStep(*cfg);
    // Set only on this path, since the normal claim has already made its check.
    form.onClosed = [] { SceneUnlockTalkController::Instance().CheckTutorial(); };
  };
}
