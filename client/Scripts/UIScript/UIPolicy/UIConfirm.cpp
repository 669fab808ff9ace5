#include "client/Scripts/UIScript/UIPolicy/UIConfirm.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "engine/scene/Type.h"

COMPONENT(UIConfirm, UIAnimator, OPTIONAL_FIELD(cancelBtn), OPTIONAL_FIELD(confirmBtn), FIELD(content))

static MyButton* DialogButton(const engine::Node& dialog, std::string_view name) {
  engine::Node* child = dialog.FindDeep(name);
  return child ? child->Get<MyButton>() : nullptr;
}

void UIConfirm::Awake() {
  UIAnimator::Awake();
  if (!cancelBtn) cancelBtn = DialogButton(*node, "Cancel");
  if (!confirmBtn) confirmBtn = DialogButton(*node, "Confirm");
  UIUtils::ButtonAddListener(cancelBtn, [this] {
    if (CancelAction) CancelAction();
  });
  UIUtils::ButtonAddListener(confirmBtn, [this] {
    if (ConfirmAction) ConfirmAction();
  });
}
