#include <algorithm>

#include "protocol/hideTask.pb.h"
#include "server/features/Building.h"
#include "server/features/HideTask.h"
#include "server/features/Rewards.h"
#include "server/player/Feature.h"
#include "server/player/Village.h"
#include "tables/GeneralTables.h"
#include "tables/TableConfig.h"
#include "tables/TaskTables.h"

namespace server {

static uint32_t FindsNeeded(const Context& context, uint32_t stage) {
  const auto* row = context.tables.GetHideTaskByID(stage);
  return row ? static_cast<uint32_t>(row->taskPos.size()) : 0;
}

static uint32_t CommitteeLevelOf(Context& context) { return context.player.Get<City>().CommitteeLevel(); }

// Stage k opens with committee level k. All but the last fail two levels later.
static bool HasHideStageFailed(Context& context, uint32_t stage) {
  return stage < HideTask::lastStage && CommitteeLevelOf(context) >= stage + 2;
}

// A finished chain is its last stage with all finds.
static protoDef::resGetHideTask DescribeHideTask(Context& context) {
  const HideTask& chain = context.player.Get<HideTask>();
  protoDef::resGetHideTask told;
  told.set_taskid(chain.finish ? HideTask::lastStage : chain.stage);
  told.set_find(chain.finish ? FindsNeeded(context, HideTask::lastStage) : chain.finds);
  told.set_finish(chain.finish);
  told.set_reward(chain.rewardDay == context.Today());
  return told;
}

static void TellHideTask(Context& context, protoDef::resLogin& answer) {
  *answer.mutable_hidetask() = DescribeHideTask(context);
}

static void GetHideTask(Context& context, const protoDef::getHideTask&) { context.Send(DescribeHideTask(context)); }

static void ProgressHideTask(Context& context, const protoDef::progressHideTask&) {
  HideTask& chain = context.player.Get<HideTask>();
  if (chain.finish) return context.Refuse(protoDef::hideTaskReceived);
  if (CommitteeLevelOf(context) < chain.stage || HasHideStageFailed(context, chain.stage)) {
    return context.Refuse(protoDef::hideTaskIDErr);
  }
  if (chain.finds >= FindsNeeded(context, chain.stage)) return context.Refuse(protoDef::hideTaskReceived);
  ++chain.finds;
  context.Send(protoDef::resProgressHideTask());
}

static void CompleteHideTask(Context& context, const protoDef::completeHideTask& request) {
  HideTask& chain = context.player.Get<HideTask>();
  if (chain.finish) return context.Refuse(protoDef::hideTaskReceived);
  if (request.taskid() != chain.stage || HasHideStageFailed(context, chain.stage)) {
    return context.Refuse(protoDef::hideTaskIDErr);
  }
  if (chain.finds < FindsNeeded(context, chain.stage)) return context.Refuse(protoDef::hideTaskUnDone);
  Give(context, context.General(QuenmarkConfig::GeneralType::HideTask).RewardList_Arg1);
  if (chain.stage < HideTask::lastStage) {
    ++chain.stage;
    chain.finds = 0;
  } else {
    chain.finish = true;
  }
  protoDef::resCompleteHideTask answer;
  answer.set_taskid(request.taskid());
  context.Send(answer);
}

// A prepared village is in the stage that its committee has opened last; the late one has the statue.
static void PrepareHideTask(Context& context, Village village) {
  HideTask& chain = context.player.Get<HideTask>();
  chain.stage = std::clamp(CommitteeLevelOf(context), 1u, HideTask::lastStage);
  chain.finish = village == Village::Late;
}

static const Answers hideTaskAnswers{GetHideTask, ProgressHideTask, CompleteHideTask};
static const AtLogin hideTaskAtLogin(TellHideTask);
static const VillageShare hideTaskShare(Village::Early, PrepareHideTask);

}  // namespace server
