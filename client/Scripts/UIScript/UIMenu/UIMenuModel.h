#pragma once

#include <cstdint>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"

namespace QuenmarkConfig {
enum class ModuleType : int32_t;
struct RedDotDefine;
}  // namespace QuenmarkConfig

// Where each feature's badge hangs, and from when on the ladder and the island are open.
class UIMenuModel : public BaseModel {
 public:
  const std::vector<QuenmarkConfig::RedDotDefine>& DotCfgs() const;
  const QuenmarkConfig::RedDotDefine* GetDotCfgByModuleType(QuenmarkConfig::ModuleType type) const;  // null: none
  bool GetCharmCityUnlock() const;       // the ladder itself
  bool GetCharmCityClickUnlock() const;  // the tabs of ladder and island
};
