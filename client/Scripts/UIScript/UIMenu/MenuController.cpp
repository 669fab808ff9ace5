#include "client/Scripts/UIScript/UIMenu/MenuController.h"

#include <stdexcept>

#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "engine/base/Log.h"
#include "tables/CommonTables.h"

void MenuController::Init() { menuModel = std::make_unique<UIMenuModel>(); }

const QuenmarkConfig::RedDotDefine* MenuController::GetDotCfgByModuleType(QuenmarkConfig::ModuleType type) const {
  return menuModel->GetDotCfgByModuleType(type);
}

const std::string& MenuController::AddDotPath(QuenmarkConfig::ModuleType type) const {
  const auto* row = GetDotCfgByModuleType(type);
  if (!row) throw std::out_of_range("no red dot for module " + std::to_string(static_cast<int32_t>(type)));
  RedDotController::Instance().GetTreeNode(row->path);
  return row->path;
}

void MenuController::SetDot(QuenmarkConfig::ModuleType type, int32_t value) const {
  const auto* row = GetDotCfgByModuleType(type);
  if (!row) return engine::LogError("no red dot for module " + std::to_string(static_cast<int32_t>(type)));
  RedDotController::Instance().ChangeValue(row->path, value);
}
