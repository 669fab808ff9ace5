#pragma once

#include <memory>
#include <vector>

#include "engine/draw/Graphic.h"

// The pace of a fight in seconds, and its explosions. The battle form's template carries it.
class PKTimeCtrl : public engine::Component {
 public:
  static inline engine::Ref<PKTimeCtrl> Instance;  // the last one that woke

  float ReadyTime = 2;         // before the first round
  float RoundTextTime = 1.5f;  // the banner of each round
  float PetReadyTime = 1;
  float MoveTime = 0.7f;      // the advance
  float AttackTime = 2;       // from the start of the attack to the hit
  float HurtTime = 0;         // from the hit to the knock-back
  float BackMoveTime = 0.5f;  // a survivor's knock-back
  float AttackFlyTime = 1;    // a loser's flight
  float BackTime = 0.5f;      // the walk back
  std::vector<std::shared_ptr<const engine::Sprite>> BoomSpriteList;

  void Awake() override { Instance = this; }
};
