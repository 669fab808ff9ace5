/*
 * Fills and queries the indexes behind the lookups of TableConfig. The constructor ties each
 * lookup to a table and a column by name; BuildIndexes later resolves these names through the
 * schema and maps each key to the address of its row. Find works on untyped rows and 32-bit keys,
 * and the Lookup templates put the types back. Whatever adds, removes or moves rows has to be
 * followed by BuildIndexes, since the maps hold plain addresses.
 */
#include "tables/TableConfig.h"

#include <cstring>

#include "tables/BattleTables.h"
#include "tables/BuildingTables.h"
#include "tables/CommonTables.h"
#include "tables/ContestTables.h"
#include "tables/ExploreTables.h"
#include "tables/GeneralTables.h"
#include "tables/IslandTables.h"
#include "tables/ItemTables.h"
#include "tables/PetTables.h"
#include "tables/Schema.h"
#include "tables/ServiceTables.h"
#include "tables/StoreTables.h"
#include "tables/StoryTables.h"
#include "tables/SupervisorTables.h"
#include "tables/TaskTables.h"

namespace QuenmarkConfig {

// Only registers the lookups. The lists and maps are still empty, so each lookup misses until the
// lists are filled and BuildIndexes has run.
TableConfig::TableConfig() {
  const auto add = [this](TableIndex& index, std::string_view table, std::string_view column) {
    index.table = table;
    index.column = column;
    index.logger = &TableLogger;
    indexes.push_back(&index);
  };
// LOOKUP(Item, Id) becomes add(GetItemById, "Item", "Id"). The names are string literals, so the
// views kept in the index stay valid.
#define LOOKUP(Table, Key) add(Get##Table##By##Key, #Table, #Key)
  LOOKUP(Advertise, Id);
  LOOKUP(Arena, Id);
  LOOKUP(AudioConfig, ID);
  LOOKUP(BeautyContest, stage);
  LOOKUP(BeautyStage, stage);
  LOOKUP(Building, Id);
  LOOKUP(BuildType, typeID);
  LOOKUP(BuildingInitInfo, index);
  LOOKUP(CharmCity, Group);
  LOOKUP(CharmCityRank, ranking);
  LOOKUP(CharmCityStageData, StageID);
  LOOKUP(Committee, Id);
  LOOKUP(ContestComboLevel, rank);
  LOOKUP(Description, DescriptionType);
  // Two indexes on one table: neither Id nor Level may repeat among its rows.
  LOOKUP(EComBuilding, Id);
  LOOKUP(EComBuilding, Level);
  LOOKUP(Explore, Team);
  LOOKUP(Explorer, ExplorerID);
  LOOKUP(ExplorerQuality, Quality);
  LOOKUP(ExplorerQuality, Order);
  LOOKUP(FXEffectConfig, FX_Type);
  LOOKUP(General, General_Type);
  LOOKUP(HideTask, ID);
  LOOKUP(HttpRequestCfg, requestType);
  LOOKUP(IslandBuildingInitInfo, Index);
  LOOKUP(IslandBuildingLevel, ID);
  LOOKUP(IslandLevel, CurrentLevel);
  LOOKUP(Item, Id);
  LOOKUP(Lines, typeID);
  LOOKUP(LiveProps, ItemID);
  LOOKUP(LuckDraw, ID);
  LOOKUP(MerchantEnterprise, id);
  LOOKUP(MerchantsBuilding, id);
  LOOKUP(Modules, ModuleType);
  LOOKUP(OfflineInfo, ID);
  LOOKUP(PVE, ID);
  LOOKUP(PVE, Order);
  LOOKUP(PVEReward, ID);
  LOOKUP(PVEType, TypeID);
  LOOKUP(PieceCollection, collectionID);
  LOOKUP(Plot, ID);
  LOOKUP(PlotPeople, ID);
  LOOKUP(Policy, Id);
  LOOKUP(Present, id);
  LOOKUP(ProductBuilding, Id);
  LOOKUP(RedDot, moduleID);
  LOOKUP(Risk, Id);
  LOOKUP(Rune, Order);
  LOOKUP(SDKAdsFunctionEvent, eventTargetID);
  LOOKUP(SDKFunctionClicked, eventTargetID);
  LOOKUP(SceneUnlockTalk, TypeID);
  LOOKUP(SecretShopItem, ID);
  LOOKUP(SecretShopUnlock, Id);
  LOOKUP(SharkTalk, Index);
  LOOKUP(SignInConfig, Day);
  LOOKUP(Specialty, ItemID);
  LOOKUP(Store, ID);
  LOOKUP(Supervisor, Id);
  LOOKUP(SupervisorSkin, SkinID);
  LOOKUP(TitleConfig, id);
  LOOKUP(Training, Level);
  LOOKUP(TrainingTalk, ID);
  LOOKUP(TutorialConfig, ID);
  LOOKUP(Typhon, ID);
  LOOKUP(TyphonPos, ID);
#undef LOOKUP
}

// Defined here because destroying the lists needs the complete row types, which the header only
// declares.
TableConfig::~TableConfig() = default;

RepeatedKey::RepeatedKey(std::string_view table, std::string_view column, const std::string& key, size_t row)
    : std::runtime_error(std::string(table) + "." + std::string(column) + ": repeated key " + key),
      table(table),
      row(row) {}

// Undoes the cast to int32_t for messages: an enumeration key is shown by name, and a UInt32 key
// stored as -1 as 4294967295.
static std::string KeyText(const Member& column, int32_t key) {
  if (column.kind == Kind::Enumeration) return NameOfEnumerator(column.enumerators, key);
  return column.kind == Kind::UInt32 ? std::to_string(static_cast<uint32_t>(key)) : std::to_string(key);
}

const void* TableIndex::Find(int32_t key, const void* def) const {
  if (const auto found = rows.find(key); found != rows.end()) return found->second;
  // A caller that passes a default expects misses, so nothing is logged. Without targets the work
  // of building the line is saved too.
  if (def || logger->targets.empty()) return def;
  const std::string name(column);
  // For a missing item 1001 this reads "GetItemById failed, Id: 1001".
  const std::string line = "Get" + std::string(table) + "By" + name + " failed, " + name + ": " +
                           KeyText(*TableSchema().Find(table)->record->Find(column), key);
  for (const auto& target : logger->targets) target(line);
  return nullptr;
}

void TableConfig::BuildIndexes() {
  for (TableIndex* index : indexes) {
    const Member& table = *TableSchema().Find(index->table);
    const Member& column = *table.record->Find(index->column);
    const void* list = table.In(this);
    size_t count = table.list->size(list);
    // The old addresses may point to rows that are gone, so nothing of an earlier build is kept.
    index->rows.clear();
    index->rows.reserve(count);
    for (size_t i = 0; i < count; ++i) {
      const void* row = table.list->at(list, i);
      int32_t key;
      // Copies exactly four bytes whatever the column's type, so a key column has to be a 32-bit
      // integer or enumeration.
      std::memcpy(&key, column.In(row), sizeof(key));
      // emplace leaves the earlier row in place and reports the repeat. The throw ends the build
      // midway, so the lookups must not be used until a later build succeeds.
      if (!index->rows.emplace(key, row).second) throw RepeatedKey(table.name, column.name, KeyText(column, key), i);
    }
  }
}

void TableConfig::Clear() {
  for (const Member& table : TableSchema().members) table.list->resize(table.In(this), 0);
  // Empties the maps, which would otherwise still point to the destroyed rows. Empty lists have no
  // keys to repeat, so this can't throw RepeatedKey.
  BuildIndexes();
}

}  // namespace QuenmarkConfig
