#pragma once

#include <cstdint>

namespace QuenmarkConfig {

class TableConfig;
struct BuildingDefine;

// The row of a type of building at a level; null when there is none. Use it for numbers that come from outside: a row's
// id is type + level, and a wrong level would else name another building's row.
const BuildingDefine* FindBuildingRow(const TableConfig& tables, int64_t type, int64_t level);

}  // namespace QuenmarkConfig
