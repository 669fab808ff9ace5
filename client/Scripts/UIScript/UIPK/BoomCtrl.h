#pragma once

#include "engine/scene/Component.h"

// An explosion: the image on its node holds for a moment, then shrinks, fades and hides itself.
class BoomCtrl : public engine::Component {
 public:
  float size = 1.5f;  // its scale, and below 1 also its opacity

  void Awake() override;
  void Update() override;

 private:
  float time = 0;
};
