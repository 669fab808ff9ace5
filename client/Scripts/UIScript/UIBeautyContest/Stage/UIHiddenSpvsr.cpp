/*
 * Drives the panel of the hidden supervisor: Awake looks the supervisor up and writes the goal,
 * and each OnEnable updates the claim button, the lock text and the silhouette. Claiming goes
 * through the server, and the answer comes back by the callback that Awake leaves with
 * BeautyContestController. That callback asks for the wins again, lowers the red dot and closes
 * the panel.
 */
#include "client/Scripts/UIScript/UIBeautyContest/Stage/UIHiddenSpvsr.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/Network/Request/UIBeautyContest.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/Tools/SpineTools.h"
#include "client/Scripts/UIScript/UIBeautyContest/BeautyContestController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorInfo/UICharacter.h"
#include "engine/app/Settings.h"
#include "engine/scene/Type.h"
#include "tables/GeneralTables.h"

COMPONENT(UIHiddenSpvsr, UIAnimator, FIELD(lockState), FIELD(unlockDes), FIELD(backBtn), FIELD(gainBtn),
          FIELD(SpvsrSkeletonGraphic))

void UIHiddenSpvsr::Awake() {
  UIAnimator::Awake();
  const SupervisorController& roster = SupervisorController::Instance();
  spvsr = roster.GetHiddenMissionSpvsr();
  // The controller keeps this function beyond the panel's life, so it holds a Ref and tests it
  // instead of capturing a bare pointer; an answer after the panel is gone does nothing.
  BeautyContestController::Instance().HiddenSpvsrCallBack = [self = engine::Ref<UIHiddenSpvsr>(this)] {
    if (self) self->HiddenSpvsrCallBack();
  };
  UIUtils::ButtonAddListener(backBtn, [this] { Hide(); });
  UIUtils::ButtonAddListener(gainBtn, [] { NetWorkRequest::BeautyHideReward(); });
  const QuenmarkConfig::GeneralDefine& goal = roster.supervisorModel->SpvsrUnlockDefine;
  unlockDes->SetText(FormatText(goal.String_Arg0, goal.Int_Arg0));
}

void UIHiddenSpvsr::OnEnable() {
  UIAnimator::OnEnable();
  gainBtn->SetInteractable(BeautyContestController::Instance().HiddenSpvsrDone);
  if (!spvsr) return;
  // The key is the bare ID, separate from the ID with "progress" or "gain" that the stage page
  // writes.
  const bool isUnlocked = engine::Settings::GetInt(ToText(spvsr->ID)) == 1;
  lockState->SetText(Localization::Get(isUnlocked ? "SpvsrUnlocked" : "SpvsrLocked"));
  lockState->SetColor(isUnlocked ? UIUtils::gainColor : UIUtils::lossColor);
  ShowSilhouette();
}

void UIHiddenSpvsr::ShowSilhouette() {
  // The copy comes first, because the two calls after it change the figure that it fills in.
  SpineTools::CopySkeletonGraphic(*SpvsrSkeletonGraphic, *spvsr->aniPrefab->GetInChildren<engine::Figure>());
  ShowAsOwned(*SpvsrSkeletonGraphic, false);
  SpvsrSkeletonGraphic->ClearSlot("shadow");
}

// The supervisor itself comes with the server's next message.
void UIHiddenSpvsr::HiddenSpvsrCallBack() {
  const SupervisorController& roster = SupervisorController::Instance();
  // An upgrade cost above 0 is the proof that the supervisor exists at its level. Otherwise only
  // an error is logged and the dot stays; the panel closes either way.
  if (spvsr && roster.GetNextLevelUpgradeCostByIDAndLevel(spvsr->ID, spvsr->Level) > 0) {
    NetWorkRequest::GetBeautyHide();
    RedDotController::Instance().AddValue(roster.GetHiddenSpvsrDotPath(), false, 1);
    gainBtn->SetInteractable(false);
  } else {
    MyLog::LogError("没有找到该主管：{0}", spvsr ? spvsr->ID : 0);
  }
  CloseView();
}
