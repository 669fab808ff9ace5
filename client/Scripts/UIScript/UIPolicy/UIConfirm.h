#pragma once

#include <functional>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Scripts/UIScript/UIAnimator/UIAnimator.h"
#include "engine/draw/Label.h"

// A question within a form. Its owner sets the text and the two actions, and shows and hides it.
class UIConfirm : public UIAnimator {
 public:
  std::function<void()> CancelAction;
  std::function<void()> ConfirmAction;
  engine::Ref<MyButton> cancelBtn;   // the child "Cancel", unless the template names another
  engine::Ref<MyButton> confirmBtn;  // likewise "Confirm"
  engine::Ref<engine::Label> content;

  void Awake() override;
};
