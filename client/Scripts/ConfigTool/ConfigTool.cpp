#include "client/Scripts/ConfigTool/ConfigTool.h"

#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "tables/StoryTables.h"

template <class Row, class Type>
static std::vector<const Row*> RowsOf(const std::vector<Row>& table, Type Row::*column, Type type) {
  std::vector<const Row*> rows;
  for (const Row& row : table) {
    if (row.*column == type) rows.push_back(&row);
  }
  return rows;
}

std::vector<const QuenmarkConfig::LinesDefine*> ConfigTool::GetLinesByType(QuenmarkConfig::LinesType type) const {
  return RowsOf(ConfigHelper::tableConfig->Lines, &QuenmarkConfig::LinesDefine::LineType, type);
}

std::vector<const QuenmarkConfig::ItemDefine*> ConfigTool::GetItemDefinesByType(QuenmarkConfig::ItemType type) const {
  return RowsOf(ConfigHelper::tableConfig->Item, &QuenmarkConfig::ItemDefine::ItemTypeID, type);
}
