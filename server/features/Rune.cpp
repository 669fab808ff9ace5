#include <algorithm>
#include <cmath>
#include <map>

#include "protocol/rune.pb.h"
#include "server/features/Building.h"
#include "server/features/Rewards.h"
#include "server/features/Tasks.h"
#include "server/player/Feature.h"
#include "server/player/Village.h"
#include "tables/TableConfig.h"

namespace server {

namespace {

struct RuneProgress {
  int64_t count = 0;  // at most the target
  bool claimed = false;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(RuneProgress, count, claimed)
};

struct Runes {
  static constexpr const char* saveName = "runes";
  std::map<int32_t, RuneProgress> byOrder;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Runes, byOrder)
};

RuneProgress& RuneOf(Context& context, RuneType type) {
  return context.player.Get<Runes>().byOrder[static_cast<int32_t>(type)];
}

}  // namespace

void ReportToRune(Context& context, RuneType type, int64_t amount) {
  const auto* row = context.tables.GetRuneByOrder(type);
  if (!row) return;
  RuneProgress& rune = RuneOf(context, type);
  if (rune.count >= row->TargetNum) return;
  const int64_t base = row->Target == QuenmarkConfig::TargetType::Add ? rune.count : 0;
  rune.count = std::clamp<int64_t>(base + amount, 0, row->TargetNum);
}

float RuneFactor(Context& context, RuneType type) {
  const auto* row = context.tables.GetRuneByOrder(type);
  return row && RuneOf(context, type).claimed ? row->Reward : 1;
}

static void GetRuneInfo(Context& context, const protoDef::getRuneInfo&) {
  protoDef::resGetRuneInfo answer;
  for (const auto& row : context.tables.Rune) {
    const RuneProgress& rune = RuneOf(context, row.Order);
    protoDef::runeInfo& told = *answer.add_info();
    told.set_order(static_cast<uint32_t>(row.Order));
    told.set_schedule(static_cast<uint32_t>(rune.count));
    told.set_reward(rune.claimed);
  }
  context.Send(answer);
}

static void ClaimRune(Context& context, const QuenmarkConfig::RuneDefine& row) {
  RuneOf(context, row.Order).claimed = true;
  Give(context, row.RewardItem);
  if (row.Order != RuneType::All) ReportToRune(context, RuneType::All);
  if (row.Order == RuneType::All || row.Order == RuneType::Building) {
    context.player.totalIncome += static_cast<uint32_t>(std::lround(row.Reward * 100));
    RenewIncome(context);
  }
}

static void RuneComplete(Context& context, const protoDef::runeComplete& request) {
  const auto* row = context.tables.GetRuneByOrder(static_cast<RuneType>(request.order()));
  if (!row) return context.Refuse(protoDef::paramError, "no such rune");
  const RuneProgress& rune = RuneOf(context, row->Order);
  if (rune.claimed) return context.Refuse(protoDef::runeChallengeRewardReceived);
  if (rune.count < row->TargetNum) return context.Refuse(protoDef::runeChallengeNotCompleted);
  ClaimRune(context, *row);
  protoDef::resRuneComplete answer;
  answer.set_order(request.order());
  context.Send(answer);
}

// In the middle village all runes are half done; in the late one they are ready to be claimed.
static void PrepareRunes(Context& context, Village village) {
  for (const auto& row : context.tables.Rune) {
    if (row.Order == RuneType::All) continue;
    RuneOf(context, row.Order).count = village == Village::Late ? row.TargetNum : row.TargetNum / 2;
  }
}

static const Answers runeAnswers{GetRuneInfo, RuneComplete};
static const VillageShare runeShare(Village::Middle, PrepareRunes);

}  // namespace server
