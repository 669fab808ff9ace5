#pragma once

#include <memory>

#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"

class Timer;
class Shake;

// Walks across the whole city from right to left, again and again, each time in another skin. The ground shakes under
// some of its steps.
class BigDino : public engine::Component {
 public:
  engine::Ref<Shake> shakeObj;

  void Start() override;
  void SetBigDino();  // begins a walk
  void OnSpineEvent(const std::string& moment);

 private:
  int dinoSkinIndex = 0;  // from 1
  bool isDinoMoveEnd = false;
  std::shared_ptr<Timer> shakeTimer;
};
