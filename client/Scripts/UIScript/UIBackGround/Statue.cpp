/*
 * Shows the statue and its button by two flags of the hidden-task model, isFinishHideTask and
 * isStatueClaimed. GetStatueDiamondSuccess sets the second when it books the reward, and
 * RefreshStatueBtnActive clears it for the next day.
 */
#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/FXManager/FXManager.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"
#include "client/Scripts/UIScript/UIHideTask/HideTaskController.h"
#include "engine/draw/Label.h"
#include "tables/GeneralTables.h"

// The statue of the city view and its reward for each day.

static HideTaskModel& HiddenTasks() { return HideTaskController::Instance().hidetaskModel; }

void UIBackGround::UpdateStatueImage() {
  const HideTaskModel& tasks = HiddenTasks();
  if (tasks.isFinishHideTask) fireEffect->SetActive(false);
  statueGo->SetActive(tasks.isFinishHideTask);
  // Asked after SetActive, so it also covers a parent that is switched off; the button is then
  // left as it is.
  if (statueGo->ActiveInHierarchy()) SetStatueBtnActive(!tasks.isStatueClaimed);
}

void UIBackGround::SetStatueBtnActive(bool isActive) { statueBtn->node->SetActive(isActive); }

void UIBackGround::RefreshStatueBtnActive() {
  HiddenTasks().isStatueClaimed = false;
  if (statueGo->ActiveInHierarchy()) SetStatueBtnActive(true);
}

void UIBackGround::GetStatueDiamondSuccess() {
  // Set before the reward is looked up, so an empty reward list still counts as claimed.
  HiddenTasks().isStatueClaimed = true;
  SetStatueBtnActive(false);
  const auto& rewards = ConfigHelper::General(QuenmarkConfig::GeneralType::HideTask).RewardList_Arg0;
  if (rewards.empty()) return MyLog::LogError("the statue has no reward");
  Ledger().AddItem(rewards);

  // All rewards were booked above, but the text names only the first one's number.
  txtState->SetText("+" + std::to_string(rewards[0].ItemNumber));
  txtState->node->SetActive(true);
  // A timer left from an earlier reward would hide the new text too soon.
  Timer::Cancel(txtStateTimer);
  txtStateTimer = Timer::Register(this, 1.3f, [this] { txtState->node->SetActive(false); });
  if (FXManager* effects = FXManager::Instance()) effects->DoFlyDiamond(statueBtn->node->WorldPosition());
}
