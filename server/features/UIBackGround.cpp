#include "protocol/hideTask.pb.h"
#include "server/features/HideTask.h"
#include "server/player/Feature.h"
#include "tables/GeneralTables.h"
#include "tables/TableConfig.h"

namespace server {

static void HideTaskReward(Context& context, const protoDef::hideTaskReward&) {
  HideTask& tasks = context.player.Get<HideTask>();
  if (!tasks.finish) return context.Refuse(protoDef::hideTaskUnDone);
  if (tasks.rewardDay == context.Today()) return context.Refuse(protoDef::hideTaskDailyReceived);
  tasks.rewardDay = context.Today();
  const auto* row = context.tables.GetGeneralByGeneral_Type(QuenmarkConfig::GeneralType::HideTask);
  if (row) context.player.Give(row->RewardList_Arg0);
  context.Send(protoDef::resHideTaskReward());
}

static void TellStatue(Context& context, protoDef::resLogin& answer) {
  const HideTask& tasks = context.player.Get<HideTask>();
  answer.mutable_hidetask()->set_finish(tasks.finish);
  answer.mutable_hidetask()->set_reward(tasks.rewardDay == context.Today());
}

static const Answers answers{HideTaskReward};
static const AtLogin atLogin(TellStatue);

}  // namespace server
