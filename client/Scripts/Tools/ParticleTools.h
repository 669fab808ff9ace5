#pragma once

#include <vector>

#include "engine/motion/Particles.h"

// Plays particles one after another whenever it is shown, each so many seconds after the one before.
class ParticleTools : public engine::Component {
 public:
  std::vector<engine::Ref<engine::Particles>> particles;
  std::vector<float> delays;  // of each; 0 where there is none
  int playCount = 1;
  float playDelayTime = 0;  // after each time through the list

  void OnEnable() override;
};
