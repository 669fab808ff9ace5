#pragma once

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Scripts/UIScript/UIItem/UIItem.h"
#include "engine/motion/Particles.h"

// An item cell that is a toggle, and sparkles while it is on: a policy's card, or goods of the secret shop.
class SelectableItem : public UIItem {
 public:
  engine::Ref<MyToggle> selfToggle;
  engine::Ref<engine::Particles> selectedEfx;

  void Start() override;
  void OnEnable() override;

 protected:
  virtual void OnToggled(bool isOn) = 0;
  // Starts or stops the effect. False and an error line for a cell that was never filled.
  bool ShowSelection(bool isOn);
};
