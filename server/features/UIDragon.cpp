#include <cmath>
#include <iterator>

#include "protocol/flashAd.pb.h"
#include "server/features/Rewards.h"
#include "server/features/Tasks.h"
#include "server/player/Random.h"
#include "tables/GeneralTables.h"
#include "tables/TableConfig.h"

// The dragon's reward for an advert.
namespace server {

namespace {

struct Dragon {
  static constexpr const char* saveName = "dragon";
  static constexpr int64_t noOffer = -1;
  int64_t offer = noOffer;  // an index into the rewards; kept until it is paid, so that asking again draws no other
  double paidAt = 0;        // Unix time
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Dragon, offer, paidAt)

  bool HasOffer(const Rewards& rewards) const { return offer >= 0 && offer < std::ssize(rewards); }
};

}  // namespace

static const QuenmarkConfig::GeneralDefine& DragonSettings(const Context& context) {
  return context.General(QuenmarkConfig::GeneralType::AdsRewards);
}

static void GetFlashAD(Context& context, const protoDef::getFlashAD&) {
  const Rewards& rewards = DragonSettings(context).RewardList_Arg0;
  Dragon& dragon = context.player.Get<Dragon>();
  if (!dragon.HasOffer(rewards)) dragon.offer = Random::Range(0, std::ssize(rewards));
  protoDef::resGetFlashAD answer;
  answer.set_index(static_cast<uint32_t>(dragon.offer));
  context.Send(answer);
}

static void FlashADReward(Context& context, const protoDef::flashADReward& request) {
  const auto& settings = DragonSettings(context);
  Dragon& dragon = context.player.Get<Dragon>();
  if (!dragon.HasOffer(settings.RewardList_Arg0) || dragon.offer != request.index())
    return context.Refuse(protoDef::flashADVerifyError, "not on offer");
  const double rested = context.now - dragon.paidAt;  // negative when the clock was ahead
  if (rested >= 0 && rested < settings.Int_Arg0) return context.Refuse(protoDef::flashADVerifyError, "too soon");
  dragon = {.paidAt = context.now};
  Give(context, settings.RewardList_Arg0[request.index()], std::trunc(RuneFactor(context, RuneType::TimeGift)));
  protoDef::resGetFlashADReward answer;
  answer.set_index(request.index());
  context.Send(answer);
}

static const Answers dragonAnswers{GetFlashAD, FlashADReward};

}  // namespace server
