#pragma once

#include <string>

#include "engine/motion/Figure.h"
#include "engine/widgets/Pool.h"

// Sits in each gun's template, beside the figure that draws the crosshair.
class TargetController : public engine::Component {
 public:
  engine::Ref<engine::Figure> skeletonGraphic;
  std::string boneName;              // the crosshair; a bone without a parent
  engine::Ref<engine::Node> barrel;  // points upwards at rest
  engine::Ref<engine::Node> muzzle;
  engine::Ref<engine::Pool> effects;  // of the particles "Spray" and "Splash"

  void SetCrosshairPos(engine::Vector2 world);
  void ShowShot();

 private:
  engine::Vector2 target;
};
