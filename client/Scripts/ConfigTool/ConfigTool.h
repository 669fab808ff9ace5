#pragma once

#include <vector>

#include "client/FrameWork/FrameTools/Singleton/Singleton.h"
#include "client/Scripts/ConfigTool/ItemTool.h"

namespace QuenmarkConfig {
struct LinesDefine;
enum class LinesType : int32_t;
}  // namespace QuenmarkConfig

class ConfigTool : public Singleton<ConfigTool> {
 public:
  const ItemTool ItemTools{};

  // In the order of the table.
  std::vector<const QuenmarkConfig::LinesDefine*> GetLinesByType(QuenmarkConfig::LinesType type) const;
  std::vector<const QuenmarkConfig::ItemDefine*> GetItemDefinesByType(QuenmarkConfig::ItemType type) const;
};
