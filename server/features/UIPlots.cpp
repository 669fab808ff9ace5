#include <utility>

#include "protocol/mainTask.pb.h"
#include "server/features/Building.h"
#include "server/features/Rewards.h"
#include "server/player/Feature.h"
#include "server/player/Village.h"
#include "tables/StoryTables.h"
#include "tables/TableConfig.h"

namespace server {

namespace {

struct MainTask {
  static constexpr const char* saveName = "mainTask";
  uint32_t completed = 0;  // the last one
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(MainTask, completed)
};

}  // namespace

static void TellMainTask(Context& context, protoDef::resLogin& answer) {
  answer.set_maintaskid(context.player.Get<MainTask>().completed);
}
static const AtLogin plotsAtLogin(TellMainTask);

static bool IsMainTaskDone(Context& context, const QuenmarkConfig::PlotDefine& task) {
  const QuenmarkConfig::LimitCondition& limit = task.LimitCond;
  if (context.player.Count(Player::GDP) < limit.TargetGDP) return false;
  const City& city = context.player.Get<City>();
  switch (task.triggerLimit) {
    case QuenmarkConfig::PlotTriggerType::gdpAndProductID: {
      const auto type = static_cast<uint32_t>(limit.BuildingID);
      return city.Find(type) && std::cmp_greater_equal(city.TotalLevel(context.tables, type), limit.BuildingLevel);
    }
    case QuenmarkConfig::PlotTriggerType::gdpAndProductNumber:
      return std::cmp_greater_equal(city.CountProduction(context.tables), limit.BuildingNumber);
    default: return true;
  }
}

// Tasks come one after the other. The last one may be reported again: its answer was lost then, and nothing is given
// twice.
static void CompleteMainTask(Context& context, const protoDef::completeMainTask& request) {
  uint32_t& completed = context.player.Get<MainTask>().completed;
  if (request.taskid() != completed || completed == 0) {
    if (request.taskid() <= completed) return context.Refuse(protoDef::mainTaskCompleted);
    const auto* task = context.tables.GetPlotByID(static_cast<int32_t>(request.taskid()));
    if (!task || request.taskid() != completed + 1 || !IsMainTaskDone(context, *task)) {
      return context.Refuse(protoDef::mainTaskUnComplete);
    }
    Give(context, task->RewardList);
    completed = request.taskid();
  }
  protoDef::resCompleteMainTask answer;
  answer.set_taskid(completed);
  context.Send(answer);
}

static void GetMainTask(Context& context, const protoDef::getMainTask&) {
  protoDef::resGetMainTask answer;
  answer.set_taskid(context.player.Get<MainTask>().completed);
  context.Send(answer);
}

static const Answers plotsAnswers{CompleteMainTask, GetMainTask};

static void PrepareMainTasks(Context& context, Village) {
  uint32_t& completed = context.player.Get<MainTask>().completed;
  while (const auto* next = context.tables.GetPlotByID(static_cast<int32_t>(completed + 1))) {
    if (!IsMainTaskDone(context, *next)) break;
    ++completed;
  }
}
static const VillageShare mainTaskShare(Village::Early, PrepareMainTasks);

}  // namespace server
