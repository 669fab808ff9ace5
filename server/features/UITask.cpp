#include <algorithm>
#include <vector>

#include "protocol/dailyTask.pb.h"
#include "server/features/Building.h"
#include "server/features/Rewards.h"
#include "server/features/Tasks.h"
#include "server/features/UIPVE.h"
#include "server/features/UISupervisor.h"
#include "server/player/Feature.h"
#include "tables/BattleTables.h"
#include "tables/BuildingTables.h"
#include "tables/ContestTables.h"
#include "tables/GeneralTables.h"
#include "tables/SupervisorTables.h"
#include "tables/TableConfig.h"

namespace server {

using QuenmarkConfig::GeneralType;

namespace {

struct DailyTask {
  TaskType type{};
  int64_t goal = 0;
  int64_t count = 0;  // at most the goal
  bool claimed = false;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(DailyTask, type, goal, count, claimed)
};

struct DailyTasks {
  static constexpr const char* saveName = "dailyTasks";
  int64_t date = -1;     // the day that the list was made for
  int32_t tableDay = 0;  // the day of the table whose rows it has
  std::vector<DailyTask> list;
  bool chestClaimed = false;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(DailyTasks, date, tableDay, list, chestClaimed)

  DailyTask* Find(TaskType type) {
    const auto found = std::ranges::find(list, type, &DailyTask::type);
    return found == list.end() ? nullptr : &*found;
  }
};

bool HasBuildingOfKind(Context& context, QuenmarkConfig::BuildingType kind) {
  return std::ranges::any_of(context.tables.Building, [&](const auto& row) {
    return row.Type == kind && context.player.Get<City>().Find(static_cast<uint32_t>(row.typeID));
  });
}

// Stages of the map that the committee's level lets the player fight.
int64_t CountOpenStages(Context& context) {
  const auto committee = static_cast<int32_t>(context.player.Get<City>().CommitteeLevel());
  return std::ranges::count_if(context.tables.PVE, [&](const auto& stage) {
    return stage.Order > LastClearedOrder(context) && stage.unlocklimt <= committee;
  });
}

bool CanRaiseSupervisor(Context& context) {
  return std::ranges::any_of(context.tables.Supervisor, [&](const auto& row) {
    return (!row.hidden || OwnsSupervisor(context, row.Id)) && !IsSupervisorAtTop(context, row.Id);
  });
}

// Whether the player can do what the task asks for: the feature is open, and enough is left to do there.
bool IsTaskUnlocked(Context& context, const QuenmarkConfig::TaskConfigDefine& task) {
  const auto& tables = context.tables;
  const uint64_t gdp = context.player.Count(Player::GDP);
  switch (task.TypeID) {
    case TaskType::BuildUpgradeCount: return StepsLeft(context) >= task.CompleteNumber;
    case TaskType::LiveCommerceCount: return HasBuildingOfKind(context, QuenmarkConfig::BuildingType::ECom);
    case TaskType::MerchantCount: return HasBuildingOfKind(context, QuenmarkConfig::BuildingType::Merchants);
    case TaskType::SpvsrLevelUpCount:  // the pieces come from the contest
      if (!CanRaiseSupervisor(context)) return false;
      [[fallthrough]];
    case TaskType::BeautyContestCount:
      return std::ranges::any_of(tables.BeautyStage,
                                 [&](const auto& stage) { return std::cmp_greater_equal(gdp, stage.GDPLimit); });
    case TaskType::PVPCount: return std::cmp_greater_equal(gdp, context.General(GeneralType::CharmCity).Int_Arg1);
    case TaskType::PVECount:
      return gdp >= WholeNumber(context.General(GeneralType::UnlockPVE).String_Arg0) &&
             CountOpenStages(context) >= task.CompleteNumber;
    default: return true;
  }
}

// Null when the table has no such task for that day.
const QuenmarkConfig::TaskConfigDefine* RowOf(const Context& context, int32_t tableDay, TaskType type) {
  const auto& rows = context.tables.TaskConfig;
  const auto row =
      std::ranges::find_if(rows, [&](const auto& one) { return one.Day == tableDay && one.TypeID == type; });
  return row == rows.end() ? nullptr : &*row;
}

// The first call of a day makes that day's list, from the table's next day.
DailyTasks& TodaysTasks(Context& context) {
  DailyTasks& tasks = context.player.Get<DailyTasks>();
  if (tasks.date == context.Today()) {
    // An update of the tables may have taken one away, which would lock the chest.
    std::erase_if(tasks.list, [&](const DailyTask& task) { return !RowOf(context, tasks.tableDay, task.type); });
    return tasks;
  }
  const auto& rows = context.tables.TaskConfig;
  const bool hasNextDay = std::ranges::count(rows, tasks.tableDay + 1, &QuenmarkConfig::TaskConfigDefine::Day) > 0;
  tasks = {.date = context.Today(), .tableDay = hasNextDay ? tasks.tableDay + 1 : 1, .list = {}};
  for (const auto& row : rows) {
    if (row.Day != tasks.tableDay || !IsTaskUnlocked(context, row)) continue;
    tasks.list.push_back({.type = row.TypeID, .goal = row.CompleteNumber});
  }
  return tasks;
}

}  // namespace

void CountTask(Context& context, TaskType type, int64_t times) {
  DailyTask* task = TodaysTasks(context).Find(type);
  if (!task || task->count >= task->goal) return;
  task->count += std::clamp<int64_t>(times, 0, task->goal - task->count);
  if (task->count < task->goal) return;
  protoDef::dailyTaskCompleted push;
  push.set_tasktype(static_cast<uint32_t>(type));
  context.Send(push);
}

static void GetDailyTask(Context& context, const protoDef::getDailyTask&) {
  const DailyTasks& tasks = TodaysTasks(context);
  protoDef::resDailyTask answer;
  answer.set_days(static_cast<uint32_t>(tasks.tableDay));
  answer.set_reward(tasks.chestClaimed);
  for (const DailyTask& task : tasks.list) {
    protoDef::dailyTask& told = *answer.add_tasks();
    told.set_tasktype(static_cast<uint32_t>(task.type));
    told.set_requiretimes(static_cast<uint32_t>(task.goal));
    told.set_completetimes(static_cast<uint32_t>(task.count));
    told.set_reward(task.claimed);
  }
  context.Send(answer);
}

static void CompleteDailyTask(Context& context, const protoDef::completeDailyTask& request) {
  DailyTasks& tasks = TodaysTasks(context);
  const auto type = static_cast<TaskType>(request.tasktype());
  DailyTask* task = tasks.Find(type);
  if (!task) return context.Refuse(protoDef::dailyTaskNotExist);
  if (task->claimed) return context.Refuse(protoDef::dailyTaskRewardReceived);
  if (task->count < task->goal) return context.Refuse(protoDef::dailyTaskUnDone);
  task->claimed = true;
  Give(context, RowOf(context, tasks.tableDay, type)->RewardList, RuneFactor(context, RuneType::DailyTask));
  ReportToRune(context, RuneType::DailyTask);
  protoDef::resCompleteDailyTask answer;
  answer.set_tasktype(request.tasktype());
  context.Send(answer);
}

static void CompleteAllDailyTask(Context& context, const protoDef::completeAllDailyTask&) {
  DailyTasks& tasks = TodaysTasks(context);
  const auto* chest = context.tables.GetGeneralByGeneral_Type(GeneralType::TaskChest);
  if (!chest || tasks.list.empty()) return context.Refuse(protoDef::dailyTaskNotExist);
  if (tasks.chestClaimed) return context.Refuse(protoDef::dailyTaskRewardReceived);
  if (!std::ranges::all_of(tasks.list, &DailyTask::claimed)) return context.Refuse(protoDef::dailyTaskUnDone);
  tasks.chestClaimed = true;
  Give(context, chest->RewardList_Arg1);
  context.Send(protoDef::resCompleteAllDailyTask());
}

static const Answers dailyTaskAnswers{GetDailyTask, CompleteDailyTask, CompleteAllDailyTask};

}  // namespace server
