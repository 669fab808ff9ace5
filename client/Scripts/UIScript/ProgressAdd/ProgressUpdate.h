#pragma once

#include "engine/draw/Image.h"
#include "engine/scene/Component.h"

// A bar that fills again and again.
class ProgressUpdate : public engine::Component {
 public:
  engine::Ref<engine::Image> image;
  float speed = 0;  // fills per second, 3 at most
  engine::Color normalColor;
  engine::Color accelerateColor;  // while a supervisor works there

  void Update() override;
  void SetImageColor(bool isHaveSupervisor);
};
