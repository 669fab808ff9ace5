#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "server/player/Feature.h"
#include "tables/Values.h"

namespace QuenmarkConfig {
enum class AdsInfoType : int32_t;
}

// Giving and paying, with the tables' own numbers. The client adds a reward by itself when the player claims it, so the
// server has to arrive at the same balances without telling them.
//
//   if (!Pay(context, Player::Diamond, row->Price)) return;
//   Give(context, row->RewardList, RuneFactor(context, RuneType::PVE));
namespace server {

using Rewards = std::vector<QuenmarkConfig::RewardItem>;

// Gives as the client's ledger does. Each count is multiplied in single precision and cut to a whole number. Then an
// `Income` item becomes the gold of so many minutes (or diamonds, by its `MapID`), a `Ratio` item raises the income
// factor, and a title replaces the former one. Money, pieces, skins, gifts, tickets, bars and fragments are counted.
// Other kinds, such as goods, boxes and runes, are left out: their features keep them.
void Give(Context& context, const Rewards& rewards, float factor = 1);
void Give(Context& context, const QuenmarkConfig::RewardItem& reward, float factor = 1);
void Give(Context& context, int64_t item, int64_t number);

// What `receiveAdRewards` gives next, in place of any earlier offer. An empty list withdraws the offer.
void OfferAdReward(Context& context, const Rewards& rewards, float factor = 1);
void GiveAdReward(Context& context);  // once

// Takes the whole price, or takes nothing, refuses the request and returns false. The code is `coinNotEnough` for gold
// and `itemNotEnough` for the rest, unless `shortage` names another.
[[nodiscard]] bool Pay(Context& context, int64_t item, int64_t number, std::optional<protoDef::errCode> shortage = {});
[[nodiscard]] bool Pay(Context& context, const QuenmarkConfig::RewardItem& price);
[[nodiscard]] bool Pay(Context& context, const Rewards& prices);
// The same with the diamonds that a paid action costs; one without a row is refused.
[[nodiscard]] bool PayAction(Context& context, QuenmarkConfig::AdsInfoType action);

// Tells the client its gold, for what it doesn't count by itself.
void SendCoin(Context& context);

}  // namespace server
