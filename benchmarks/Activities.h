#pragma once

#include <algorithm>
#include <ranges>
#include <set>

#include "benchmarks/Mayor.h"
#include "protocol/achievement.pb.h"
#include "protocol/arena.pb.h"
#include "protocol/beautyContest.pb.h"
#include "protocol/building.pb.h"
#include "protocol/dailyTask.pb.h"
#include "protocol/eCommerce.pb.h"
#include "protocol/egg.pb.h"
#include "protocol/explore.pb.h"
#include "protocol/flashAd.pb.h"
#include "protocol/friend.pb.h"
#include "protocol/guide.pb.h"
#include "protocol/hideTask.pb.h"
#include "protocol/island.pb.h"
#include "protocol/luckyDraw.pb.h"
#include "protocol/mainTask.pb.h"
#include "protocol/policy.pb.h"
#include "protocol/pve.pb.h"
#include "protocol/pvp.pb.h"
#include "protocol/rune.pb.h"
#include "protocol/secretShop.pb.h"
#include "protocol/signIn.pb.h"
#include "protocol/store.pb.h"
#include "protocol/supervisor.pb.h"
#include "protocol/timeGift.pb.h"
#include "protocol/training.pb.h"
#include "server/features/HideTask.h"
#include "server/features/Tasks.h"
#include "server/features/UIExplore.h"
#include "server/features/UIPVE.h"
#include "server/features/UISceneUnlockTalk.h"
#include "server/features/UISupervisor.h"
#include "server/player/Random.h"
#include "tables/BattleTables.h"
#include "tables/BuildingTables.h"
#include "tables/ContestTables.h"
#include "tables/ExploreTables.h"
#include "tables/GeneralTables.h"
#include "tables/IslandTables.h"
#include "tables/ItemTables.h"
#include "tables/MarketRules.h"
#include "tables/StoreTables.h"
#include "tables/StoryTables.h"
#include "tables/SupervisorTables.h"
#include "tables/TaskTables.h"

// What the simulated player does with each feature. It follows the guide, takes all that is free, watches each advert,
// and spends diamonds on the timed packs, on extra tries and on what lasts. Only a hasty one buys production.
namespace activities {

using namespace protoDef;
using QuenmarkConfig::BuildingType;

constexpr double advertSeconds = 8;
constexpr double fightSeconds = 25;

inline void WatchAdvert(Mayor& mayor) {
  if (!mayor.player.adReward.empty()) mayor.Do(receiveAdRewards(), advertSeconds);
}

inline std::vector<uint32_t> ProductionBuildings(Mayor& mayor) {
  std::vector<uint32_t> types;
  for (const auto& row : mayor.tables.BuildType) {
    if (mayor.City().Find(row.typeID)) types.push_back(row.typeID);
  }
  return types;
}

// The best producer first.
inline std::vector<int32_t> Supervisors(Mayor& mayor) {
  std::vector<int32_t> ids;
  for (const auto& row : mayor.tables.Supervisor) {
    if (OwnsSupervisor(mayor.Now(), row.Id)) ids.push_back(row.Id);
  }
  std::ranges::stable_sort(ids, std::greater(), [&](int32_t id) { return BonusesOf(mayor.Now(), id).production; });
  return ids;
}

inline int32_t BestSupervisor(Mayor& mayor) {
  const auto ids = Supervisors(mayor);
  return ids.empty() ? 0 : ids.front();
}

struct Upgrade {
  uint32_t type = 0;
  uint64_t cost = 0;
  bool isStar = false;
  bool opensSomething = false;  // a new building, or a level of one that doesn't produce

  // The player saves for what opens something.
  uint64_t FeltCost() const { return opensSomething ? cost / 4 : cost; }
};

// The next one of each building that isn't at its top, the most tempting first.
inline std::vector<Upgrade> NextUpgrades(Mayor& mayor) {
  std::vector<Upgrade> upgrades;
  for (const auto& row : mayor.tables.Building) {
    const auto type = static_cast<uint32_t>(row.typeID);
    const server::Building* building = mayor.City().Find(type);
    if (std::cmp_not_equal(row.buildLevel, building ? building->level + 1 : 1)) continue;
    if (row.Type != BuildingType::Product) {
      upgrades.push_back({.type = type, .cost = server::WholeNumber(row.GoldConsume), .opensSomething = true});
      continue;
    }
    const int32_t level = building ? static_cast<int32_t>(mayor.LevelOf(type)) + 2 : 1;
    const auto step = std::ranges::find_if(mayor.tables.ProductBuildingLevel, [&](const auto& one) {
      return one.TypeID == row.typeID && one.CurrentLevel == level;
    });
    const bool isStar = building && std::cmp_less(building->updateCount + 1,
                                                  mayor.tables.GetProductBuildingById(row.Id - 1)->NeedStars);
    upgrades.push_back({type, server::WholeNumber(step->Cost), isStar, !building});
  }
  std::ranges::stable_sort(upgrades, {}, &Upgrade::FeltCost);
  return upgrades;
}

inline bool Buy(Mayor& mayor, const Upgrade& upgrade) {
  const double time = mayor.time;
  const bool isBought = upgrade.isStar ? mayor.Do(Make<updateBuilding>(upgrade.type, 1), 1.5)
                                       : mayor.Do(Make<upgradeBuilding>(upgrade.type), 6);
  if (!isBought) return false;
  ++mayor.visits.back().upgrades;
  mayor.purchases.push_back(time);
  const uint32_t level = mayor.City().Find(upgrade.type)->level;
  if (upgrade.type == server::City::committee) {
    mayor.milestones.push_back({"committee " + std::to_string(level), time});
  } else if (upgrade.opensSomething && level == 1) {
    mayor.milestones.push_back({"building " + std::to_string(upgrade.type), time});
  }
  if (!upgrade.isStar) WatchAdvert(mayor);
  if (NextUpgrades(mayor).empty()) mayor.milestones.push_back({"city complete", time});
  return true;
}

// Null while the GDP is below its mark, and after the last.
inline const QuenmarkConfig::SceneUnlockTalkDefine* DueTalk(Mayor& mayor) {
  const server::Guide& guide = mayor.player.Get<server::Guide>();
  const auto* talk = mayor.tables.GetSceneUnlockTalkByTypeID(static_cast<int32_t>(std::max(guide.talk, 1u)));
  return !guide.talksFinished && mayor.Gdp() >= server::WholeNumber(talk->limitGDP) ? talk : nullptr;
}

inline void HearTalk(Mayor& mayor, const QuenmarkConfig::SceneUnlockTalkDefine& talk) {
  constexpr double secondsPerLine = 4;
  constexpr double secondsPerStep = 4;
  mayor.talks.push_back({talk.Name, mayor.time});
  const bool isLast = talk.nextTypeID < 0;
  const int32_t next = isLast ? talk.TypeID : talk.nextTypeID;
  mayor.Wait(secondsPerLine * static_cast<double>(talk.topic_front.size()));
  for (int32_t step = talk.tutorialID.front(); step > 0; step = mayor.tables.GetTutorialConfigByID(step)->nextID) {
    mayor.Do(Make<setGuide>(next, isLast, step), secondsPerStep);
  }
  if (talk.RewardList.empty()) return;
  // The talk's gold is for the building that its chain points at.
  mayor.activity = "upgrades";
  for (const Upgrade& upgrade : NextUpgrades(mayor)) {
    const bool isPaid = std::ranges::any_of(talk.RewardList, [&](const auto& reward) {
      return reward.ItemID == server::Player::Gold && std::cmp_greater_equal(reward.ItemNumber, upgrade.cost);
    });
    if (isPaid && !mayor.tables.GetBuildTypeBytypeID(static_cast<int32_t>(upgrade.type))) Buy(mayor, upgrade);
  }
}

inline void Collect(Mayor& mayor) {
  for (const uint32_t type : ProductionBuildings(mayor)) mayor.Do(Make<collectCoins>(type), 0.7);
}

// Asks the rules on a copy of the player that has the gold.
inline bool IsAllowed(Mayor& mayor, const Upgrade& upgrade) {
  server::Player rich = mayor.player;
  rich.Add(server::Player::Gold, upgrade.cost);
  server::Context context(rich, mayor.tables, mayor.Now().now);
  if (upgrade.isStar) {
    context.Answer(Make<updateBuilding>(upgrade.type, 1));
  } else {
    context.Answer(Make<upgradeBuilding>(upgrade.type));
  }
  return rich.Count(server::Player::Gold) == mayor.Gold();
}

// Saves for the most tempting upgrade, but after a minute with nothing to do takes any that can be paid.
inline bool BuyNext(Mayor& mayor) {
  const bool isBored = mayor.time - mayor.actions.back() > Mayor::minute;
  for (const Upgrade& upgrade : NextUpgrades(mayor)) {
    if (!IsAllowed(mayor, upgrade)) continue;
    if (Buy(mayor, upgrade)) return true;
    if (!isBored) break;
  }
  return false;
}

inline void Build(Mayor& mayor) {
  while (mayor.HasTime() && !DueTalk(mayor) && BuyNext(mayor)) {
  }
}

inline void TakeOfflineGold(Mayor& mayor) {
  if (!mayor.player.earnedAway || (mayor.isHasty && mayor.Do(Make<receiveOfflineIncome>(true)))) return;
  if (mayor.Do(receiveOfflineIncome())) WatchAdvert(mayor);
}

inline void ClaimMainTasks(Mayor& mayor) {
  while (mayor.Do(Make<completeMainTask>(mayor.Ask<resGetMainTask>(getMainTask())->taskid() + 1), 6)) {
    mayor.goals.push_back(mayor.time);
  }
}

inline void ClaimDailyTasks(Mayor& mayor) {
  const auto list = *mayor.Ask<resDailyTask>(getDailyTask());
  for (const auto& task : list.tasks()) mayor.Repeat(Make<completeDailyTask>(task.tasktype()));
  if (mayor.Do(completeAllDailyTask())) ++mayor.days.back().chests;
}

inline void ClaimRunes(Mayor& mayor) {
  for (const auto& row : mayor.tables.Rune) mayor.Repeat(Make<runeComplete>(row.Order));
}

inline void SeekHiddenFigure(Mayor& mayor) {
  const server::HideTask& chain = mayor.player.Get<server::HideTask>();
  mayor.Repeat(progressHideTask(), 8);
  const uint32_t stage = chain.stage;
  if (mayor.Do(Make<completeHideTask>(stage))) {
    mayor.milestones.push_back({"hidden stage " + std::to_string(stage), mayor.time});
  }
  mayor.Repeat(hideTaskReward());
}

inline void SignIn(Mayor& mayor) { mayor.Repeat(signIn(), 6); }

inline void SpinWheel(Mayor& mayor) {
  mayor.Repeat(luckyDrawAD(), advertSeconds);
  mayor.Repeat(luckyDraw(), 8);
}

inline void BuyTimedPack(Mayor& mayor) {
  if (mayor.Ask<resGetTimeGift>(getTimeGift())) mayor.Repeat(receiveTimeGift(), 6);
}

// He first comes when the game has run for one of his rests.
inline void MeetDragon(Mayor& mayor) {
  const double rest = mayor.Now().General(QuenmarkConfig::GeneralType::AdsRewards).Int_Arg0;
  if (mayor.time < mayor.visits.back().begins + rest) return;
  const auto offer = mayor.Ask<resGetFlashAD>(getFlashAD());
  if (offer) mayor.Repeat(Make<flashADReward>(offer->index()), advertSeconds);
}

// No money is taken, so all rows but those for diamonds are free.
inline void VisitStore(Mayor& mayor) {
  for (const auto& row : mayor.tables.Store) {
    if (row.CostType != QuenmarkConfig::CostType::Diamond) mayor.Repeat(Make<storeBuy>(row.ID, 1), 5);
  }
}

inline void UseVipCard(Mayor& mayor) {
  mayor.Repeat(vipBuy(), 5);
  mayor.Repeat(vipDailyReward());
}

inline void BuyPolicies(Mayor& mayor) {
  constexpr uint64_t reserve = 100;  // diamonds
  const auto wanted = mayor.isHasty ? QuenmarkConfig::ItemType::Income : QuenmarkConfig::ItemType::Ratio;
  for (const auto& row : mayor.tables.Policy | std::views::reverse) {
    const auto* item = mayor.tables.GetItemById(row.RewardList.at(0).ItemID);
    if (item->ItemTypeID != wanted || mayor.Diamonds() < row.Cost + reserve) continue;
    mayor.Do(Make<policyBuy>(row.Id));
  }
}

// A bundle a visit, for the best supervisor that can still use it.
inline void VisitSecretShop(Mayor& mayor) {
  if (mayor.isHasty) return;
  for (const int32_t id : Supervisors(mayor)) {
    for (const auto& row : mayor.tables.SecretShopItem) {
      if (mayor.tables.GetItemById(row.RewardItem.ItemID)->MapID != id) continue;
      secretShopBuy request;
      request.set_secretshopitemid(row.ID);
      request.set_number(row.RewardItem.ItemNumber);
      if (mayor.Do(request)) return;
    }
  }
}

inline void ManageSupervisors(Mayor& mayor) {
  mayor.Repeat(GiftSupervisor());
  for (const auto& row : mayor.tables.Supervisor) mayor.Repeat(Make<upgradeSupervisor>(row.Id));
  auto types = ProductionBuildings(mayor);
  for (const int32_t id : Supervisors(mayor)) {
    if (types.empty()) return;
    if (std::cmp_not_equal(mayor.City().Find(types.back())->supervisorID, id)) {
      buildingOnDuty request;
      request.set_buildingid(types.back());
      request.set_supervisorid(id);
      mayor.Do(request);
    }
    types.pop_back();
  }
}

inline void BuySkins(Mayor& mayor) {
  for (const int32_t id : Supervisors(mayor)) {
    for (const auto& row : mayor.tables.SupervisorSkin) {
      if (row.Id != id || row.CostType.ItemID == server::Player::Diamond) continue;
      if (mayor.Do(Make<unlockSupervisorSkin>(id, row.SkinID))) mayor.Do(Make<setSupervisorSkin>(id, row.SkinID));
    }
  }
}

// Fills the warehouse with the offer that gains most, and sells it at medium risk.
inline void SellLive(Mayor& mayor) {
  const auto shows = mayor.Ask<resGetECommerceCount>(getECommerceCount());
  if (!shows || (shows->count() == 0 && !mayor.Do(eCommerceAddCount()))) return;
  const auto market = *mayor.Ask<resGetECommerceGoods>(getECommerceGoods());
  const auto ecom = std::ranges::find(mayor.tables.Building, BuildingType::ECom, &QuenmarkConfig::BuildingDefine::Type);
  const int32_t capacity = mayor.tables.GetEComBuildingById(ecom->typeID + mayor.LevelOf(ecom->typeID))->Capacity;
  eCommerceBuy best;
  double bestGain = 0;
  for (const auto& offer : market.goods()) {
    const auto* row = mayor.tables.GetSpecialtyByItemID(static_cast<int32_t>(offer.itemid()));
    const auto discount = static_cast<QuenmarkConfig::DiscountType>(offer.discounttype());
    const double price = row->Price * OfferFactor(mayor.tables, discount);
    const int32_t number = static_cast<int32_t>(std::min<double>(capacity, static_cast<double>(mayor.Gold()) / price));
    if (number * (row->Sellprice - price) <= bestGain) continue;
    bestGain = number * (row->Sellprice - price);
    best = Make<eCommerceBuy>(offer.itemid(), number, offer.discounttype());
  }
  if (!mayor.Do(best, 10)) return;
  eCommerceBringGoodsStart show;
  show.set_supervisorid(BestSupervisor(mayor));
  show.set_riskid(2);
  mayor.Do(show, 35);
  for (const auto& gift : mayor.tables.LiveProps) mayor.Do(Make<eCommerceBringGoodsGiveGift>(gift.ItemID), 0);
  mayor.Do(eCommerceBringGoodsSettle());
  mayor.Repeat(eCommerceBringGoodsRecoverDamages());
}

// The match runs on the client. This player wins every second one, and is second in the others.
inline void EnterContest(Mayor& mayor) {
  int32_t stage = 0;
  for (const auto& row : mayor.tables.BeautyStage) {
    if (std::cmp_greater_equal(mayor.Gdp(), row.GDPLimit)) stage = row.stage;
  }
  mayor.Repeat(beautyAd());
  if (!mayor.Do(Make<startBeautyContest>(stage), 60)) return;
  for (const auto& gift : mayor.tables.Present) mayor.Do(Make<beautySendGift>(gift.id), 0);
  settleBeautyContest result;
  result.set_stage(stage);
  result.set_rank(server::Random::Chance(0.5) ? 1 : 2);
  mayor.Do(result);
  mayor.Repeat(beautyHideReward());
}

inline void Explore(Mayor& mayor) {
  const server::Exploration& exploration = mayor.player.Get<server::Exploration>();
  mayor.Repeat(hireExploreMember());
  // Only as many as the teams can take.
  for (uint32_t id = 1; id <= 3 * mayor.tables.Explore.size(); ++id) mayor.Repeat(Make<upgradeExploreMember>(id));
  for (const auto& row : mayor.tables.Explore) {
    mayor.Repeat(Make<settleExplore>(row.Team));
    auto request = Make<startExplore>(row.Team);
    for (const auto& [id, member] : exploration.members) {
      if (request.teammembers_size() < 3 && !exploration.IsWorking(id)) request.add_teammembers(id);
    }
    mayor.Repeat(request, 5);
  }
}

inline void Train(Mayor& mayor) {
  auto types = ProductionBuildings(mayor);
  std::ranges::stable_sort(types, {}, [&](uint32_t type) { return mayor.City().Find(type)->trainingLevel; });
  const int32_t grounds = mayor.tables.GetGeneralByGeneral_Type(QuenmarkConfig::GeneralType::Training)->Int_Arg0;
  for (int32_t ground = 1; ground <= grounds; ++ground) {
    mayor.Repeat(Make<settleTraining>(ground), 1);
    startTraining request;
    request.set_trainingid(ground);
    for (const uint32_t type : types) {
      request.set_buildingid(type);
      if (mayor.Do(request, 2)) break;
    }
  }
}

inline bool IsTaskOpen(Mayor& mayor, server::TaskType type) {
  const auto list = *mayor.Ask<resDailyTask>(getDailyTask());
  return std::ranges::any_of(list.tasks(), [&](const dailyTask& task) {
    return task.tasktype() == static_cast<uint32_t>(type) && task.completetimes() < task.requiretimes();
  });
}

// One fight, when the pets are strong enough for it or a task asks for it, and the chapter's chests after its last.
inline void FightOnMap(Mayor& mayor) {
  server::Context context = mayor.Now();
  const auto* stage = mayor.tables.GetPVEByOrder(LastClearedOrder(context) + 1);
  if (!stage) return;
  const bool isStrong = TeamPower(context, BestSupervisor(mayor)) >= stage->Power;
  if (!isStrong && !IsTaskOpen(mayor, server::TaskType::PVECount)) return;
  pveChallenge request;
  request.set_order(stage->Order);
  request.set_supervisorid(BestSupervisor(mayor));
  if (!mayor.Do(request, fightSeconds)) return;
  const auto* next = mayor.tables.GetPVEByOrder(stage->Order + 1);
  if (!isStrong || (next && next->TypeID == stage->TypeID)) return;
  for (int32_t cell = 21; cell <= 25; ++cell) mayor.Repeat(Make<pveReward>(stage->TypeID + cell));
}

inline void ReadBook(Mayor& mayor) {
  const auto book = *mayor.Ask<resGetAchievementBook>(getAchievementBook());
  for (const auto& page : book.achievementbookinfo()) {
    for (const auto& entry : page.detail()) {
      achievementBookReward request;
      request.set_buildingid(entry.buildingid());
      request.set_buildinglevel(page.buildinglevel());
      if (!entry.reward()) mayor.Repeat(request, 1);
    }
  }
}

inline void BuildTowers(Mayor& mayor) {
  mayor.Repeat(Make<friendBuild>(mayor.player.id));
  const auto applications = *mayor.Ask<resGetFriendApplies>(getFriendApplies());
  for (const auto& one : applications.applies()) mayor.Repeat(Make<confirmFriendApply>(one.friendid()));
  const auto friends = *mayor.Ask<resGetFriendInfo>(getFriendInfo());
  for (const auto& one : friends.friends()) mayor.Repeat(Make<friendBuild>(one.friendid()), 5);
}

inline void TendEgg(Mayor& mayor) {
  mayor.Repeat(eggIncubation());
  mayor.Repeat(eggReward());
}

// One fight, against the strongest rival that can be beaten.
inline void ClimbLadder(Mayor& mayor) {
  if (!mayor.Ask<resPvpInit>(pvpInit())) return;
  const auto offer = mayor.Ask<resPvpGetTarget>(pvpGetTarget());
  if (!offer || offer->targets().empty()) return;
  server::Context context = mayor.Now();
  const int64_t power = TeamPower(context, 0);
  const auto rival = std::ranges::max_element(offer->targets(), {}, [&](const pvpTarget& target) {
    return target.power() <= power ? int64_t{target.power()} : -int64_t{target.power()};
  });
  if (!mayor.Do(Make<pvpPK>(rival->id()), fightSeconds)) return;
  for (const auto& stage : mayor.tables.CharmCityStageData) {
    for (const int32_t id : stage.IntegralID) mayor.Repeat(Make<pvpIntegralReward>(id));
  }
}

inline void TakeRevenge(Mayor& mayor) {
  const auto log = mayor.Ask<resPvpGetLog>(pvpGetLog());
  if (!log) return;
  for (const auto& entry : log->logs()) {
    if (mayor.Do(Make<pvpRevenge>(entry.id()), fightSeconds)) return;
  }
}

// A run on the highest stage where the first three rivals are sure to lose.
inline void FightInArena(Mayor& mayor) {
  constexpr int fights = 3;
  constexpr double strongestRival = 1.4;  // times the stage's base
  const auto& bases = mayor.tables.GetGeneralByGeneral_Type(QuenmarkConfig::GeneralType::Arena)->intList_Arg0;
  server::Context context = mayor.Now();
  const int32_t power = TeamPower(context, BestSupervisor(mayor));
  for (size_t stage = bases.size(); stage >= 1; --stage) {
    if (bases[stage - 1] * strongestRival > power || !mayor.Do(Make<arenaStart>(stage))) continue;
    for (int fight = 0; fight < fights; ++fight) mayor.Do(Make<arenaChallenge>(BestSupervisor(mayor)), 8);
    mayor.Do(arenaSettle());
    return;
  }
}

inline void DevelopIsland(Mayor& mayor) {
  mayor.Repeat(receiveIslandGold());
  mayor.Repeat(receiveSkinFragments());
  std::set<int32_t> types;
  for (const auto& row : mayor.tables.IslandBuildingLevel) types.insert(row.TypeID);
  for (const int32_t type : types) {
    mayor.Repeat(Make<islandBuildingUpgrade>(type), 2);
    mayor.Repeat(Make<islandBuildingReward>(type));
  }
}

struct Activity {
  const char* name;
  void (*play)(Mayor&);
  size_t talksBefore;  // the player waits for being shown the feature
  double everyMinutes;
  bool comesLater = false;  // than it opens: it must be saved up or waited for
};

// In the order in which a visit goes through them.
inline constexpr Activity all[] = {
    {Mayor::productionAway, TakeOfflineGold, 0, 60},
    {Mayor::production, Collect, 0, 0.5},
    {"live", SellLive, 5, 4},
    {"arena", FightInArena, 14, 10},
    {"hidden", SeekHiddenFigure, 4, 0.5},
    {"upgrades", Build, 0, 0.5},
    {"goals", ClaimMainTasks, 2, 1},
    {"supervisors", ManageSupervisors, 2, 5},
    {"signin", SignIn, 3, 60},
    {"store", VisitStore, 3, 60},
    {"vip", UseVipCard, 3, 60},
    {"wheel", SpinWheel, 3, 5},
    {"packs", BuyTimedPack, 5, 120},
    {"dragon", MeetDragon, 5, 1},
    {"explore", Explore, 6, 10},
    {"contest", EnterContest, 7, 4},
    {"training", Train, 9, 10},
    {"map", FightOnMap, 9, 2},
    {"book", ReadBook, 9, 10},
    {"tower", BuildTowers, 10, 60},
    {"egg", TendEgg, 12, 60},
    {"ladder", ClimbLadder, 13, 4},
    {"revenge", TakeRevenge, 13, 60, true},
    {"island", DevelopIsland, 11, 5},
    {"skins", BuySkins, 11, 60, true},
    {"tasks", ClaimDailyTasks, 3, 3},
    {"runes", ClaimRunes, 4, 3},
    {"secret", VisitSecretShop, 9, 60},
    {"policies", BuyPolicies, 3, 10, true},
};

}  // namespace activities
