#include "tables/TableConfig.h"

#include <stdexcept>

#include "tables/BattleTables.h"
#include "tables/BuildingTables.h"
#include "tables/CommonTables.h"
#include "tables/ContestTables.h"
#include "tables/ExploreTables.h"
#include "tables/GeneralTables.h"
#include "tables/IslandTables.h"
#include "tables/ItemTables.h"
#include "tables/PetTables.h"
#include "tables/ServiceTables.h"
#include "tables/StoreTables.h"
#include "tables/StoryTables.h"
#include "tables/SupervisorTables.h"
#include "tables/TaskTables.h"

namespace QuenmarkConfig {

TableConfig::TableConfig() = default;
TableConfig::~TableConfig() = default;

namespace {

std::string KeyText(int32_t key) {
  return std::to_string(key);
}
std::string KeyText(uint32_t key) {
  return std::to_string(key);
}

template <class Enumeration>
std::string KeyText(Enumeration key) {
  return NameOf(key);
}

}  // namespace

void TableConfig::BuildIndexes() {
  auto build = [](auto& lookup, const auto& table, auto key, const char* name) {
    lookup.rows.clear();
    lookup.rows.reserve(table.size());
    for (const auto& row : table) {
      if (!lookup.rows.emplace(static_cast<int32_t>(row.*key), &row).second) {
        throw std::runtime_error(std::string("Table ") + name + ": repeated key " + KeyText(row.*key));
      }
    }
  };
#define BUILD(Table, Key) build(Get##Table##By##Key, Table, &Table##Define::Key, #Table "." #Key)
  BUILD(Advertise, Id);
  BUILD(Arena, Id);
  BUILD(AudioConfig, ID);
  BUILD(BeautyContest, stage);
  BUILD(BeautyStage, stage);
  BUILD(Building, Id);
  BUILD(BuildType, typeID);
  BUILD(BuildingInitInfo, index);
  BUILD(CharmCity, Group);
  BUILD(CharmCityRank, ranking);
  BUILD(CharmCityStageData, StageID);
  BUILD(Committee, Id);
  BUILD(ContestComboLevel, rank);
  BUILD(Description, DescriptionType);
  BUILD(EComBuilding, Id);
  BUILD(EComBuilding, Level);
  BUILD(Explore, Team);
  BUILD(Explorer, ExplorerID);
  BUILD(ExplorerQuality, Quality);
  BUILD(ExplorerQuality, Order);
  BUILD(FXEffectConfig, FX_Type);
  BUILD(General, General_Type);
  BUILD(HideTask, ID);
  BUILD(HttpRequestCfg, requestType);
  BUILD(IslandBuildingInitInfo, Index);
  BUILD(IslandBuildingLevel, ID);
  BUILD(IslandLevel, CurrentLevel);
  BUILD(Item, Id);
  BUILD(Lines, typeID);
  BUILD(LiveProps, ItemID);
  BUILD(LuckDraw, ID);
  BUILD(MerchantEnterprise, id);
  BUILD(MerchantsBuilding, id);
  BUILD(Modules, ModuleType);
  BUILD(OfflineInfo, ID);
  BUILD(PVE, ID);
  BUILD(PVE, Order);
  BUILD(PVEReward, ID);
  BUILD(PVEType, TypeID);
  BUILD(PieceCollection, collectionID);
  BUILD(Plot, ID);
  BUILD(PlotPeople, ID);
  BUILD(Policy, Id);
  BUILD(Present, id);
  BUILD(ProductBuilding, Id);
  BUILD(RedDot, moduleID);
  BUILD(Risk, Id);
  BUILD(Rune, Order);
  BUILD(SDKAdsFunctionEvent, eventTargetID);
  BUILD(SDKFunctionClicked, eventTargetID);
  BUILD(SceneUnlockTalk, TypeID);
  BUILD(SecretShopItem, ID);
  BUILD(SecretShopUnlock, Id);
  BUILD(SharkTalk, Index);
  BUILD(SignInConfig, Day);
  BUILD(Specialty, ItemID);
  BUILD(Store, ID);
  BUILD(Supervisor, Id);
  BUILD(SupervisorSkin, SkinID);
  BUILD(TitleConfig, id);
  BUILD(Training, Level);
  BUILD(TrainingTalk, ID);
  BUILD(TutorialConfig, ID);
  BUILD(Typhon, ID);
  BUILD(TyphonPos, ID);
#undef BUILD
}

void TableConfig::Clear() {
  EachMember([](auto&... table) { (table.clear(), ...); });
  BuildIndexes();
}

}  // namespace QuenmarkConfig
