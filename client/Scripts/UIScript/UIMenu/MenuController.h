#pragma once

#include <memory>
#include <string>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UIMenu/UIMenuModel.h"
#include "engine/base/Object.h"

class UIManoView;
class UIMenu;

// The bottom menu, and the row of the red dots that belongs to each feature.
class MenuController : public BaseController<MenuController> {
 public:
  engine::Ref<UIMenu> menuView;
  std::unique_ptr<UIMenuModel> menuModel;
  engine::Ref<UIManoView> manoView;

  void Init();
  const QuenmarkConfig::RedDotDefine* GetDotCfgByModuleType(QuenmarkConfig::ModuleType type) const;  // null: none
  // Creates the red dot of this row and returns its path. Throws without a row.
  const std::string& AddDotPath(QuenmarkConfig::ModuleType type) const;
  void SetDot(QuenmarkConfig::ModuleType type, int32_t value) const;  // does nothing without a row
};
