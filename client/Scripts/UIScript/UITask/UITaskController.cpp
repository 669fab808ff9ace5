/*
 * Carries a claim from the server's confirmation to the player's ledger, the red dots and the
 * page. Init prepares the model's dot paths and the listeners, then asks for the day's list. Both
 * claim methods set the model's flags before they call CheckDot or the view, because those read
 * the flags. The view may be absent; the rewards do not depend on it.
 */
#include "client/Scripts/UIScript/UITask/UITaskController.h"

#include <algorithm>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/LoginData.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/UITask.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/Rune/UIRuneController.h"
#include "client/Scripts/UIScript/UIShowRewards/GiftRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UITask/UITaskView.h"
#include "tables/CommonTables.h"
#include "tables/GeneralTables.h"

void UITaskController::Init() {
  UITaskModel.Init();
  EventCenter::AddListener<EventMsgType::CompleteDailyTask, &UITaskController::GetTaskItemRewards>(this);
  EventCenter::AddListener<EventMsgType::NextDayNotify, &UITaskController::RenewTasks>(this);
  NetWorkRequest::GetDailyTask();
}

void UITaskController::RenewTasks() {
  NetWorkRespond::LastLogin().isDailyTaskFirst = true;
  NetWorkRequest::RenewDailyTask();
}

void UITaskController::RefreshUITaskView() const {
  if (UITaskView && UITaskView->ActiveAndEnabled()) UITaskView->Redraw();
}

void UITaskController::GetTaskItemRewards(int32_t taskType) {
  auto& tasks = UITaskModel.ItemData;
  const auto task = std::ranges::find(tasks, taskType, &UITaskItemData::taskType);
  // An unknown task, or one already claimed, ends here, so a repeated event does not add the
  // rewards twice.
  if (task == tasks.end() || task->IsSuccess) return;
  task->IsSuccess = true;
  task->BeGetStatus = false;

  constexpr auto rune = QuenmarkConfig::RuneType::DailyTask;
  UIRuneController& runes = UIRuneController::Instance();
  // The raised list is built once, before SetRuneData touches the same rune, and goes unchanged to
  // the ledger and both reports.
  const RewardItemList rewards = runes.Raised(task->define->RewardList, rune);
  runes.SetRuneData(rune, 1);
  PlayShortSound("get_item_2");
  Ledger().AddItem(rewards);
  SDKTool::OnPropOutPutEvent("每日任务获得道具", rewards);
  SDKTool::OnCurrencyOutPutEvent("每日任务获得货币", "", rewards);
  UITaskModel.CheckDot();
  // Nothing here sorts ItemData, so the position is still that of the row on the page.
  if (UITaskView) UITaskView->ShowClaimed(static_cast<int>(task - tasks.begin()));
}

void UITaskController::GetChestRewards() {
  const RewardItemList& rewards = ConfigHelper::General(QuenmarkConfig::GeneralType::TaskChest).RewardList_Arg1;
  // Has to come before RefreshChest and CheckDot: both ask IsChestAvailable, which turns false
  // with this flag.
  UITaskModel.IsGetChest = true;
  Ledger().AddItem(rewards);
  ShowRewardPopUp<UITaskBoxShowRewards>(rewards);
  if (UITaskView) UITaskView->RefreshChest();
  UITaskModel.CheckDot();
  MyLog::Log("每日任务大宝箱领取");
  SDKTool::OnAdsModuleActived(QuenmarkConfig::FucntionModuleType::DailyTask);
  SDKTool::OnPropOutPutEvent("每日任务大宝箱获得道具", rewards);
  SDKTool::OnCurrencyOutPutEvent("每日任务大宝箱获得货币", "", rewards);
}
