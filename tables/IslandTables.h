/*
 * Describes island levels and the buildings on the island, and finds a building's row by type and
 * level.
 */
#pragma once

#include "tables/Values.h"

namespace QuenmarkConfig {

struct IslandLevelDefine {
  int32_t CurrentLevel = 0;
  int32_t Cost = 0;
  float AdditionalNum = 0;
  // The type needs its namespace because the next member is itself called RewardItem and hides it
  // in this struct.
  std::vector<QuenmarkConfig::RewardItem> PiecesNum;
  std::vector<QuenmarkConfig::RewardItem> RewardItem;
  std::vector<KeyInt_ValueString> topic_front;
  std::vector<std::string> names_front;
  std::vector<int32_t> names_front_ID;
  RECORD_MEMBERS(CurrentLevel, Cost, AdditionalNum, PiecesNum, RewardItem, topic_front, names_front, names_front_ID);
};

struct IslandBuildingInitInfoDefine {
  int32_t Index = 0;
  int32_t ID = 0;
  RECORD_MEMBERS(Index, ID);
};

struct IslandBuildingLevelDefine {
  int32_t TypeID = 0;
  int32_t ID = 0;
  int32_t CurrentLevel = 0;
  int32_t Cost = 0;
  int32_t nextLevelID = 0;
  int32_t Diamond = 0;
  RECORD_MEMBERS(TypeID, ID, CurrentLevel, Cost, nextLevelID, Diamond);
};

// Null when the building has no such level.
inline const IslandBuildingLevelDefine* FindIslandBuildingRow(const std::vector<IslandBuildingLevelDefine>& rows,
                                                              int64_t typeID, int64_t level) {
  // The first match wins. The arguments stay 64 bits wide, so a number too big for int32_t finds
  // nothing instead of wrapping to a real level. The result points into rows and lasts only until
  // that vector changes.
  for (const IslandBuildingLevelDefine& row : rows) {
    if (row.TypeID == typeID && row.CurrentLevel == level) return &row;
  }
  return nullptr;
}

}  // namespace QuenmarkConfig
