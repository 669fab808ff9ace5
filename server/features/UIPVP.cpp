#include "server/features/UIPVP.h"

#include <algorithm>
#include <cmath>
#include <ctime>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "protocol/pvp.pb.h"
#include "server/features/Rewards.h"
#include "server/features/Tasks.h"
#include "server/features/UIPVE.h"
#include "server/player/Daily.h"
#include "server/player/Random.h"
#include "server/player/Village.h"
#include "tables/BattleTables.h"
#include "tables/CommonTables.h"
#include "tables/GeneralTables.h"
#include "tables/ServiceTables.h"
#include "tables/SupervisorTables.h"
#include "tables/TableConfig.h"

// The ladder: seasons of fights for points against simulated villages.
namespace server::ladder {

namespace {

using Stage = QuenmarkConfig::CharmCityStageDataDefine;

constexpr int32_t seasonDays = 7;
constexpr uint32_t freeChallenges = 5;
constexpr int32_t rivalCount = 200;
constexpr size_t rankingLength = 100;
constexpr size_t logLength = 20;
constexpr int32_t lossPoints = 5;
constexpr int32_t revengePoints = 20;

struct Challenges {
  uint32_t count = 0;
  uint32_t limit = freeChallenges;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Challenges, count, limit)
};

// Rivals are kept by their index; the higher it is, the stronger they are.
struct Offer {
  int32_t rival = 0;
  int32_t points = 0;  // for a win
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Offer, rival, points)
};

struct LogEntry {
  uint32_t id = 0;
  double time = 0;
  int32_t rival = 0;
  bool isDefence = false;
  bool challengerWon = false;
  int32_t change = 0;
  bool isAvenged = false;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(LogEntry, id, time, rival, isDefence, challengerWon, change, isAvenged)
};

struct Season {
  int64_t firstDay = 0;  // 0 until the ladder opens
  int32_t points = 0;
  std::set<uint32_t> claimed;
  std::vector<Offer> offers;
  std::vector<LogEntry> log;  // newest first
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Season, firstDay, points, claimed, offers, log)
};

struct SeasonResult {
  int32_t points = 0;
  uint32_t rank = 0;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(SeasonResult, points, rank)
};

struct Ladder {
  static constexpr const char* saveName = "ladder";
  Season season;
  std::vector<SeasonResult> unpaid;  // oldest first
  Daily<Challenges> challenges;
  Daily<bool> wasVisited;
  uint32_t lastLogId = 0;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Ladder, season, unpaid, challenges, wasVisited, lastLogId)
};

// The season's rivals follow from player, season and day, so none of them has to be saved.
class Rivals {
 public:
  Rivals(const Context& context, const Season& season) : context(context), season(season) {}

  uint32_t Id(int32_t rival) const { return context.player.id + 1000 + static_cast<uint32_t>(rival); }

  // From 1000 to 15000. The scatter is smaller than a step, so the order holds.
  int32_t Power(int32_t rival) const { return 1000 + rival * 70 + static_cast<int32_t>(Hash(rival, PowerSalt) % 70); }

  int32_t CountUpTo(double power) const {
    int32_t count = 0;
    while (count < rivalCount && Power(count) <= power) ++count;
    return count;
  }

  int32_t Points(int32_t rival) const {
    const int64_t day = season.firstDay ? std::clamp<int64_t>(context.Today() - season.firstDay + 1, 1, seasonDays) : 1;
    const double strength = 0.1 + 0.9 * rival / rivalCount;
    const double diligence = 0.4 + static_cast<double>(Hash(rival, PointsSalt) % 61) / 100;
    return static_cast<int32_t>(TopPoints(context) * strength * diligence * static_cast<double>(day) / seasonDays);
  }

  // The player stands before rivals with the same points.
  uint32_t RankOfPlayer() const {
    uint32_t rank = 1;
    for (int32_t rival = 0; rival < rivalCount; ++rival) rank += Points(rival) > season.points;
    return rank;
  }

  protoDef::pvpTarget Describe(int32_t rival) const {
    const auto pick = [&](const auto& rows, Salt salt) -> auto& { return rows[Hash(rival, salt) % rows.size()]; };
    const auto& names = context.tables.RandomName;
    protoDef::pvpTarget target;
    target.set_id(Id(rival));
    target.set_integral(static_cast<uint32_t>(Points(rival)));
    target.set_power(static_cast<uint32_t>(Power(rival)));
    target.set_nickname(pick(names, FirstNameSalt).FirstName + pick(names, LastNameSalt).LastName);
    target.set_avatar(static_cast<uint32_t>(pick(context.tables.Supervisor, AvatarSalt).Id));
    return target;
  }

  static int32_t TopPoints(const Context& context) { return context.tables.CharmCityStageData.back().StageIntegral[1]; }

 private:
  enum Salt { PowerSalt, PointsSalt, FirstNameSalt, LastNameSalt, AvatarSalt };

  // A multiplicative hash; the shift folds the well-mixed high bits into the low ones.
  uint64_t Hash(int32_t rival, Salt salt) const {
    uint64_t hash = 0;
    for (const int64_t part : std::initializer_list<int64_t>{context.player.id, season.firstDay, rival, salt}) {
      hash = (hash + static_cast<uint64_t>(part)) * 0x9E3779B97F4A7C15;
      hash ^= hash >> 32;
    }
    return hash;
  }

  const Context& context;
  const Season& season;
};

bool IsUnlocked(const Context& context) {
  const int32_t gate = context.General(QuenmarkConfig::GeneralType::CharmCity).Int_Arg1;
  return context.player.Count(Player::GDP) >= static_cast<uint64_t>(gate);
}

// The record with its season brought up to date. The first season begins on the day that the ladder is found open.
Ladder& Current(Context& context) {
  Ladder& ladder = context.player.Get<Ladder>();
  Season& season = ladder.season;
  if (season.firstDay == 0 && IsUnlocked(context)) season.firstDay = context.Today();
  season.firstDay = std::min(season.firstDay, context.Today());  // the clock may have been ahead
  const int64_t seasonsOver = season.firstDay ? (context.Today() - season.firstDay) / seasonDays : 0;
  if (seasonsOver <= 0) return ladder;
  if (season.points > 0) ladder.unpaid.push_back({season.points, Rivals(context, season).RankOfPlayer()});
  season = {.firstDay = season.firstDay + seasonsOver * seasonDays};
  return ladder;
}

// Null, with the request refused, while the ladder is locked.
Ladder* Enter(Context& context) {
  if (IsUnlocked(context)) return &Current(context);
  context.Refuse(protoDef::GDPNotEnough);
  return nullptr;
}

protoDef::pvpInfo Standing(const Context& context, Ladder& ladder) {
  protoDef::pvpInfo info;
  info.set_integral(static_cast<uint32_t>(ladder.season.points));
  info.set_rank(Rivals(context, ladder.season).RankOfPlayer());
  info.set_count(ladder.challenges.Today(context).count);
  info.set_limit(ladder.challenges.Today(context).limit);
  return info;
}

// Returns what really changed: outside of the stages' ranges the client would offer no challenge.
int32_t AddPoints(const Context& context, Season& season, int32_t points) {
  const int32_t before = season.points;
  season.points = std::clamp(before + points, 0, Rivals::TopPoints(context));
  return season.points - before;
}

void AddToLog(const Context& context, Ladder& ladder, LogEntry entry) {
  entry.id = ++ladder.lastLogId;
  entry.time = context.now;
  std::vector<LogEntry>& log = ladder.season.log;
  log.insert(log.begin(), entry);
  if (log.size() > logLength) log.pop_back();
}

int32_t Draw(int32_t from, int32_t to) { return static_cast<int32_t>(Random::Range(from, to + 1)); }

// Three different rivals: a clearly weaker one, one just below the player, and one a little stronger.
std::vector<Offer> DrawOffers(Context& context, const Season& season) {
  const Rivals rivals(context, season);
  const int32_t power = TeamPower(context, 0);
  const int32_t beatable = rivals.CountUpTo(power);
  const int32_t even = std::clamp(beatable - Draw(1, 3), 1, rivalCount - 2);
  const int32_t weak = std::clamp(rivals.CountUpTo(power * 0.8) - Draw(1, 4), 0, even - 1);
  const int32_t strong = std::clamp(beatable + Draw(0, 3), even + 1, rivalCount - 1);
  return {{weak, 10}, {even, 20}, {strong, 30}};
}

// A slightly stronger rival wins; on some days a weak one tries too.
void SimulateAttacks(Context& context, Ladder& ladder) {
  const std::vector<Offer> attackers = DrawOffers(context, ladder.season);
  if (Random::Chance(0.5)) AddToLog(context, ladder, {.rival = attackers.front().rival, .isDefence = true});
  const int32_t change = AddPoints(context, ladder.season, -Draw(5, 10));
  AddToLog(context, ladder,
           {.rival = attackers.back().rival, .isDefence = true, .challengerWon = true, .change = change});
}

void PaySeason(Context& context, const SeasonResult& result) {
  for (const Stage& stage : context.tables.CharmCityStageData) {
    if (result.points < stage.StageIntegral[0] || result.points > stage.StageIntegral[1]) continue;
    return Give(context, stage.StageRewardList, std::trunc(RuneFactor(context, RuneType::PVP)));
  }
}

// The claimed milestones from 64 x `word` on, a bit each.
uint64_t ClaimedBits(const Season& season, uint32_t word) {
  uint64_t bits = 0;
  for (const uint32_t id : season.claimed) {
    if (id / 64 == word) bits |= uint64_t{1} << id % 64;
  }
  return bits;
}

void Init(Context& context, const protoDef::pvpInit&) {
  Ladder* ladder = Enter(context);
  if (!ladder) return;
  if (!std::exchange(ladder->wasVisited.Today(context), true) && ladder->season.points > 0) {
    SimulateAttacks(context, *ladder);
  }
  protoDef::resPvpInit answer;
  *answer.mutable_info() = Standing(context, *ladder);
  const auto lastMilestone = static_cast<uint32_t>(context.tables.CharmCityStageData.back().IntegralID.back());
  for (uint32_t word = 0; word <= lastMilestone / 64; ++word) {
    answer.add_integralreward(ClaimedBits(ladder->season, word));
  }
  protoDef::pvpInfo& lastSeason = *answer.mutable_lastcycle();
  if (!ladder->unpaid.empty()) {
    const SeasonResult result = ladder->unpaid.front();
    ladder->unpaid.erase(ladder->unpaid.begin());
    lastSeason.set_integral(static_cast<uint32_t>(result.points));
    lastSeason.set_rank(result.rank);
    PaySeason(context, result);
  }
  context.Send(answer);
}

// The client asks at each start, also while the ladder is locked.
void GetChallengeInfo(Context& context, const protoDef::pvpGetChallengeInfo&) {
  protoDef::resPvpGetChallengeInfo answer;
  *answer.mutable_info() = Standing(context, Current(context));
  context.Send(answer);
}

std::tm LocalTime(double unixTime) {
  const auto seconds = static_cast<std::time_t>(unixTime);
  std::tm local{};
  localtime_r(&seconds, &local);
  return local;
}

void StopTime(Context& context, const protoDef::pvpStopTime&) {
  const Ladder* ladder = Enter(context);
  if (!ladder) return;
  // By the calendar, since a change to summer time makes one day shorter.
  std::tm midnight = LocalTime(context.now);
  midnight.tm_mday += static_cast<int>(ladder->season.firstDay + seasonDays - context.Today());
  midnight.tm_hour = midnight.tm_min = midnight.tm_sec = 0;
  midnight.tm_isdst = -1;
  protoDef::resPvpStopTime answer;
  answer.set_stoptime(static_cast<int32_t>(std::min<int64_t>(std::mktime(&midnight), INT32_MAX)));
  context.Send(answer);
}

void Top(Context& context, const protoDef::pvpTop&) {
  const Ladder* ladder = Enter(context);
  if (!ladder) return;
  std::vector<protoDef::pvpTarget> ranking(1);
  ranking[0].set_id(context.player.id);
  ranking[0].set_integral(static_cast<uint32_t>(ladder->season.points));
  ranking[0].set_power(static_cast<uint32_t>(TeamPower(context, 0)));
  ranking[0].set_nickname(context.player.name);
  const Rivals rivals(context, ladder->season);
  for (int32_t rival = 0; rival < rivalCount; ++rival) ranking.push_back(rivals.Describe(rival));
  std::ranges::stable_sort(ranking, std::greater(), &protoDef::pvpTarget::integral);
  protoDef::resPvpTop answer;
  answer.mutable_topplayers()->Add(ranking.begin(), ranking.begin() + rankingLength);
  context.Send(answer);
}

// The offer stays until a fight, so that opening the window again draws no easier one.
void GetTarget(Context& context, const protoDef::pvpGetTarget&) {
  Ladder* ladder = Enter(context);
  if (!ladder) return;
  Season& season = ladder->season;
  if (season.offers.empty()) season.offers = DrawOffers(context, season);
  protoDef::resPvpGetTarget answer;
  for (const Offer& offer : season.offers) *answer.add_targets() = Rivals(context, season).Describe(offer.rival);
  context.Send(answer);
}

bool UseChallenge(Context& context, Ladder& ladder) {
  Challenges& today = ladder.challenges.Today(context);
  if (today.count >= today.limit) {
    context.Refuse(protoDef::paramError, "no challenges left today");
    return false;
  }
  ++today.count;
  return true;
}

// The verdict follows from the two powers, so the client's fight shows the same end.
protoDef::resPvpPK Fight(Context& context, Ladder& ladder, const Offer& offer) {
  const int32_t rivalPower = Rivals(context, ladder.season).Power(offer.rival);
  protoDef::resPvpPK result;
  result.set_power(static_cast<uint32_t>(rivalPower));
  result.set_victory(TeamPower(context, 0) >= rivalPower);
  result.set_change(AddPoints(context, ladder.season, result.victory() ? offer.points : -lossPoints));
  *result.mutable_info() = Standing(context, ladder);
  CountTask(context, TaskType::PVPCount);
  ReportToRune(context, RuneType::PVP, ladder.season.points);
  return result;
}

void Challenge(Context& context, const protoDef::pvpPK& request) {
  Ladder* ladder = Enter(context);
  if (!ladder) return;
  if (request.recipientmark() == context.player.id) return context.Refuse(protoDef::pvpCanNotPkSelf);
  const Rivals rivals(context, ladder->season);
  const std::vector<Offer> offers = std::exchange(ladder->season.offers, {});
  const auto offer =
      std::ranges::find(offers, request.recipientmark(), [&](const Offer& one) { return rivals.Id(one.rival); });
  if (offer == offers.end()) return context.Refuse(protoDef::pvpCacheNotFound, "this rival is not on offer");
  if (!UseChallenge(context, *ladder)) return;
  const protoDef::resPvpPK result = Fight(context, *ladder, *offer);
  AddToLog(context, *ladder, {.rival = offer->rival, .challengerWon = result.victory(), .change = result.change()});
  context.Send(result);
}

void Revenge(Context& context, const protoDef::pvpRevenge& request) {
  Ladder* ladder = Enter(context);
  if (!ladder) return;
  std::vector<LogEntry>& log = ladder->season.log;
  const auto entry = std::ranges::find(log, request.logid(), &LogEntry::id);
  if (entry == log.end() || !entry->isDefence || !entry->challengerWon || entry->isAvenged) {
    return context.Refuse(protoDef::pvpCacheNotFound, "nothing to avenge");
  }
  if (!UseChallenge(context, *ladder)) return;
  entry->isAvenged = true;
  protoDef::resPvpRevenge answer;
  *answer.mutable_revengepk() = Fight(context, *ladder, {entry->rival, revengePoints});
  context.Send(answer);
}

std::string TimeText(double unixTime) {
  const std::tm local = LocalTime(unixTime);
  char text[16];
  return {text, std::strftime(text, sizeof text, "%m-%d %H:%M", &local)};
}

void GetLog(Context& context, const protoDef::pvpGetLog&) {
  const Ladder* ladder = Enter(context);
  if (!ladder) return;
  protoDef::resPvpGetLog answer;
  for (const LogEntry& entry : ladder->season.log) {
    const protoDef::pvpTarget rival = Rivals(context, ladder->season).Describe(entry.rival);
    protoDef::pvpLog& told = *answer.add_logs();
    told.set_id(entry.id);
    told.set_time(TimeText(entry.time));
    told.set_passive(entry.isDefence);
    told.set_victory(entry.challengerWon);
    told.set_integral(entry.change);
    told.set_revenge(entry.isAvenged);
    told.set_nickname(rival.nickname());
    told.set_avatar(rival.avatar());
  }
  context.Send(answer);
}

void BuyChallenge(Context& context, const protoDef::pvpAD&) {
  Ladder* ladder = Enter(context);
  if (!ladder) return;
  Challenges& today = ladder->challenges.Today(context);
  if (today.limit >= QuenmarkConfig::mostLadderChallenges)
    return context.Refuse(protoDef::paramError, "no more challenges today");
  if (!PayAction(context, QuenmarkConfig::AdsInfoType::CharmCity)) return;
  ++today.limit;
  protoDef::resPvpAD answer;
  *answer.mutable_info() = Standing(context, *ladder);
  context.Send(answer);
}

// Null for an unknown milestone, and for one that these points don't reach.
const QuenmarkConfig::RewardItem* ReachedReward(const Context& context, uint32_t milestone, int32_t points) {
  for (const Stage& stage : context.tables.CharmCityStageData) {
    for (size_t i = 0; i < stage.Integral.size(); ++i) {
      if (std::cmp_equal(stage.IntegralID[i], milestone) && points >= stage.Integral[i]) {
        return &stage.IntegralRewardList[i];
      }
    }
  }
  return nullptr;
}

void ClaimMilestone(Context& context, const protoDef::pvpIntegralReward& request) {
  Ladder* ladder = Enter(context);
  if (!ladder) return;
  Season& season = ladder->season;
  const auto* reward = ReachedReward(context, request.index(), season.points);
  if (!reward) return context.Refuse(protoDef::paramError, "milestone not reached");
  if (!season.claimed.insert(request.index()).second) return context.Refuse(protoDef::paramError, "claimed already");
  if (reward->ItemID != QuenmarkConfig::ladderBoxItem) {
    Give(context, *reward);
  } else if (const Stage* stage = context.tables.GetCharmCityStageDataByStageID(reward->ItemNumber)) {
    Give(context, stage->IntegralBoxRewardList);
  }
  protoDef::resPvpIntegralReward answer;
  answer.set_index(request.index());
  answer.set_integralreward(ClaimedBits(season, request.index() / 64));
  context.Send(answer);
}

const Answers pvpAnswers{Init,      GetChallengeInfo, StopTime, Top,          GetTarget,
                         Challenge, Revenge,          GetLog,   BuyChallenge, ClaimMilestone};

// The middle village begins its first season. The late one is at the top on the fourth day, with a full log.
void PrepareLateLadder(Context& context, Village) {
  Ladder& ladder = context.player.Get<Ladder>();
  ladder.season = {.firstDay = context.Today() - 3, .points = Rivals::TopPoints(context)};
  while (ladder.season.log.size() < logLength) {
    SimulateAttacks(context, ladder);
    AddToLog(context, ladder, {.rival = Draw(rivalCount / 2, rivalCount - 50), .challengerWon = true, .change = 20});
  }
  ladder.season.points = Rivals::TopPoints(context);
  ladder.wasVisited.Today(context) = true;
}
const VillageShare pvpShare(Village::Late, PrepareLateLadder);

}  // namespace

}  // namespace server::ladder

void server::SetLadderPoints(Context& context, int32_t points) { ladder::Current(context).season.points = points; }
