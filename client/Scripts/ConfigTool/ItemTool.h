#pragma once

#include <cstdint>
#include <memory>

#include "tables/ItemTables.h"

namespace engine {
class Sprite;
}

// What an item is, by its id. An id without a row (a newer server may send one) is an error line and reads as an item
// of a type that nobody handles.
class ItemTool {
 public:
  const QuenmarkConfig::ItemDefine* GetItemDefineByItemID(int32_t itemID) const;  // null without a row

  int32_t GetItemMapIDByItemID(int32_t itemID) const;
  QuenmarkConfig::ItemType GetItemTypeByItemID(int32_t itemID) const;
  const QuenmarkConfig::AtlasStructure& GetAtlasStructureByItemID(int32_t itemID) const;
  std::shared_ptr<const engine::Sprite> GetSpriteByItemID(int32_t itemID) const;  // null without a row or picture
};
