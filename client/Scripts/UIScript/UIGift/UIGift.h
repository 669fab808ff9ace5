#pragma once

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"

// The button that leads to the pack on offer.
class UIGift : public UIBase {
 public:
  engine::Ref<MyButton> btnGiftPacks;

  void Awake() override;
  void Refresh() override {}
};
