/*
 * Gives rewards, takes prices and keeps the offer for a watched ad. The forms of Give end in
 * GiveAll, which hands each item to GiveByKind and renews the income once if the factor has
 * changed. The forms of Pay for items end in PayAll, which checks the whole price before it takes
 * anything.
 */
#include "server/features/Rewards.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <utility>

#include "server/features/Building.h"
#include "tables/CommonTables.h"
#include "tables/FloatTools.h"
#include "tables/ItemTables.h"
#include "tables/ServiceTables.h"
#include "tables/TableConfig.h"

namespace server {

using QuenmarkConfig::ItemType;
using QuenmarkConfig::RewardItem;

static uint64_t NotNegative(int64_t number) { return static_cast<uint64_t>(std::max<int64_t>(number, 0)); }

static uint64_t ScaledCount(const RewardItem& reward, float factor) {
  // For example, 16777217 would turn into 16777216.
  if (factor == 1) return NotNegative(reward.ItemNumber);  // a float would lose the last digits of a large count
  return NotNegative(FloatTools::ToInt32(factor * static_cast<float>(reward.ItemNumber)));
}

static void GiveIncome(Player& player, const QuenmarkConfig::ItemDefine& item, uint64_t number) {
  if (item.MapID == Player::Diamond) player.Add(Player::Diamond, number);
  if (item.MapID != Player::Gold) return;
  // The number is in minutes: 30 at rate 5 gives 1800 * 5 = 9000 gold. Both limits keep the
  // seconds within 31 bits, so the product with the rate fits in 64.
  const uint64_t seconds = std::min<uint64_t>(std::min<uint64_t>(number, INT32_MAX) * 60, INT32_MAX);
  player.Add(Player::Gold, seconds * player.coinRate);
}

// A title takes the place of the former one, and counts as one item. Its bonus is part of the income factor.
static void GiveTitle(Context& context, const QuenmarkConfig::ItemDefine& item) {
  const auto hundredthsOf = [&](const QuenmarkConfig::ItemDefine& title) {
    const auto* row = context.tables.GetTitleConfigByid(title.MapID);
    return row ? static_cast<uint32_t>(std::lround(row->additionalNum * 100)) : 0;
  };
  Player& player = context.player;
  // The new bonus is added before old ones are subtracted, so the unsigned factor can't drop below
  // zero on the way. From 120 with an old bonus of 20, a title with 50 leads to 170 and then 150.
  // Getting the same title again changes nothing.
  player.totalIncome += hundredthsOf(item);
  for (const QuenmarkConfig::ItemDefine& title : context.tables.Item) {
    if (title.ItemTypeID == ItemType::Title && player.items.erase(title.Id)) player.totalIncome -= hundredthsOf(title);
  }
  player.Add(item.Id, 1);
}

static void GiveByKind(Context& context, uint32_t item, uint64_t number) {
  Player& player = context.player;
  // The balances are added directly, without a look at the item table.
  if (item == Player::Gold || item == Player::Diamond || item == Player::GDP) return player.Add(item, number);
  const auto* row = context.tables.GetItemById(static_cast<int32_t>(item));
  // A count of 0 has to stop here, or a title scaled down to nothing would still replace the
  // present one.
  if (!row || number == 0) return;
  switch (row->ItemTypeID) {
    case ItemType::Income: return GiveIncome(player, *row, number);
    case ItemType::Ratio:
      player.totalIncome = static_cast<uint32_t>(std::min<uint64_t>(player.totalIncome + number, INT32_MAX));
      return;
    case ItemType::Title: return GiveTitle(context, *row);
    case ItemType::Supervisor:
    case ItemType::SupervisorSkin:
    case ItemType::Popularity:
    case ItemType::LiveProp:
    case ItemType::RaffleProp:
    case ItemType::Hire:
    case ItemType::Arena:
    case ItemType::IslandProp:
    case ItemType::ClothingPieces: return player.Add(item, number);
    default: return;
  }
}

// The client learns of new rates only from a later answer, so all income of one list is paid at the old ones.
static void GiveAll(Context& context, const std::vector<std::pair<uint32_t, uint64_t>>& counts) {
  // `coinRate` stays as it is during the loop, since nothing in it calls RenewIncome.
  const uint32_t incomeFactor = context.player.totalIncome;
  for (const auto& [item, number] : counts) GiveByKind(context, item, number);
  if (context.player.totalIncome != incomeFactor) RenewIncome(context);
}

void Give(Context& context, const Rewards& rewards, float factor) {
  std::vector<std::pair<uint32_t, uint64_t>> counts;
  for (const RewardItem& reward : rewards) counts.emplace_back(reward.ItemID, ScaledCount(reward, factor));
  GiveAll(context, counts);
}

void Give(Context& context, const RewardItem& reward, float factor) { Give(context, Rewards{reward}, factor); }

void Give(Context& context, int64_t item, int64_t number) {
  GiveAll(context, {{static_cast<uint32_t>(item), NotNegative(number)}});
}

// Entries of the same item are added up. The factor is applied now, but an Income item is turned
// into gold only on claiming, at the rate of that moment.
void OfferAdReward(Context& context, const Rewards& rewards, float factor) {
  auto& offer = context.player.adReward;
  offer.clear();
  for (const RewardItem& reward : rewards) offer[static_cast<uint32_t>(reward.ItemID)] += ScaledCount(reward, factor);
}

void GiveAdReward(Context& context) {
  // The offer is emptied before it is given, so a repeated claim finds nothing.
  const auto offer = std::exchange(context.player.adReward, {});
  GiveAll(context, {offer.begin(), offer.end()});
}

// Needs each item's full sum in one entry, because entries are checked one by one. The map's order
// also decides which shortage is reported: that of the lowest item id.
static bool PayAll(Context& context, const std::map<uint32_t, uint64_t>& prices,
                   std::optional<protoDef::errCode> shortage) {
  for (const auto& [item, number] : prices) {
    if (context.player.Count(item) >= number) continue;
    const protoDef::errCode usual = item == Player::Gold ? protoDef::coinNotEnough : protoDef::itemNotEnough;
    context.Refuse(shortage.value_or(usual), "too few of item " + std::to_string(item));
    return false;
  }
  for (const auto& [item, number] : prices) context.player.Take(item, number);
  return true;
}

bool Pay(Context& context, int64_t item, int64_t number, std::optional<protoDef::errCode> shortage) {
  return PayAll(context, {{static_cast<uint32_t>(item), NotNegative(number)}}, shortage);
}

bool Pay(Context& context, const RewardItem& price) { return Pay(context, price.ItemID, price.ItemNumber); }

bool Pay(Context& context, const Rewards& prices) {
  std::map<uint32_t, uint64_t> sums;
  // Two prices of 6 for the same item become 12, so a player with 10 is refused, though each price
  // alone would pass.
  for (const RewardItem& price : prices) sums[static_cast<uint32_t>(price.ItemID)] += NotNegative(price.ItemNumber);
  return PayAll(context, sums, {});
}

bool PayAction(Context& context, QuenmarkConfig::AdsInfoType action) {
  const auto* row = context.tables.GetAdvertiseById(action);
  if (!row) context.Refuse(protoDef::paramError, "it has no price");
  // Without a row the request is already refused, and Pay isn't reached, so the client gets one
  // refusal.
  return row && Pay(context, Player::Diamond, row->ConsumeDiamond);
}

void SendCoin(Context& context) {
  protoDef::resCoin coin;
  coin.set_coinnumber(context.player.Count(Player::Gold));
  coin.set_rate(context.player.coinRate);
  context.Send(coin);
}

}  // namespace server
