#pragma once

#include <memory>
#include <string>

#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/scene/Component.h"

class TreeNode;

// A badge that follows one counter of the red-dot tree. It is shown while that is above 0: as a number, or else as a
// plain sign.
class ReddotUI : public engine::Component {
 public:
  std::string Path;
  engine::Ref<engine::Label> txt;  // shown and hidden with its parent, which is its ground
  bool hasValue = true;
  engine::Ref<engine::Image> sign;
  bool RegistAwake = true;

  // Shows or hides the badge that `wearer` has as a child, whatever its counter says.
  static void Allow(const engine::Node& wearer, bool isAllowed);

  void RegisterPath();  // follows `Path` from now on, and no other
  void UnRegisterPath();
  void RedDotCallback(int32_t value);

  void Awake() override;

 private:
  void SetDisplay(int32_t value) const;
  std::shared_ptr<TreeNode> treeNode;
};
