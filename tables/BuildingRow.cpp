/*
 * Finds a building's row by the sum of type and level, and hands it out only if it carries that
 * type.
 */
#include "tables/BuildingRow.h"

#include <utility>

#include "tables/BuildingTables.h"
#include "tables/TableConfig.h"

namespace QuenmarkConfig {

const BuildingDefine* FindBuildingRow(const TableConfig& tables, int64_t type, int64_t level) {
  const int64_t id = type + level;
  // The range is checked on the 64-bit sum, because a narrowing cast first could wrap to the id of
  // a real row.
  const BuildingDefine* row = std::in_range<int32_t>(id) ? tables.GetBuildingById(static_cast<int32_t>(id)) : nullptr;
  return row && row->typeID == type ? row : nullptr;
}

}  // namespace QuenmarkConfig
