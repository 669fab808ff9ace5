#include "server/features/UILive.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "protocol/eCommerce.pb.h"
#include "server/features/Rewards.h"
#include "server/features/Tasks.h"
#include "server/features/UIECom.h"
#include "server/features/UISupervisor.h"
#include "server/player/Random.h"
#include "server/player/Village.h"
#include "tables/GeneralTables.h"
#include "tables/ItemTables.h"
#include "tables/ServiceTables.h"
#include "tables/TableConfig.h"
#include "tables/TaskTables.h"

namespace server {

using QuenmarkConfig::AdsInfoType;
using QuenmarkConfig::GeneralType;

namespace {

// The client's cooldown may end a little before the server's, and it doesn't show this refusal.
constexpr double cooldownSlack = 5;  // seconds

int32_t WholePercent(float fraction) { return static_cast<int32_t>(std::lround(fraction * 100)); }

// How many shows the player has; one comes back after another.
struct ShowCount {
  static constexpr const char* saveName = "showCount";
  int32_t used = 0;
  double nextComesBack = 0;  // both Unix time
  double cooldownEnds = 0;   // of buying one
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(ShowCount, used, nextComesBack, cooldownEnds)
};

// The show that was started last.
struct LiveShow {
  static constexpr const char* saveName = "liveShow";
  enum State { None, Running, Settled };
  State state = None;
  int32_t riskID = 0;
  uint64_t worth = 0;  // of the stock at the start
  int32_t chance = 0;  // percent
  bool isBoosted = false;

  bool success = false;
  uint64_t coin = 0;
  uint64_t gdp = 0;
  uint32_t rewardIndex = 0;
  uint64_t loss = 0;  // that can still be bought back
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(LiveShow, state, riskID, worth, chance, isBoosted, success, coin, gdp,
                                              rewardIndex, loss)

  // Returns the new chance as a fraction.
  float RaiseChance(float fraction) {
    chance = std::clamp(chance + WholePercent(fraction), 0, 100);
    return static_cast<float>(chance) / 100;
  }
};

}  // namespace

static const QuenmarkConfig::GeneralDefine& ShowCountSettings(const Context& context) {
  return context.General(GeneralType::ECom);
}

// With those that have come back by now.
static ShowCount& PresentShowCount(Context& context) {
  ShowCount& count = context.player.Get<ShowCount>();
  context.Limit(count.nextComesBack, ShowCountSettings(context).Int_Arg3);
  context.Limit(count.cooldownEnds, ShowCountSettings(context).Int_Arg2);
  for (; count.used > 0 && context.now >= count.nextComesBack; --count.used) {
    count.nextComesBack += ShowCountSettings(context).Int_Arg3;
  }
  return count;
}

static int32_t ShowsLeft(Context& context) {
  return std::max(ShowCountSettings(context).Int_Arg1 - PresentShowCount(context).used, 0);
}

template <class Answer>
static void SendShowCount(Context& context) {
  const ShowCount& count = PresentShowCount(context);
  Answer answer;
  answer.set_count(ShowsLeft(context));
  answer.set_recoverseconds(count.used ? context.SecondsUntil(count.nextComesBack) : 0);
  context.Send(answer);
}

static void GetECommerceCount(Context& context, const protoDef::getECommerceCount&) {
  if (RequireEComBuilding(context)) SendShowCount<protoDef::resGetECommerceCount>(context);
}

static void ECommerceAddCount(Context& context, const protoDef::eCommerceAddCount&) {
  if (!RequireEComBuilding(context)) return;
  ShowCount& count = PresentShowCount(context);
  if (ShowsLeft(context) > 0 || context.now + cooldownSlack < count.cooldownEnds) {
    return context.Refuse(protoDef::eComAddCountLimit);
  }
  if (!PayAction(context, AdsInfoType::EComAdsLiveNum)) return;
  --count.used;
  count.cooldownEnds = context.now + ShowCountSettings(context).Int_Arg2;
  SendShowCount<protoDef::resECommerceAddCount>(context);
}

void DropRunningShow(Context& context) {
  LiveShow& show = context.player.Get<LiveShow>();
  if (show.state == LiveShow::Running) show = {};
}

// Null, and the request refused, when there is none.
static LiveShow* RequireRunningShow(Context& context) {
  if (!RequireEComBuilding(context)) return nullptr;
  LiveShow& show = context.player.Get<LiveShow>();
  if (show.state == LiveShow::Running) return &show;
  context.Refuse(protoDef::paramError, "no show is running");
  return nullptr;
}

static void StartShow(Context& context, const protoDef::eCommerceBringGoodsStart& request) {
  if (!RequireEComBuilding(context)) return;
  if (ShowsLeft(context) < 1) return context.Refuse(protoDef::eComCountLimit);
  if (!OwnsSupervisor(context, request.supervisorid())) return context.Refuse(protoDef::supervisorNotExist);
  const uint64_t worth = StockWorth(context);
  if (!worth) return context.Refuse(protoDef::paramError, "the warehouse is empty");
  const auto riskID = static_cast<int32_t>(request.riskid());
  if (!std::ranges::count(context.General(GeneralType::Live).intList_Arg0, riskID)) {
    return context.Refuse(protoDef::paramError, "no such risk");
  }

  LiveShow& show = context.player.Get<LiveShow>();
  show = {.state = LiveShow::Running, .riskID = riskID, .worth = worth};
  show.RaiseChance(1 - context.tables.GetRiskById(riskID)->RiskDegree);
  protoDef::resECommerceBringGoodsStart answer;
  answer.set_risk(show.RaiseChance(BonusesOf(context, request.supervisorid()).risk));
  context.Send(answer);
}

static void GiveShowGift(Context& context, const protoDef::eCommerceBringGoodsGiveGift& request) {
  LiveShow* show = RequireRunningShow(context);
  if (!show) return;
  const auto* gift = context.tables.GetLivePropsByItemID(static_cast<int32_t>(request.giftid()));
  if (!gift) return context.Refuse(protoDef::paramError, "no such gift");
  if (!Pay(context, gift->ItemID, 1)) return;
  protoDef::resECommerceBringGoodsGiveGift answer;
  answer.set_giftid(request.giftid());
  answer.set_number(context.player.Count(request.giftid()));
  answer.set_risk(show->RaiseChance(gift->ReduceRisk));
  context.Send(answer);
}

// The client repeats this request after a lost connection; only the first one counts and is paid.
static void BoostShow(Context& context, const protoDef::eCommerceBringGoodsAd& request) {
  LiveShow* show = RequireRunningShow(context);
  if (!show) return;
  if (!show->isBoosted && request.diamond() && !PayAction(context, AdsInfoType::LiveSuccessRate)) return;
  const bool isRepeated = std::exchange(show->isBoosted, true);
  protoDef::resECommerceBringGoodsAd answer;
  answer.set_risk(show->RaiseChance(isRepeated ? 0 : context.tables.GetAdvertiseById(AdsInfoType::EComCapacity)->Arg3));
  context.Send(answer);
}

static void DrawShowOutcome(Context& context, LiveShow& show) {
  const auto* risk = context.tables.GetRiskById(show.riskID);
  if (!risk) throw std::out_of_range("no risk " + std::to_string(show.riskID));
  show.success = Random::Range(0, 100) < show.chance;
  if (show.success) {
    show.coin = show.worth * (100 + WholePercent(risk->IncreaseRevenue)) / 100;
    show.gdp = show.coin * Random::Range(risk->GDPReward.Min, risk->GDPReward.Max + 1) / 100;
    show.rewardIndex = static_cast<uint32_t>(Random::Range(0, std::ssize(risk->PropReward)));
    Give(context, risk->PropReward.at(show.rewardIndex));
    ReportToRune(context, QuenmarkConfig::RuneType::ECom);
  } else {
    show.coin = show.worth * (100 - std::clamp(risk->failure, 0, 100)) / 100;
    show.loss = show.worth - show.coin;
  }
  context.player.Add(Player::Gold, show.coin);
  context.player.Add(Player::GDP, show.gdp);
}

// The client repeats this request after a lost connection; only the first one pays.
static void SettleShow(Context& context, const protoDef::eCommerceBringGoodsSettle&) {
  if (!RequireEComBuilding(context)) return;
  LiveShow& show = context.player.Get<LiveShow>();
  if (show.state == LiveShow::None) return context.Refuse(protoDef::paramError, "no show to settle");
  if (std::exchange(show.state, LiveShow::Settled) == LiveShow::Running) {
    ShowCount& count = PresentShowCount(context);
    if (count.used++ == 0) count.nextComesBack = context.now + ShowCountSettings(context).Int_Arg3;
    EmptyWarehouse(context);
    DrawShowOutcome(context, show);
    CountTask(context, QuenmarkConfig::TaskType::LiveCommerceCount);
  }
  protoDef::resECommerceBringGoodsSettle answer;
  answer.set_success(show.success);
  answer.set_coin(show.coin);
  answer.set_gdp(show.gdp);
  answer.set_rewardindex(show.rewardIndex);
  answer.set_riskid(show.riskID);
  context.Send(answer);
}

static void RecoverShowLoss(Context& context, const protoDef::eCommerceBringGoodsRecoverDamages&) {
  if (!RequireEComBuilding(context)) return;
  LiveShow& show = context.player.Get<LiveShow>();
  if (!show.loss) return context.Refuse(protoDef::noLossToRecover);
  if (!PayAction(context, AdsInfoType::EcomRecoverDamage)) return;
  protoDef::resECommerceBringGoodsRecoverDamages answer;
  answer.set_recovercoin(show.loss);
  context.player.Add(Player::Gold, std::exchange(show.loss, 0));
  context.Send(answer);
}

static const Answers liveAnswers{GetECommerceCount, ECommerceAddCount, StartShow,      GiveShowGift,
                                 BoostShow,         SettleShow,        RecoverShowLoss};

static void PrepareLiveGifts(Context& context, Village village) {
  for (const auto& gift : context.tables.LiveProps) Give(context, gift.ItemID, village == Village::Late ? 9999 : 3);
}
static const VillageShare liveGiftsShare(Village::Middle, PrepareLiveGifts);

}  // namespace server
