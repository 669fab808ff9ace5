/*
 * Lets the player incubate an egg once a day until it has had enough days, and from then on claim
 * a reward once a day. The day count and both daily flags are saved with the player, and the first
 * row of the egg table sets the days needed and the reward.
 */
#include <utility>

#include "protocol/egg.pb.h"
#include "server/features/Rewards.h"
#include "server/player/Daily.h"
#include "server/player/Village.h"
#include "tables/PetTables.h"
#include "tables/TableConfig.h"

namespace server {
namespace {

struct GrowthEgg {
  static constexpr const char* saveName = "egg";
  int32_t days = 0;  // on which it was incubated
  Daily<bool> incubated;
  Daily<bool> rewarded;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(GrowthEgg, days, incubated, rewarded)

  bool IsHatched(const Context& context) const { return days >= context.tables.Egg.at(0).IshatchCount; }
};

void GetEggInfo(Context& context, const protoDef::getEggInfo&) {
  GrowthEgg& egg = context.player.Get<GrowthEgg>();
  protoDef::resGetEggInfo answer;
  answer.set_incubationdays(static_cast<uint32_t>(egg.days));
  answer.set_incubationflag(egg.incubated.Today(context));
  answer.set_rewardflag(egg.rewarded.Today(context));
  context.Send(answer);
}

// The daily flag is tested and set in one go as the last check, so a refusal for GDP or for a
// hatched egg doesn't use up the day. If 7 days are needed, the seventh success hatches it.
void EggIncubation(Context& context, const protoDef::eggIncubation&) {
  GrowthEgg& egg = context.player.Get<GrowthEgg>();
  if (context.player.Count(Player::GDP) < QuenmarkConfig::eggUnlockGdp) return context.Refuse(protoDef::GDPNotEnough);
  if (egg.IsHatched(context)) return context.Refuse(protoDef::eggHatched);
  if (std::exchange(egg.incubated.Today(context), true)) return context.Refuse(protoDef::eggHatchedToday);
  protoDef::resEggIncubation answer;
  answer.set_incubationdays(static_cast<uint32_t>(++egg.days));
  context.Send(answer);
}

// The answer carries no amounts, as the client adds the reward by itself. The day is marked before
// giving, so a second claim is refused.
void EggReward(Context& context, const protoDef::eggReward&) {
  GrowthEgg& egg = context.player.Get<GrowthEgg>();
  if (!egg.IsHatched(context)) return context.Refuse(protoDef::eggNotHatched);
  if (std::exchange(egg.rewarded.Today(context), true)) return context.Refuse(protoDef::eggDailyReceived);
  Give(context, context.tables.Egg.at(0).Rewards);
  context.Send(protoDef::resEggReward());
}

// Fills up the days without touching the daily flags, so the reward can be claimed at once.
void HatchEgg(Context& context, Village) {
  context.player.Get<GrowthEgg>().days = context.tables.Egg.at(0).IshatchCount;
}

}  // namespace

static const Answers eggAnswers{GetEggInfo, EggIncubation, EggReward};
static const VillageShare eggShare(Village::Late, HatchEgg);

}  // namespace server
