/*
 * Answers logins and heartbeats, and measures how long a player was away. Both set `lastSeen`, so
 * an absence runs from the last heartbeat or later settlement of earnings to the next login. Login
 * fills in the basic data, then lets each registered feature add its part.
 */
#include <algorithm>

#include "server/features/Rewards.h"
#include "server/player/Feature.h"
#include "tables/GeneralTables.h"
#include "tables/TableConfig.h"

namespace server {

static void Welcome(Context& context) {
  const auto* row = context.tables.GetGeneralByGeneral_Type(QuenmarkConfig::GeneralType::Init);
  if (!row) return Give(context, Player::Gold, 1200);
  Give(context, row->RewardList_Arg0);
}

static void Login(Context& context, const protoDef::login&) {
  Player& player = context.player;
  constexpr double shortest = 60;  // a connection lost and found again is no absence
  if (player.lastSeen == 0) {
    Welcome(context);
  } else {
    player.away = context.now - player.lastSeen;
    if (player.away < shortest) player.away = 0;
    constexpr double longest = 8 * 60 * 60;
    // Only the pay is limited, `away` keeps its full length for the features. Ten hours at rate 5
    // pay 28800 * 5 = 144000 gold. This uses the rate from before the absence, so it must precede
    // the features' calls, which may renew it.
    player.earnedAway += static_cast<uint64_t>(std::min(player.away, longest) * player.coinRate);
  }
  player.lastSeen = context.now;

  protoDef::resLogin answer;
  answer.set_playerid(player.id);
  answer.set_name(player.name);
  answer.set_gdp(player.Count(Player::GDP));
  answer.set_totalincome(player.totalIncome);
  for (const auto& [item, count] : player.items) {
    if (item == Player::GDP) continue;  // has its own field, and would count twice
    protoDef::resItem& told = *answer.add_items();
    told.set_id(item);
    told.set_number(count);
  }
  answer.mutable_coin()->set_coinnumber(player.Count(Player::Gold));
  answer.mutable_coin()->set_rate(player.coinRate);
  // Asking for the mutable part makes it present in the answer, even if it stays empty.
  answer.mutable_hidetask();
  answer.mutable_timegift();
  for (const AtLogin::Function tell : AtLogin::All()) tell(context, answer);
  context.Send(answer);
}

static void HeartBeat(Context& context, const protoDef::heartBeat&) {
  context.player.lastSeen = context.now;
  protoDef::heartBeat answer;
  answer.set_coin(context.player.Count(Player::Gold));
  answer.set_rate(context.player.coinRate);
  answer.set_gdp(context.player.Count(Player::GDP));
  context.Send(answer);
}

static const Answers loginAnswers{Login, HeartBeat};

}  // namespace server
