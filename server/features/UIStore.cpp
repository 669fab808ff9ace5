#include <algorithm>
#include <set>

#include "protocol/store.pb.h"
#include "server/features/Rewards.h"
#include "server/player/Daily.h"
#include "server/player/Village.h"
#include "tables/FloatTools.h"
#include "tables/StoreSection.h"
#include "tables/TableConfig.h"

namespace server {
namespace {

using QuenmarkConfig::StoreSection;

struct Store {
  static constexpr const char* saveName = "store";
  Daily<std::set<int32_t>> freeRowsTaken;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Store, freeRowsTaken)
};

struct VipCard {
  static constexpr const char* saveName = "vip";
  static constexpr int64_t never = -1;
  int64_t boughtOn = never;  // days, as Context::Today counts them
  int64_t claimedOn = never;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(VipCard, boughtOn, claimedOn)

  // Today included; 0 without a running card.
  int64_t DaysLeft(const Context& context) const {
    const int64_t length = context.tables.VIPRewards.at(0).AllDay;
    return boughtOn == never ? 0 : std::clamp<int64_t>(boughtOn + length - context.Today(), 0, length);
  }
  bool IsClaimed(const Context& context) const { return claimedOn == context.Today(); }
};

bool IsListed(const QuenmarkConfig::StoreDefine& row) {
  return SectionOf(row) >= StoreSection::Diamonds && SectionOf(row) <= StoreSection::Props;
}

// No real money is taken, so the rows that don't cost diamonds are limited to one a day.
void StoreBuy(Context& context, const protoDef::storeBuy& request) {
  const auto* row = context.tables.GetStoreByID(static_cast<int32_t>(request.itemid()));
  if (!row || !IsListed(*row) || request.num() != 1) return context.Refuse(protoDef::configError, "no such offer");
  if (row->CostType == QuenmarkConfig::CostType::Diamond) {
    if (!Pay(context, Player::Diamond, FloatTools::ToInt32(row->Price))) return;
  } else if (!context.player.Get<Store>().freeRowsTaken.Today(context).insert(row->ID).second) {
    return context.Refuse(protoDef::paramError, "sold out for today");
  }
  Give(context, row->RewardItem);
  protoDef::resStoreBuy answer;
  answer.set_itemid(request.itemid());
  answer.set_num(request.num());
  context.Send(answer);
}

void GetVipInfo(Context& context, const protoDef::getVipInfo&) {
  const VipCard& card = context.player.Get<VipCard>();
  protoDef::resGetVipInfo answer;
  answer.set_isvip(card.DaysLeft(context) > 0);
  answer.set_remaining(static_cast<uint32_t>(card.DaysLeft(context)));
  answer.set_first(card.boughtOn == VipCard::never);
  answer.set_today(card.IsClaimed(context));
  context.Send(answer);
}

// The purchase counts as the first day's claim.
void VipBuy(Context& context, const protoDef::vipBuy&) {
  VipCard& card = context.player.Get<VipCard>();
  if (card.DaysLeft(context) > 0) return context.Refuse(protoDef::isVip);
  protoDef::resVipBuy answer;
  answer.set_first(card.boughtOn == VipCard::never);
  card.boughtOn = card.claimedOn = context.Today();
  Give(context, context.tables.VIPRewards.at(0).Day1RewardItem);
  context.Send(answer);
}

void VipDailyReward(Context& context, const protoDef::vipDailyReward&) {
  VipCard& card = context.player.Get<VipCard>();
  if (card.DaysLeft(context) == 0) return context.Refuse(protoDef::paramError, "no VIP card");
  if (card.IsClaimed(context)) return context.Refuse(protoDef::dailyVipRewardReceived);
  card.claimedOn = context.Today();
  Give(context, context.tables.VIPRewards.at(0).Day2RewardItem);
  context.Send(protoDef::resVipDailyReward());
}

void GiveCardOfYesterday(Context& context, Village) {
  VipCard& card = context.player.Get<VipCard>();
  card.boughtOn = card.claimedOn = context.Today() - 1;
}

}  // namespace

static const Answers storeAnswers{StoreBuy, GetVipInfo, VipBuy, VipDailyReward};
static const VillageShare vipShare(Village::Late, GiveCardOfYesterday);

}  // namespace server
