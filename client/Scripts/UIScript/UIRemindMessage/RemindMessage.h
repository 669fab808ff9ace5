/*
 * Ties the fade of a notice to its node: enabling starts it and disabling kills it, so no fade
 * outlives its showing.
 */
#pragma once

#include <string>

#include "engine/draw/Label.h"
#include "engine/motion/Tween.h"

// One notice.
class RemindMessage : public engine::Component {
 public:
  engine::Ref<engine::Label> content;
  float vanishTime = 5;

  void SetMessage(const std::string& text);
  void OnEnable() override { MoveAndVanish(); }
  void OnDisable() override { mySequence.Kill(); }

 private:
  void MoveAndVanish();
  void OnComplete();
  engine::Tween mySequence;
};
