#include "client/Scripts/UIScript/UILive/UILiveResult.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/FXManager/FXManager.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Network/Request/UILive.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/Rune/UIRuneController.h"
#include "client/Scripts/UIScript/UIECom/EComController.h"
#include "client/Scripts/UIScript/UIItem/UIItem.h"
#include "client/Scripts/UIScript/UILive/LiveController.h"
#include "client/Scripts/UIScript/UISceneUnlockTalk/SceneUnlockTalkController.h"
#include "engine/scene/Type.h"
#include "tables/ServiceTables.h"
#include "tables/TaskTables.h"

using QuenmarkConfig::AdsInfoType;

COMPONENT(UILiveResult, UIBase, FIELD(lineTxt), FIELD(diamondTxt), FIELD(scrollView), FIELD(failureReceiveBtn),
          FIELD(successReceiveBtn), FIELD(diamondReceiveBtn), FIELD(successObj), FIELD(failureObj))

void UILiveResult::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(failureReceiveBtn, [this] { ReceiveAward(); });
  UIUtils::ButtonAddListener(successReceiveBtn, [this] { ReceiveAward(); });
  UIUtils::ButtonAddListener(diamondReceiveBtn, [this] { OnDiamondReceiveBtnClicked(); });
  diamondTxt->SetText(std::to_string(DiamondPrice(AdsInfoType::EcomRecoverDamage)));
}

void UILiveResult::SetViewToControl() { LiveController::Instance().uiLiveResult = this; }

void UILiveResult::Refresh() {
  const LiveModel& show = *LiveController::Instance().liveModel;
  const auto& rewards = show.LiveEndRewards;
  successObj->SetActive(show.liveResult);
  failureObj->SetActive(!show.liveResult);
  diamondReceiveBtn->SetInteractable(true);
  lineTxt->SetText(show.liveResult ? show.successLines : show.failureLines);
  PlayShortSound(show.liveResult ? "telecast_finish_success" : "telecast_finish_defeat");
  scrollView->ReplaceItems(static_cast<int>(rewards.size()), [&](engine::Node* cell, int index) {
    cell->Get<UIItem>()->ItemSetRewardNoIncome(rewards[index]);
  });
  if (!show.liveResult) return;
  UIRuneController::Instance().SetRuneData(QuenmarkConfig::RuneType::ECom, 1);
  SDKTool::OnPropOutPutEvent("直播带货获得道具", rewards);
  SDKTool::OnCurrencyOutPutEvent("直播带货获得货币", "", rewards);
}

void UILiveResult::OnClosed() {
  UIBase::OnClosed();
  SceneUnlockTalkController::Instance().CheckTutorial();
}

void UILiveResult::ReceiveAward() {
  if (FXManager* effects = FXManager::Instance()) {
    effects->DoFlyGold(node->Parent()->WorldPosition());
    effects->DoFlyGdp(node->Parent()->WorldPosition());
  }
  CloseUIBase();
  LiveController::Instance().ResetData();
}

void UILiveResult::OnDiamondReceiveBtnClicked() {
  if (!Ledger().ConsumeDiamond(DiamondPrice(AdsInfoType::EcomRecoverDamage), false)) return;
  diamondReceiveBtn->SetInteractable(false);
  NetWorkRequest::EcomRecoverDamage();
}
