#include "protocol/hideTask.pb.h"
#include "server/features/HideTask.h"
#include "server/features/Rewards.h"
#include "server/player/Feature.h"
#include "tables/GeneralTables.h"
#include "tables/TableConfig.h"

namespace server {

static void HideTaskReward(Context& context, const protoDef::hideTaskReward&) {
  HideTask& tasks = context.player.Get<HideTask>();
  if (!tasks.finish) return context.Refuse(protoDef::hideTaskUnDone);
  if (tasks.rewardDay == context.Today()) return context.Refuse(protoDef::hideTaskDailyReceived);
  tasks.rewardDay = context.Today();
  Give(context, context.General(QuenmarkConfig::GeneralType::HideTask).RewardList_Arg0);
  context.Send(protoDef::resHideTaskReward());
}

static const Answers backGroundAnswers{HideTaskReward};

}  // namespace server
