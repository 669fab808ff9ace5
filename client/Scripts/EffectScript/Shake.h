#pragma once

#include "engine/base/Math.h"
#include "engine/base/Object.h"
#include "engine/scene/Component.h"

// Jolts a node for 45 frames, ever less, when `attack` is set.
class Shake : public engine::Component {
 public:
  bool attack = false;                           // until it is over
  engine::Ref<engine::Node> CacheRectTransform;  // the own node unless the template names another

  void Awake() override;
  void OnEnable() override;
  void Update() override;
  void OnDisable() override;

 private:
  static constexpr float vibrationCoefficient = 7;
  engine::Vector2 cacheUIPos;  // at rest
  float cameraShake = 0;       // how far apart the jolts lie
};
