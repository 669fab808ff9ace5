#pragma once

#include <vector>

#include "engine/draw/Label.h"
#include "engine/scene/Node.h"

// The locked shop: a line for each condition, with a mark where it holds.
class SecretShopLockSceneView : public engine::Component {
 public:
  std::vector<engine::Ref<engine::Node>> unlockState;
  std::vector<engine::Ref<engine::Label>> unlockDes;
  engine::Ref<engine::Label> words;

  void Awake() override;
  void OnEnable() override;
};

class SecretShopUnlockSceneView : public engine::Component {
 public:
  engine::Ref<engine::Label> words;

  void Awake() override;
};
