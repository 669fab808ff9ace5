#pragma once

#include "engine/motion/Animator.h"
#include "engine/scene/Component.h"

// A panel within a form that plays its clip "Enter" whenever it is shown, and "Exit" before it hides.
class UIAnimator : public engine::Component {
 public:
  engine::Ref<engine::Animator> ani;  // the node's own unless the template names another

  void Awake() override;
  void OnEnable() override;
  virtual void Hide();

 protected:
  void CloseView();
};
