#include "client/Scripts/UIScript/UIMenu/MenuController.h"

void MenuController::Init() { menuModel = std::make_unique<UIMenuModel>(); }

const QuenmarkConfig::RedDotDefine* MenuController::GetDotCfgByModuleType(QuenmarkConfig::ModuleType type) const {
  return menuModel->GetDotCfgByModuleType(type);
}
