#include "client/Scripts/UIScript/UIGift/UIGift.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "engine/scene/Type.h"

COMPONENT(UIGift, UIBase, FIELD(btnGiftPacks))

void UIGift::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(btnGiftPacks, [] { UIManager::Instance().ShowUIForms("UIGiftPacks"); });
}
