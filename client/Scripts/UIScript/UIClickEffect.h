#pragma once

#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

// Shows a short effect where the screen is touched, every fifth of a second at most.
class UIClickEffect : public engine::Component {
 public:
  engine::Ref<engine::Node> _clickEffect;

  void Awake() override;
  void LateUpdate() override;
  void ClickEffectPlay(engine::Vector2 pos);
  engine::Node* GetClickEffect();  // null when the last one was shown only just now
  void SetClickEffect(engine::Node* effect);

 private:
  static constexpr size_t MaxNumber = 5;
  std::vector<engine::Ref<engine::Node>> clickEffects;
  double time = 0;
};
