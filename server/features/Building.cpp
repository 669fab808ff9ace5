/*
 * Runs a player's city: building, adding stars, upgrading, putting supervisors on duty and
 * collecting gold. The request handlers check a Step's conditions, take its price, change the City
 * and call RenewIncome. YieldOf derives a rate from levels, stars, income factor and supervisor,
 * while a building's stored `coinRate` is the rate at which it has earned since `earnsSince`. Gold
 * earned at the stored rate therefore has to be set aside before a new rate replaces it, which
 * RenewIncome does. GrowCity follows the same steps and conditions without paying gold.
 */
#include "server/features/Building.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

#include "protocol/building.pb.h"
#include "server/features/Rewards.h"
#include "server/features/Tasks.h"
#include "server/features/UISupervisor.h"
#include "server/player/Village.h"
#include "tables/BuildingTables.h"
#include "tables/FloatTools.h"
#include "tables/TableConfig.h"
#include "tables/TokenNum.h"

namespace server {

using QuenmarkConfig::BuildingType;
using QuenmarkConfig::TableConfig;

// Each unit multiplies by 10000, so a value of 1.5 with unit 1 becomes 15000. Rounding comes
// before the conversion because the product of two doubles can land just below the whole number.
uint64_t WholeNumber(const std::string& amount) {
  const TokenNum number(amount);
  return FloatTools::ToUInt64(std::round(number.tokenValue * std::pow(10000.0, number.tokenUnit)));
}

const Building* City::Find(uint32_t type) const {
  const auto found = buildings.find(type);
  return found == buildings.end() ? nullptr : &found->second;
}

// A building counts once whatever its level; having a row in the build type table is what makes it
// a production building here.
uint32_t City::CountProduction(const TableConfig& tables) const {
  return static_cast<uint32_t>(std::ranges::count_if(
      buildings, [&](const auto& entry) { return tables.GetBuildTypeBytypeID(static_cast<int32_t>(entry.first)); }));
}

uint32_t City::TotalLevel(const TableConfig& tables, uint32_t type) const {
  const Building* building = Find(type);
  if (!building) return 0;
  if (!tables.GetBuildTypeBytypeID(static_cast<int32_t>(type))) return building->level;
  // Stars of finished stages are added to those of the present one. If stages 1 and 2 need 10 and
  // 20 stars, a building in stage 3 with 4 stars has 4 + 10 + 20 = 34.
  uint32_t total = building->updateCount;
  for (uint32_t stage = 1; stage < building->level; ++stage) {
    const auto* row = tables.GetProductBuildingById(static_cast<int32_t>(type + stage));
    if (row) total += row->NeedStars;
  }
  return total;
}

// The table level is one above TotalLevel, since a new building with no stars stands at 1. The
// result points into the tables, and is null past the last step of the type.
static const QuenmarkConfig::ProductBuildingLevelDefine* FindStep(const TableConfig& tables, uint32_t type,
                                                                  uint32_t tableLevel) {
  const auto found = std::ranges::find_if(tables.ProductBuildingLevel, [&](const auto& row) {
    return row.TypeID == static_cast<int32_t>(type) && row.CurrentLevel == static_cast<int32_t>(tableLevel);
  });
  return found == tables.ProductBuildingLevel.end() ? nullptr : &*found;
}

// What a production building with so many steps has; one that was just built stands at the table's level 1.
struct Yield {
  uint32_t coinRate = 0;
  uint32_t power = 0;
};

// Works from the city's levels and stars, not from the stored `coinRate`, so it can be asked
// before or after RenewIncome. A building that isn't built yields zeros, which makes differences
// against it come out right.
static Yield YieldOf(Context& context, uint32_t type) {
  const City& city = context.player.Get<City>();
  const Building* building = city.Find(type);
  if (!building) return {};
  const auto tableLevel = static_cast<int32_t>(city.TotalLevel(context.tables, type) + 1);
  uint64_t gold = 0;
  Yield yield;
  for (const auto& row : context.tables.ProductBuildingLevel) {
    if (row.TypeID != static_cast<int32_t>(type) || row.CurrentLevel > tableLevel) continue;
    // Gold adds up over all steps reached so far, while power is taken from the present step's row
    // alone.
    gold += WholeNumber(row.GoldAddition);
    if (row.CurrentLevel == tableLevel) yield.power = static_cast<uint32_t>(row.Power);
  }
  // The income factor is in hundredths and the supervisor's bonus is a fraction. With a factor of
  // 150 and a bonus of 0.2 the sum is 170 percent, so 1000 gold becomes 1700.
  const double percent = context.player.totalIncome + 100.0 * BonusesOf(context, building->supervisorID).production;
  const double rate = std::round(static_cast<double>(gold) * percent / 100);
  yield.coinRate = static_cast<uint32_t>(std::min<double>(rate, INT32_MAX));
  return yield;
}

// What the way to a building's next level or star asks for and gives.
struct Step {
  uint32_t committeeLevel = 0;
  uint32_t productionBuildings = 0;
  uint64_t gdpNeeded = 0;
  uint64_t cost = 0;
  uint64_t gdp = 0;
};

// Throws when the tables have no row for the step, so callers first make sure that the building
// isn't at its top.
static Step NextProductionStep(const TableConfig& tables, const City& city, uint32_t type) {
  // With TotalLevel 0 the building stands at table level 1 and goes to 2, hence the 2 that is
  // added. One that isn't built yet goes to 1.
  const uint32_t next = city.Find(type) ? city.TotalLevel(tables, type) + 2 : 1;
  const auto* reached = FindStep(tables, type, next);
  const auto* unlock = FindStep(tables, type, std::max(next, 2u));  // a new building is unlocked like its first star
  if (!reached || !unlock) throw std::out_of_range("no step " + std::to_string(next) + " of " + std::to_string(type));
  return {.committeeLevel = static_cast<uint32_t>(unlock->Unlocklimt),
          .gdpNeeded = WholeNumber(reached->GDPLimit),
          .cost = WholeNumber(reached->Cost),
          .gdp = WholeNumber(reached->GDPAddition)};
}

static Step StepTo(const QuenmarkConfig::BuildingDefine& row) {
  Step step{.gdpNeeded = WholeNumber(row.GDPLimit), .cost = WholeNumber(row.GoldConsume)};
  // The same column means two things: the committee needs so many production buildings, any other
  // building needs such a committee level. The field left at 0 then asks for nothing.
  const auto limit = static_cast<uint32_t>(row.TransformationLimit);
  (row.Type == BuildingType::Committee ? step.productionBuildings : step.committeeLevel) = limit;
  return step;
}

// Nothing when the city is far enough for the step.
static std::optional<protoDef::errCode> MissingCondition(Context& context, const Step& step) {
  const City& city = context.player.Get<City>();
  // Levels are checked before GDP, so a player who lacks both is told about the level.
  if (city.CommitteeLevel() < step.committeeLevel || city.CountProduction(context.tables) < step.productionBuildings) {
    return protoDef::mainBuildingLevelNotEnough;
  }
  if (context.player.Count(Player::GDP) < step.gdpNeeded) return protoDef::GDPNotEnough;
  return std::nullopt;
}

// Takes the price and gives the gain, or returns why not.
static std::optional<protoDef::errCode> Take(Context& context, const Step& step) {
  if (const auto whyNot = MissingCondition(context, step)) return whyNot;
  if (!context.player.Take(Player::Gold, step.cost)) return protoDef::coinNotEnough;
  context.player.Add(Player::GDP, step.gdp);
  return std::nullopt;
}

// The row of a production building's present stage; null for all others.
static const QuenmarkConfig::ProductBuildingDefine* StageOf(const Context& context, uint32_t type) {
  const Building* building = context.player.Get<City>().Find(type);
  return building ? context.tables.GetProductBuildingById(static_cast<int32_t>(type + building->level)) : nullptr;
}

// A building stops earning when it holds the gold of its storage time.
static void SetEarningsAside(Context& context, uint32_t type, Building& building) {
  const auto* stage = StageOf(context, type);
  const double storageTime = stage ? stage->GoldStorageTime : 0;
  // Taking the larger of the two keeps the subtraction below from wrapping around when a lower
  // rate has shrunk the storage. With 100 seconds at rate 5 it holds 500: if 450 are set aside and
  // 100 more were earned, only 50 are added. If 600 are already set aside, they stay and nothing
  // is added.
  const uint64_t capacity = std::max(FloatTools::ToUInt64(storageTime * building.coinRate), building.setAside);
  const uint64_t earned = FloatTools::ToUInt64((context.now - building.earnsSince) * building.coinRate);
  building.setAside += std::min(earned, capacity - building.setAside);
  building.earnsSince = context.now;
  // Or a crash before the next heartbeat would pay the same time again as time away.
  if (context.player.lastSeen != 0) context.player.lastSeen = context.now;
}

// The player's rate is summed in 64 bits and capped at the end. Calling it again without a change
// in between leaves the earnings alone, as only a building whose rate differs is settled.
void RenewIncome(Context& context) {
  uint64_t total = 0;
  for (auto& [type, building] : context.player.Get<City>().buildings) {
    const uint32_t rate = YieldOf(context, type).coinRate;
    // SetEarningsAside reads the old `coinRate`, so it must run before the assignment below. A
    // rate of 0 has earned nothing to set aside.
    if (building.coinRate && building.coinRate != rate) SetEarningsAside(context, type, building);
    building.coinRate = rate;
    total += rate;
  }
  context.player.coinRate = static_cast<uint32_t>(std::min<uint64_t>(total, UINT32_MAX));
}

// The rates are renewed first, so the list can't show rates from before the last change.
static protoDef::resGetBuildings ListBuildings(Context& context) {
  RenewIncome(context);
  protoDef::resGetBuildings answer;
  for (const auto& [type, building] : context.player.Get<City>().buildings) {
    protoDef::building& told = *answer.add_building();
    told.set_buildingid(type);
    told.set_level(building.level);
    told.set_updatecount(building.updateCount);
    told.set_coinrate(building.coinRate);
    told.set_supervisorid(building.supervisorID);
    told.set_traininglevel(building.trainingLevel);
  }
  return answer;
}

void SendBuildings(Context& context) { context.Send(ListBuildings(context)); }

void RaiseIncome(Context& context, uint32_t hundredths) {
  context.player.totalIncome += hundredths;
  protoDef::resGetTotalIncome income;
  income.set_totalincome(context.player.totalIncome);
  context.Send(income);
  SendBuildings(context);
}

// What was earned while the player was away is paid apart.
static void TellBuildings(Context& context, protoDef::resLogin& answer) {
  for (auto& [type, building] : context.player.Get<City>().buildings) {
    // Moves the start of earning forward by the absence, which keeps the time before it. A
    // building that earned since 1000, with the player gone from 1500 to 5000, now earns since
    // 4500 and keeps its 500 seconds. The limit covers a start later than the last sign of the
    // player. This must come before ListBuildings, which may settle earnings.
    building.earnsSince = std::min(building.earnsSince + context.player.away, context.now);
  }
  *answer.mutable_buildings() = ListBuildings(context).building();
}
static const AtLogin buildingAtLogin(TellBuildings);

static void GetBuildings(Context& context, const protoDef::getBuildings&) { SendBuildings(context); }

// Buys up to the requested number of stars one by one, each at its own price, and keeps those
// already paid for when a later one fails. Only a request that buys none is refused.
static void UpdateBuilding(Context& context, const protoDef::updateBuilding& request) {
  const uint32_t type = request.buildingid();
  const auto* stage = StageOf(context, type);
  if (!stage) return context.Refuse(protoDef::paramError, "no such production building");

  City& city = context.player.Get<City>();
  Building& building = city.buildings.at(type);
  const uint32_t power = YieldOf(context, type).power;
  protoDef::resUpdateBuilding answer;
  std::optional<protoDef::errCode> whyNot;
  // The last star of a stage is the upgrade itself. With 10 stars needed, a building with 7 that
  // is asked for 5 gets 2, stops at 9 and is reported as ready to upgrade.
  const auto lastStar = static_cast<uint32_t>(stage->NeedStars - 1);
  for (uint32_t count = 0; count < request.updatecount() && building.updateCount < lastStar; ++count) {
    const Step step = NextProductionStep(context.tables, city, type);
    whyNot = Take(context, step);
    if (whyNot) break;
    ++building.updateCount;
    answer.set_updatecount(count + 1);
    answer.set_cost(answer.cost() + step.cost);
    answer.set_gdp(answer.gdp() + step.gdp);
  }
  // Without a reason from Take the loop never ran: the stage is full, or the request asked for no
  // stars.
  if (!answer.updatecount()) return context.Refuse(whyNot.value_or(protoDef::toUpgrade));
  CountTask(context, TaskType::BuildUpgradeCount, answer.updatecount());
  ReportToRune(context, RuneType::Building);

  const Yield yield = YieldOf(context, type);
  answer.set_buildingid(type);
  answer.set_level(building.level);
  answer.set_coinrate(yield.coinRate);
  answer.set_totalupdatecount(building.updateCount);
  answer.set_toupgrade(building.updateCount == lastStar);
  // Tells the gain in power over all stars bought, not the new total.
  answer.set_power(yield.power - power);
  RenewIncome(context);
  context.Send(answer);
}

static void SendBalances(Context& context) {
  SendCoin(context);
  protoDef::resGetGDP gdp;
  gdp.set_gdp(context.player.Count(Player::GDP));
  context.Send(gdp);
  SendBuildings(context);
}

// Builds a new building or takes a present one to its next level. For a production building this
// is also the star that completes the stage: with 10 stars needed, 9 stars become the next stage
// with 0, and TotalLevel goes from 9 to 10.
static void UpgradeBuilding(Context& context, const protoDef::upgradeBuilding& request) {
  const uint32_t type = request.buildingid();
  City& city = context.player.Get<City>();
  // Works on a copy, so that a refused request doesn't leave a building of level 0 in the city.
  const Building present = city.Find(type) ? *city.Find(type) : Building{.earnsSince = context.now};
  const auto* next = context.tables.GetBuildingById(static_cast<int32_t>(type + present.level + 1));
  // Row ids are type plus level, so past the top level the sum may hit a row of another type; the
  // `typeID` tells them apart.
  if (!next || next->typeID != static_cast<int32_t>(type)) return context.Refuse(protoDef::buildingMaxLevel);
  const bool isProduct = next->Type == BuildingType::Product;
  if (isProduct && present.level) {
    const auto* stage = StageOf(context, type);
    if (!stage || static_cast<int32_t>(present.updateCount) < stage->NeedStars - 1) {
      return context.Refuse(protoDef::updateNotEnough);
    }
  }
  const Step step = isProduct ? NextProductionStep(context.tables, city, type) : StepTo(*next);
  if (const auto whyNot = Take(context, step)) return context.Refuse(*whyNot);

  // Must be read before the building changes. For a new building it is all zeros.
  const Yield before = YieldOf(context, type);
  Building& building = city.buildings[type] = present;
  ++building.level;
  building.updateCount = 0;
  building.trainingLevel = 0;
  // Comes before the reward, so that an Income item in the list is paid at the rate of the new
  // level.
  RenewIncome(context);
  // The first construction gives no reward, and neither does any level of a Merchants building.
  if (present.level && next->Type != BuildingType::Merchants) {
    Give(context, next->RewardList);
    OfferAdReward(context, next->RewardList);
  }
  CountTask(context, TaskType::BuildUpgradeCount);
  if (present.level && !isProduct) ReportToRune(context, RuneType::Building);
  const Yield after = YieldOf(context, type);
  protoDef::resUpgradeBuilding answer;
  answer.set_buildingid(type);
  answer.set_level(building.level);
  answer.set_coinrate(after.coinRate);
  answer.set_lastrate(before.coinRate);
  answer.set_power(after.power - before.power);
  answer.set_gdp(step.gdp);
  answer.set_cost(step.cost);
  context.Send(answer);
  SendBalances(context);
}

// A supervisor serves in one building at a time, so the former place is cleared before the new one
// is set. An id of 0 takes the supervisor off the building, and the loop then changes nothing.
static void BuildingOnDuty(Context& context, const protoDef::buildingOnDuty& request) {
  if (!StageOf(context, request.buildingid()))
    return context.Refuse(protoDef::paramError, "no such production building");
  if (request.supervisorid() && !OwnsSupervisor(context, request.supervisorid()))
    return context.Refuse(protoDef::supervisorNotExist);
  City& city = context.player.Get<City>();
  for (auto& [type, building] : city.buildings) {
    if (building.supervisorID == request.supervisorid()) building.supervisorID = 0;
  }
  city.buildings.at(request.buildingid()).supervisorID = request.supervisorid();
  // Both the building that lost the supervisor and the one that gained it may have a new rate.
  RenewIncome(context);
  protoDef::resBuildingOnDuty answer;
  answer.set_buildingid(request.buildingid());
  answer.set_coinrate(YieldOf(context, request.buildingid()).coinRate);
  answer.set_supervisorid(request.supervisorid());
  context.Send(answer);
}

static void CollectCoins(Context& context, const protoDef::collectCoins& request) {
  const uint32_t type = request.buildingid();
  if (!StageOf(context, type)) return context.Refuse(protoDef::paramError, "no such production building");
  Building& building = context.player.Get<City>().buildings.at(type);
  SetEarningsAside(context, type, building);
  // What was earned up to now has just been added to `setAside`, so this pays older and recent
  // gold together and leaves the storage empty.
  const uint64_t coins = std::exchange(building.setAside, 0);
  context.player.Add(Player::Gold, coins);
  protoDef::resCollectCoins answer;
  answer.set_buildingid(type);
  answer.set_collectcoins(coins);
  answer.set_allcoins(context.player.Count(Player::Gold));
  context.Send(answer);
}

static const Answers buildingAnswers{GetBuildings, UpdateBuilding, UpgradeBuilding, BuildingOnDuty, CollectCoins};

// A building's next star, stage or level; nothing at its top.
static std::optional<Step> NextStep(Context& context, uint32_t type) {
  const City& city = context.player.Get<City>();
  const Building* building = city.Find(type);
  // The row of the next level shows whether there is one and of which kind it is. A production
  // building then gets its next star, even if its stage isn't full yet.
  const auto* next = context.tables.GetBuildingById(static_cast<int32_t>(type + (building ? building->level : 0) + 1));
  if (!next) return std::nullopt;
  return next->Type == BuildingType::Product ? NextProductionStep(context.tables, city, type) : StepTo(*next);
}

int64_t StepsLeft(const Context& context) {
  const City& city = context.player.Get<City>();
  const auto reached = [&](int32_t type) {
    const auto id = static_cast<uint32_t>(type);
    // The -1 makes a building that isn't built count its first level too. For production, rows
    // above table level 0 are left before it is built and rows above 1 right after. For others,
    // level 3 leaves the rows from 4 on.
    return city.Find(id) ? static_cast<int32_t>(city.TotalLevel(context.tables, id)) : -1;
  };
  return std::ranges::count_if(context.tables.ProductBuildingLevel,
                               [&](const auto& step) { return step.CurrentLevel > reached(step.TypeID) + 1; }) +
         std::ranges::count_if(context.tables.Building, [&](const auto& row) {
           return row.Type != BuildingType::Product && row.buildLevel > reached(row.typeID);
         });
}

// Does what a paid star or upgrade does to the building and GDP, but takes no gold and checks
// nothing; GrowCity has checked the conditions.
static void Advance(Context& context, uint32_t type, const Step& step) {
  const auto* stage = StageOf(context, type);
  Building& building = context.player.Get<City>().buildings[type];
  // A building without a stage, be it new or not a production building, goes up a level at once.
  // Otherwise the star that reaches NeedStars opens the next stage, and the other fields start
  // afresh.
  if (!stage || static_cast<int32_t>(++building.updateCount) >= stage->NeedStars) {
    building = {.level = building.level + 1, .earnsSince = context.now};
  }
  context.player.Add(Player::GDP, step.gdp);
}

// For a village other than Early and Middle there is no such point, so GrowCity goes on until no
// step is open.
static bool HasGrownInto(Context& context, Village village) {
  const uint32_t committee = context.player.Get<City>().CommitteeLevel();
  if (village == Village::Early) return committee >= 2;
  return village == Village::Middle && committee >= 5 && context.player.Count(Player::GDP) >= 500'000;
}

// Builds by the rules, but for free: whatever opens something new comes first, then the cheapest star.
static void GrowCity(Context& context, Village village) {
  std::map<uint32_t, std::optional<Step>> steps;
  for (const auto& row : context.tables.Building) {
    if (row.buildLevel == 1) steps[row.typeID] = NextStep(context, row.typeID);
  }
  // Lowest goes first. Finished or blocked buildings get the highest value, new buildings and
  // those without stages get 0, and a star ranks by its price. Among equals the lowest type wins,
  // as the map is sorted.
  const auto rank = [&](const auto& entry) -> uint64_t {
    const auto& [type, step] = entry;
    if (!step || MissingCondition(context, *step)) return UINT64_MAX;
    if (!StageOf(context, type)) return 0;
    constexpr uint32_t middleStage = 6;  // leaves stars that the committee allows to the player
    const bool isGrown = village == Village::Middle && context.player.Get<City>().Find(type)->level >= middleStage;
    return isGrown ? UINT64_MAX : step->cost;
  };
  while (!steps.empty() && !HasGrownInto(context, village)) {
    auto& best = *std::ranges::min_element(steps, {}, rank);
    if (rank(best) == UINT64_MAX) break;
    Advance(context, best.first, *best.second);
    // Only this building's step has changed. The conditions of the others are checked again by
    // `rank` in each round, so a committee level gained here opens their steps.
    best.second = NextStep(context, best.first);
  }
  RenewIncome(context);
}
static const VillageShare cityShare(Village::Early, GrowCity, VillageShare::BeforeOthers);

}  // namespace server
