#include <algorithm>
#include <array>
#include <cmath>

#include "server/features/Rewards.h"
#include "server/features/Tasks.h"
#include "server/player/Feature.h"
#include "server/player/Village.h"
#include "tables/GeneralTables.h"
#include "tables/ServiceTables.h"
#include "tables/TableConfig.h"
#include "tables/Utf8.h"

namespace server {

namespace {

struct Naming {
  static constexpr const char* saveName = "naming";
  bool renamed = false;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Naming, renamed)
};

}  // namespace

static void GetOfflineIncome(Context& context, const protoDef::getOfflineIncome&) {
  // The form's advert is repeated after a lost connection and its claim isn't: it must not find an older offer.
  if (context.player.earnedAway) context.player.adReward.clear();
  protoDef::resGetOfflineIncome answer;
  answer.set_number(context.player.earnedAway);
  context.Send(answer);
}

static void ReceiveOfflineIncome(Context& context, const protoDef::receiveOfflineIncome& request) {
  Player& player = context.player;
  uint64_t gold = player.earnedAway;
  if (request.diamond() && gold) {
    if (!PayAction(context, QuenmarkConfig::AdsInfoType::Offline)) return;
    gold *= 3;
  }
  player.earnedAway = 0;
  player.Add(Player::Gold, gold);
  player.adReward.clear();
  if (!request.diamond()) player.adReward = {{Player::Gold, gold}};
  if (gold) CountTask(context, TaskType::OfflineRevenueCount);
  protoDef::resReceiveOfflineIncome answer;
  answer.set_number(gold);
  context.Send(answer);
}

static void ReceiveAdRewards(Context& context, const protoDef::receiveAdRewards&) {
  GiveAdReward(context);
  context.Send(protoDef::resReceiveAdRewards());
}

static void GetCoin(Context& context, const protoDef::coin&) { SendCoin(context); }

static protoDef::resItem CountOf(const Player& player, uint32_t item) {
  protoDef::resItem answer;
  answer.set_id(item);
  answer.set_number(player.Count(item));
  return answer;
}

static void GetItem(Context& context, const protoDef::item& request) {
  context.Send(CountOf(context.player, request.id()));
}

static void GetItems(Context& context, const protoDef::items& request) {
  protoDef::resItems answer;
  for (const uint32_t item : request.id()) *answer.add_items() = CountOf(context.player, item);
  context.Send(answer);
}

static void GetGdp(Context& context, const protoDef::getGDP&) {
  protoDef::resGetGDP answer;
  answer.set_gdp(context.player.Count(Player::GDP));
  context.Send(answer);
}

static void GetTotalIncome(Context& context, const protoDef::getTotalIncome&) {
  protoDef::resGetTotalIncome answer;
  answer.set_totalincome(context.player.totalIncome);
  context.Send(answer);
}

// How many of ten million made-up villages have less: those at the bottom are passed quickly, the last ones never.
static void GetGdpRank(Context& context, const protoDef::getGdpRank&) {
  const auto gdp = static_cast<double>(context.player.Count(Player::GDP));
  protoDef::resGetGdpRank answer;
  answer.set_rank(static_cast<uint32_t>(1e7 * gdp / (gdp + 1e6)));
  context.Send(answer);
}

static void GetNickName(Context& context, const protoDef::getNickName&) {
  protoDef::resGetNickName answer;
  answer.set_nickname(context.player.name);
  context.Send(answer);
}

static bool PretendsToBeStaff(const std::string& name) {
  constexpr std::array words{"管理员", "客服", "官方", "系统"};
  return std::ranges::any_of(words, [&](const char* word) { return name.find(word) != std::string::npos; });
}

static int64_t CountCharacters(const std::string& text) {
  return std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; });
}

static void SetNickName(Context& context, const protoDef::setNickName& request) {
  const std::string name = RepairUtf8(request.nickname());
  constexpr int longestName = 12;
  const bool canBeSeen = name.find_first_not_of(" 　") != std::string::npos;  // the second blank is a wide one
  if (!canBeSeen || CountCharacters(name) > longestName) return context.Refuse(protoDef::playerNicknameLimit);
  if (PretendsToBeStaff(name)) return context.Refuse(protoDef::ContainsSensitiveWords);
  Naming& naming = context.player.Get<Naming>();
  const auto& prices = context.General(QuenmarkConfig::GeneralType::ChangeNameView);
  const int32_t price = naming.renamed ? prices.Int_Arg0 : prices.Int_Arg1;
  if (!Pay(context, Player::Diamond, price)) return;
  naming.renamed = true;
  context.player.name = name;
  protoDef::resSetNickName answer;
  answer.set_nickname(name);
  context.Send(answer);
}

static const Answers accountAnswers{
    GetOfflineIncome, ReceiveOfflineIncome, ReceiveAdRewards, GetCoin,     GetItem,    GetItems,
    GetGdp,           GetTotalIncome,       GetGdpRank,       GetNickName, SetNickName};

static void PreparePurse(Context& context, Village village) {
  struct Purse {
    const char* name;
    uint64_t gold, diamonds, tickets, islandItems;
  };
  const std::map<Village, Purse> purses = {
      {Village::Early, {"小河村", 20'000, 100, 1, 0}},
      {Village::Middle, {"桃花源", 10'000'000, 3000, 10, 100}},
      {Village::Late, {"风吹麦浪稻花香里的小村庄", 8888'8888'8888'8888, 888'888, 8888, 88'888}},
  };
  const Purse& purse = purses.at(village);
  Player& player = context.player;
  player.name = purse.name;
  player.Add(Player::Gold, purse.gold);
  player.Add(Player::Diamond, purse.diamonds);
  for (const uint32_t ticket : {7001, 7002, 7003}) player.Add(ticket, purse.tickets);
  for (const uint32_t barOrFragment : {8001, 8002}) player.Add(barOrFragment, purse.islandItems);
}
static const VillageShare purseShare(Village::Early, PreparePurse, VillageShare::BeforeOthers);

}  // namespace server
