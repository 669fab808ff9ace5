#include <algorithm>
#include <cmath>
#include <utility>

#include "protocol/arena.pb.h"
#include "server/features/Rewards.h"
#include "server/features/UIPVE.h"
#include "server/player/Random.h"
#include "server/player/Village.h"
#include "tables/BattleTables.h"
#include "tables/FloatTools.h"
#include "tables/GeneralTables.h"
#include "tables/TableConfig.h"

namespace server {

namespace {

constexpr uint32_t arenaTicket = 7003;

struct ArenaRun {
  uint32_t stage = 0;  // 0: no run is open
  uint32_t wins = 0;
  uint64_t prize = 0;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(ArenaRun, stage, wins, prize)
};

struct ArenaRecord {
  static constexpr const char* saveName = "arena";
  ArenaRun run;
  uint32_t bestStreak = 0;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(ArenaRecord, run, bestStreak)
};

}  // namespace

// Ends the run, if one is open, and returns it. Without a win, stake and ticket come back.
static ArenaRun PayOutRun(Context& context) {
  const ArenaRun run = std::exchange(context.player.Get<ArenaRecord>().run, {});
  context.player.Add(Player::Gold, run.prize);
  if (run.stage && !run.wins) context.player.Add(arenaTicket, 1);
  return run;
}

static void SendPurse(Context& context) {
  SendCoin(context);
  protoDef::resItem tickets;
  tickets.set_id(arenaTicket);
  tickets.set_number(context.player.Count(arenaTicket));
  context.Send(tickets);
}

// The client doesn't take the stake itself, and a former run may give a ticket back.
static void ArenaStart(Context& context, const protoDef::arenaStart& request) {
  const auto* stage = context.tables.GetArenaById(request.stage());
  if (!stage) return context.Refuse(protoDef::paramError, "no such stage");
  if (context.player.Count(Player::GDP) < stage->Unlock) return context.Refuse(protoDef::GDPNotEnough);
  PayOutRun(context);
  if (!Pay(context, Player::Gold, static_cast<int64_t>(stage->ConsumeCoin)) || !Pay(context, arenaTicket, 1)) return;
  context.player.Get<ArenaRecord>().run = {.stage = stage->Id, .prize = stage->ConsumeCoin};
  protoDef::resArenaStart answer;
  answer.set_stage(stage->Id);
  context.Send(answer);
  SendPurse(context);
}

static int32_t DrawRivalPower(const Context& context, const ArenaRun& run) {
  constexpr double growthPerWin = 1.12;
  const int32_t base = context.General(QuenmarkConfig::GeneralType::Arena).intList_Arg0.at(run.stage - 1);
  return FloatTools::ToInt32(base * std::pow(growthPerWin, run.wins) * Random::Between(0.9, 1.1));
}

// The verdict follows from the two powers, so the client's fight shows the same end.
static void ArenaChallenge(Context& context, const protoDef::arenaChallenge& request) {
  ArenaRecord& arena = context.player.Get<ArenaRecord>();
  const auto* stage = context.tables.GetArenaById(arena.run.stage);
  if (!stage) return context.Refuse(protoDef::arenaNotStarted);
  const int32_t rival = DrawRivalPower(context, arena.run);
  protoDef::resArenaChallenge answer;
  answer.set_power(static_cast<uint32_t>(rival));
  answer.set_win(TeamPower(context, request.supervisorid()) >= rival);
  if (answer.win()) {
    const double percent = std::round(100.0 * stage->Bonus);  // as the card shows it, without the float's error
    arena.run.prize = FloatTools::ToUInt64(static_cast<double>(arena.run.prize) * (100 + percent) / 100);
    arena.bestStreak = std::max(arena.bestStreak, ++arena.run.wins);
  } else {
    arena.run = {};
  }
  answer.set_wintimes(arena.run.wins);
  answer.set_coin(arena.run.prize);
  answer.set_maxtimes(arena.bestStreak);
  context.Send(answer);
}

static void ArenaSettle(Context& context, const protoDef::arenaSettle&) {
  protoDef::resArenaSettle answer;
  answer.set_coin(PayOutRun(context).prize);
  context.Send(answer);
}

// The client asks for this outside of any run: one that is still open was broken off.
static void ArenaMaxTimes(Context& context, const protoDef::arenaMaxTimes&) {
  protoDef::resArenaMaxTimes answer;
  answer.set_times(context.player.Get<ArenaRecord>().bestStreak);
  context.Send(answer);
  if (PayOutRun(context).stage) SendPurse(context);
}

static const Answers arenaAnswers{ArenaStart, ArenaChallenge, ArenaSettle, ArenaMaxTimes};

static void PrepareArena(Context& context, Village village) {
  if (context.player.Count(arenaTicket) == 0) Give(context, arenaTicket, 3);
  if (village == Village::Late) context.player.Get<ArenaRecord>().bestStreak = 23;
}
static const VillageShare arenaShare(Village::Middle, PrepareArena);

}  // namespace server
