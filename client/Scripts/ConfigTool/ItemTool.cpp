#include "client/Scripts/ConfigTool/ItemTool.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AtlasMgr.h"

using QuenmarkConfig::ItemDefine;

static const ItemDefine& RowOf(int32_t itemID) {
  static const ItemDefine unknown{.ItemTypeID = static_cast<QuenmarkConfig::ItemType>(-1)};
  const ItemDefine* row = ConfigHelper::tableConfig->GetItemById(itemID);
  if (!row) MyLog::LogError("Table Item has no row {0}", itemID);
  return row ? *row : unknown;
}

const ItemDefine* ItemTool::GetItemDefineByItemID(int32_t itemID) const {
  return ConfigHelper::tableConfig->GetItemById(itemID);
}

int32_t ItemTool::GetItemMapIDByItemID(int32_t itemID) const { return RowOf(itemID).MapID; }

QuenmarkConfig::ItemType ItemTool::GetItemTypeByItemID(int32_t itemID) const { return RowOf(itemID).ItemTypeID; }

const QuenmarkConfig::AtlasStructure& ItemTool::GetAtlasStructureByItemID(int32_t itemID) const {
  return RowOf(itemID).icon;
}

std::shared_ptr<const engine::Sprite> ItemTool::GetSpriteByItemID(int32_t itemID) const {
  const ItemDefine& row = RowOf(itemID);
  return row.Id == itemID ? AtlasMgr::Instance().LoadSpriteByAtlas(row.icon) : nullptr;
}
