/*
 * Reads the player's state for the rest of the game. The getters go through Player() to the cached
 * network record at each call, so they need a login first and keep no copy here. The pets are not
 * stored either: GetPetList builds them anew from the production buildings and the tables, and
 * GetPower adds them up. Only the tower number lives elsewhere, in the engine settings.
 */
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEController.h"
#include "engine/app/Settings.h"
#include "engine/base/Math.h"
#include "tables/BuildingTables.h"
#include "tables/PetPower.h"

using engine::ToInteger;
using QuenmarkConfig::ItemType;

PlayerData* PlayerSystem::Player() const { return NetWorkRespond::CachePlayerData(); }

TokenNum PlayerSystem::GetGold() const { return Player()->goldNum; }
TokenNum PlayerSystem::GetGdp() const { return Player()->gdpNum; }
int32_t PlayerSystem::GetDiamond() const { return Player()->diamond; }
int32_t PlayerSystem::GetHireNum() const { return Player()->HireNum; }
float PlayerSystem::GetCurrentBaseIncome() const { return Player()->baseIncome; }
const std::map<int32_t, int32_t>& PlayerSystem::GetPopularityItems() const { return Player()->PopularityItemDic; }

// Writes the amount out in full, each unit being a factor of 10000: a value of 1.5 with unit 2
// gives 10000 * 10000 * 1.5 = 150000000.
uint64_t PlayerSystem::GetGdpNum() const {
  const TokenNum gdp = GetGdp();
  return ToInteger<uint64_t>(std::pow(10000.0, gdp.tokenUnit) * gdp.tokenValue);
}

static int32_t CountIn(const std::map<int32_t, int32_t>& counts, int32_t itemId) {
  const auto found = counts.find(itemId);
  return found == counts.end() ? 0 : found->second;
}

// An item without a table row is logged and counts as 0. Popularity items and live props are
// looked up by id, and an id the player never got counts as 0 too, while raffle tickets share one
// number whatever their id.
int32_t PlayerSystem::GetItemNumById(int32_t itemId) const {
  const QuenmarkConfig::ItemDefine* item = ConfigTool::Instance().ItemTools.GetItemDefineByItemID(itemId);
  if (!item) {
    MyLog::LogError("GetItemNumById: table Item has no row {0}", itemId);
    return 0;
  }
  switch (item->ItemTypeID) {
    case ItemType::Popularity: return CountIn(Player()->PopularityItemDic, itemId);
    case ItemType::LiveProp: return CountIn(Player()->LivePropDic, itemId);
    case ItemType::RaffleProp: return Player()->RaffleNum;
    default: throw std::out_of_range("GetItemNumById: item " + std::to_string(itemId) + " is not counted here");
  }
}

// What a table lacks counts as nothing.
static void ReportMissing(const char* table, const ProductBuildingModel& building) {
  MyLog::LogError("Pet of building {0}: table {1} lacks a value", building.buildid, table);
}

static PKPetData MakePet(const ProductBuildingModel& building, float powerAddition) {
  PKPetData pet;
  pet.BuildID = building.buildid;
  // The pet carries a level one above the building's own, so level 0 becomes 1. The power below is
  // still worked out from the building's own level.
  pet.BuildLevel = building.level + 1;
  if (const auto* row = ConfigHelper::tableConfig->GetBuildingById(building.buildid)) {
    pet.Avater = AtlasMgr::Instance().LoadSpriteByAtlas(row->BookHeadAvater);
  } else {
    ReportMissing("Building", building);
  }
  const int32_t typeID = building.buildTypeId();
  // The second number is the building's offset within its type: id 105 of type 100 gives 5.
  const QuenmarkConfig::PetPower power =
      GetPetPower(*ConfigHelper::tableConfig,
                  {typeID, building.buildid - typeID, building.level, building.TrainingLevel}, powerAddition);
  // A gap in a table is only reported. The pet still gets the power that was worked out, so one
  // bad row doesn't remove it from the list.
  if (power.incompleteTable) ReportMissing(power.incompleteTable, building);
  pet.Power = power.total;
  pet.TrainAddition = power.trainAddition;
  pet.TrainingCoefficient = power.trainingCoefficient;
  return pet;
}

std::vector<PKPetData> PlayerSystem::GetPetList(float powerAddition) const {
  std::vector<PKPetData> pets;
  for (const auto& building : Buildings().DicPbModels()) {
    pets.push_back(MakePet(*building, powerAddition));
  }
  return pets;
}

int32_t PlayerSystem::GetPower() const {
  const auto& progress = UIPVEController::Instance().model;
  double power = 0;
  // Without PVE progress the addition is 0. The sum is kept as a double and turned into an integer
  // once at the end, so adding many pets can't overflow an int32_t on the way.
  for (const PKPetData& pet : GetPetList(progress ? progress->PveGDPAddition() : 0)) power += pet.Power;
  return ToInteger<int32_t>(power);
}

int32_t PlayerSystem::GetTowerNum() const { return engine::Settings::GetInt("TowerNum"); }
void PlayerSystem::SetTowerNum(int32_t towerNum) { engine::Settings::SetInt("TowerNum", towerNum); }
