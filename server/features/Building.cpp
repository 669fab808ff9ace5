#include "server/features/Building.h"

#include <algorithm>
#include <cmath>

#include "protocol/building.pb.h"
#include "server/features/Tasks.h"
#include "tables/BuildingTables.h"
#include "tables/FloatTools.h"
#include "tables/TableConfig.h"
#include "tables/TokenNum.h"

namespace server {

using QuenmarkConfig::BuildingType;
using QuenmarkConfig::TableConfig;

uint64_t WholeNumber(const std::string& amount) {
  const TokenNum number(amount);
  return FloatTools::ToUInt64(std::round(number.tokenValue * std::pow(10000.0, number.tokenUnit)));
}

const Building* City::Find(uint32_t type) const {
  const auto found = buildings.find(type);
  return found == buildings.end() ? nullptr : &found->second;
}

uint32_t City::CountProduction(const TableConfig& tables) const {
  return static_cast<uint32_t>(std::ranges::count_if(
      buildings, [&](const auto& entry) { return tables.GetBuildTypeBytypeID(static_cast<int32_t>(entry.first)); }));
}

uint32_t City::TotalLevel(const TableConfig& tables, uint32_t type) const {
  const Building* building = Find(type);
  if (!building) return 0;
  if (!tables.GetBuildTypeBytypeID(static_cast<int32_t>(type))) return building->level;
  uint32_t total = building->updateCount;
  for (uint32_t stage = 1; stage < building->level; ++stage) {
    const auto* row = tables.GetProductBuildingById(static_cast<int32_t>(type + stage));
    if (row) total += row->NeedStars;
  }
  return total;
}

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

static Yield YieldOf(Context& context, uint32_t type) {
  const City& city = context.player.Get<City>();
  if (!city.Find(type)) return {};
  const auto tableLevel = static_cast<int32_t>(city.TotalLevel(context.tables, type) + 1);
  uint64_t gold = 0;
  Yield yield;
  for (const auto& row : context.tables.ProductBuildingLevel) {
    if (row.TypeID != static_cast<int32_t>(type) || row.CurrentLevel > tableLevel) continue;
    gold += WholeNumber(row.GoldAddition);
    if (row.CurrentLevel == tableLevel) yield.power = static_cast<uint32_t>(row.Power);
  }
  const double rate = std::round(static_cast<double>(gold) * context.player.totalIncome / 100);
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

static Step NextProductionStep(const TableConfig& tables, const City& city, uint32_t type) {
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
  const auto limit = static_cast<uint32_t>(row.TransformationLimit);
  (row.Type == BuildingType::Committee ? step.productionBuildings : step.committeeLevel) = limit;
  return step;
}

// Takes the price and gives the gain, or says why not.
static protoDef::errCode Take(Context& context, const Step& step) {
  Player& player = context.player;
  const City& city = player.Get<City>();
  if (city.TotalLevel(context.tables, City::committee) < step.committeeLevel ||
      city.CountProduction(context.tables) < step.productionBuildings) {
    return protoDef::mainBuildingLevelNotEnough;
  }
  if (player.Count(Player::GDP) < step.gdpNeeded) return protoDef::GDPNotEnough;
  if (!player.Take(Player::Gold, step.cost)) return protoDef::coinNotEnough;
  player.Give(Player::GDP, step.gdp);
  return protoDef::unknownError;
}

static protoDef::resGetBuildings ListBuildings(Context& context) {
  protoDef::resGetBuildings answer;
  context.player.coinRate = 0;
  for (const auto& [type, building] : context.player.Get<City>().buildings) {
    protoDef::building& told = *answer.add_building();
    told.set_buildingid(type);
    told.set_level(building.level);
    told.set_updatecount(building.updateCount);
    told.set_coinrate(YieldOf(context, type).coinRate);
    told.set_supervisorid(building.supervisorID);
    told.set_traininglevel(building.trainingLevel);
    context.player.coinRate += told.coinrate();
  }
  return answer;
}

// What was earned while the player was away is paid apart.
static void TellBuildings(Context& context, protoDef::resLogin& answer) {
  for (auto& [type, building] : context.player.Get<City>().buildings) {
    building.earnsSince = std::min(building.earnsSince + context.player.away, context.now);
  }
  *answer.mutable_buildings() = ListBuildings(context).building();
}
static const AtLogin atLogin(TellBuildings);

static void GetBuildings(Context& context, const protoDef::getBuildings&) { context.Send(ListBuildings(context)); }

// The row of a production building's present stage; null for all others.
static const QuenmarkConfig::ProductBuildingDefine* StageOf(const Context& context, uint32_t type) {
  const Building* building = context.player.Get<City>().Find(type);
  return building ? context.tables.GetProductBuildingById(static_cast<int32_t>(type + building->level)) : nullptr;
}

static void UpdateBuilding(Context& context, const protoDef::updateBuilding& request) {
  const uint32_t type = request.buildingid();
  const auto* stage = StageOf(context, type);
  if (!stage) return context.Refuse(protoDef::paramError, "no such production building");

  City& city = context.player.Get<City>();
  Building& building = city.buildings.at(type);
  const uint32_t power = YieldOf(context, type).power;
  protoDef::resUpdateBuilding answer;
  protoDef::errCode whyNot = protoDef::toUpgrade;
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
  if (!answer.updatecount()) return context.Refuse(whyNot);
  CountTask(context, TaskType::BuildUpgradeCount, answer.updatecount());
  ReportToRune(context, RuneType::Building);

  const Yield yield = YieldOf(context, type);
  answer.set_buildingid(type);
  answer.set_level(building.level);
  answer.set_coinrate(yield.coinRate);
  answer.set_totalupdatecount(building.updateCount);
  answer.set_toupgrade(building.updateCount == lastStar);
  answer.set_power(yield.power - power);
  ListBuildings(context);
  context.Send(answer);
}

// The player claims it in the client, which counts it by itself.
static void Reward(Player& player, const QuenmarkConfig::BuildingDefine& reached) {
  player.adReward.clear();
  for (const QuenmarkConfig::RewardItem& item : reached.RewardList) {
    const auto id = static_cast<uint32_t>(item.ItemID);
    const auto number = static_cast<uint64_t>(std::max(item.ItemNumber, 0));
    player.Give(id, number);
    player.adReward[id] += number;
  }
}

static void SendBalances(Context& context) {
  const protoDef::resGetBuildings buildings = ListBuildings(context);
  protoDef::resCoin coin;
  coin.set_coinnumber(context.player.Count(Player::Gold));
  coin.set_rate(context.player.coinRate);
  context.Send(coin);
  protoDef::resGetGDP gdp;
  gdp.set_gdp(context.player.Count(Player::GDP));
  context.Send(gdp);
  context.Send(buildings);
}

static void UpgradeBuilding(Context& context, const protoDef::upgradeBuilding& request) {
  const uint32_t type = request.buildingid();
  City& city = context.player.Get<City>();
  const Building present = city.Find(type) ? *city.Find(type) : Building{.earnsSince = context.now};
  const auto* next = context.tables.GetBuildingById(static_cast<int32_t>(type + present.level + 1));
  if (!next || next->typeID != static_cast<int32_t>(type)) return context.Refuse(protoDef::buildingMaxLevel);
  const bool isProduct = next->Type == BuildingType::Product;
  if (isProduct && present.level) {
    const auto* stage = StageOf(context, type);
    if (!stage || static_cast<int32_t>(present.updateCount) < stage->NeedStars - 1) {
      return context.Refuse(protoDef::updateNotEnough);
    }
  }
  const Step step = isProduct ? NextProductionStep(context.tables, city, type) : StepTo(*next);
  if (const auto whyNot = Take(context, step)) return context.Refuse(whyNot);

  const Yield before = YieldOf(context, type);
  Building& building = city.buildings[type] = present;
  ++building.level;
  building.updateCount = 0;
  building.trainingLevel = 0;
  if (present.level && next->Type != BuildingType::Merchants) Reward(context.player, *next);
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

static void BuildingOnDuty(Context& context, const protoDef::buildingOnDuty& request) {
  City& city = context.player.Get<City>();
  const auto found = city.buildings.find(request.buildingid());
  if (found == city.buildings.end()) return context.Refuse(protoDef::paramError, "no such building");
  for (auto& [type, building] : city.buildings) {
    if (building.supervisorID == request.supervisorid()) building.supervisorID = 0;
  }
  found->second.supervisorID = request.supervisorid();
  protoDef::resBuildingOnDuty answer;
  answer.set_buildingid(request.buildingid());
  answer.set_coinrate(YieldOf(context, request.buildingid()).coinRate);
  answer.set_supervisorid(request.supervisorid());
  context.Send(answer);
}

static void CollectCoins(Context& context, const protoDef::collectCoins& request) {
  const uint32_t type = request.buildingid();
  const auto* stage = StageOf(context, type);
  if (!stage) return context.Refuse(protoDef::paramError, "no such production building");
  double& earnsSince = context.player.Get<City>().buildings.at(type).earnsSince;
  const double seconds = std::clamp<double>(context.now - earnsSince, 0, stage->GoldStorageTime);
  const auto coins = static_cast<uint64_t>(seconds * YieldOf(context, type).coinRate);
  earnsSince = context.now;
  context.player.Give(Player::Gold, coins);
  protoDef::resCollectCoins answer;
  answer.set_buildingid(type);
  answer.set_collectcoins(coins);
  answer.set_allcoins(context.player.Count(Player::Gold));
  context.Send(answer);
}

static const Answers answers{GetBuildings, UpdateBuilding, UpgradeBuilding, BuildingOnDuty, CollectCoins};

}  // namespace server
