/*
 * Holds the day's tasks between the server's list and the page, and derives the button states, the
 * chest's progress and the red dots from them. CreateItemData rebuilds the records by joining each
 * task with its table row; later pushes and claims change single flags. After such a change
 * CheckDot has to run, since the dots do not follow by themselves. Init comes before that, as it
 * sets the two dot paths.
 */
#include "client/Scripts/UIScript/UITask/UITaskModel.h"

#include <algorithm>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "protocol/dailyTask.pb.h"
#include "tables/CommonTables.h"
#include "tables/TaskTables.h"

// The claim is tested first, since a claimed task can have its full progress as well.
MyButtonFlag UITaskItemData::Flag() const {
  if (IsSuccess) return MyButtonFlag::NotClick_Done;
  return CurrentProgress >= TotalProgress ? MyButtonFlag::CanClick : MyButtonFlag::NotClick;
}

void UITaskModel::Init() {
  _dailyTaskFullPath = MenuController::Instance().AddDotPath(QuenmarkConfig::ModuleType::DailyTask);
  _chestTaskFullPath = MenuController::Instance().AddDotPath(QuenmarkConfig::ModuleType::ChestTask);
}

const QuenmarkConfig::TaskConfigDefine* UITaskModel::GetDayTaskConfigDataByTaskType(int32_t taskType) const {
  for (const auto& row : ConfigHelper::tableConfig->TaskConfig) {
    if (row.Day == CurrentDay && static_cast<int32_t>(row.TypeID) == taskType) return &row;
  }
  MyLog::LogError("no row for task {0} of day {1}", taskType, CurrentDay);
  return nullptr;
}

void UITaskModel::CreateItemData(const protoDef::resDailyTask& list) {
  CurrentDay = static_cast<int32_t>(list.days());
  IsGetChest = list.reward();
  ItemData.clear();
  for (const protoDef::dailyTask& told : list.tasks()) {
    const auto taskType = static_cast<int32_t>(told.tasktype());
    const auto* row = GetDayTaskConfigDataByTaskType(taskType);
    // A task that is skipped here does not count in TaskProgress either.
    if (!row) continue;
    // Progress is capped for the bar and the text: 7 of 5 is kept as 5 of 5.
    ItemData.push_back({.taskType = taskType,
                        .define = row,
                        .CurrentProgress = std::min(told.completetimes(), told.requiretimes()),
                        .TotalProgress = told.requiretimes(),
                        .IsSuccess = told.reward(),
                        .BeGetStatus = !told.reward() && told.completetimes() >= told.requiretimes()});
  }
  CheckDot();
}

void UITaskModel::MarkCompleted(int32_t taskType) {
  for (UITaskItemData& task : ItemData) {
    // Only the dot's flag changes; CurrentProgress, and with it Flag(), waits for the next list.
    if (task.taskType == taskType) task.BeGetStatus = true;
  }
  CheckDot();
}

void UITaskModel::SortMission() {
  // False sorts before true: ready gives (false, false), in progress (true, false), claimed (true,
  // true). Being stable, the sort keeps the existing order inside each group.
  std::ranges::stable_sort(ItemData, {},
                           [](const UITaskItemData& task) { return std::pair(!task.BeGetStatus, task.IsSuccess); });
}

float UITaskModel::TaskProgress() const {
  // Without tasks this avoids 0 / 0 and keeps the chest shut.
  if (ItemData.empty()) return 0;
  const auto claimed = std::ranges::count_if(ItemData, &UITaskItemData::IsSuccess);
  return static_cast<float>(claimed) / static_cast<float>(ItemData.size());
}

void UITaskModel::CheckDot() const {
  const auto ready = std::ranges::count_if(ItemData, &UITaskItemData::BeGetStatus);
  RedDotController::Instance().ChangeValue(_dailyTaskFullPath, static_cast<int32_t>(ready));
  RedDotController::Instance().ChangeValue(_chestTaskFullPath, IsChestAvailable());
}
