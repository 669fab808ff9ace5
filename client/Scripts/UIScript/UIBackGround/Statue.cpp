#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/LoginData.h"
#include "client/Scripts/FXManager/FXManager.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"
#include "engine/draw/Label.h"
#include "tables/GeneralTables.h"

// The statue of the city view and its reward for each day.

void UIBackGround::UpdateStatueImage() {
  const protoDef::resGetHideTask& tasks = NetWorkRespond::LastLogin().HideTask;
  if (tasks.finish()) fireEffect->SetActive(false);
  statueGo->SetActive(tasks.finish());
  if (statueGo->ActiveInHierarchy()) SetStatueBtnActive(!tasks.reward());
}

void UIBackGround::SetStatueBtnActive(bool isActive) { statueBtn->node->SetActive(isActive); }

void UIBackGround::RefreshStatueBtnActive() {
  NetWorkRespond::LastLogin().HideTask.set_reward(false);
  if (statueGo->ActiveInHierarchy()) SetStatueBtnActive(true);
}

void UIBackGround::GetStatueDiamondSuccess() {
  NetWorkRespond::LastLogin().HideTask.set_reward(true);
  SetStatueBtnActive(false);
  const auto& rewards = ConfigHelper::General(QuenmarkConfig::GeneralType::HideTask).RewardList_Arg0;
  if (rewards.empty()) return MyLog::LogError("the statue has no reward");
  Ledger().AddItem(rewards);

  txtState->SetText("+" + std::to_string(rewards[0].ItemNumber));
  txtState->node->SetActive(true);
  Timer::Cancel(txtStateTimer);
  txtStateTimer = Timer::Register(this, 1.3f, [this] { txtState->node->SetActive(false); });
  if (FXManager* effects = FXManager::Instance()) effects->DoFlyDiamond(statueBtn->node->WorldPosition());
}
