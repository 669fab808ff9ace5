#include "client/Scripts/UIScript/UIPolicy/UIConfirm.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "engine/scene/Type.h"

COMPONENT(UIConfirm, UIAnimator, FIELD(cancelBtn), FIELD(confirmBtn), FIELD(content))

void UIConfirm::Awake() {
  UIAnimator::Awake();
  UIUtils::ButtonAddListener(cancelBtn, [this] {
    if (CancelAction) CancelAction();
  });
  UIUtils::ButtonAddListener(confirmBtn, [this] {
    if (ConfirmAction) ConfirmAction();
  });
}
