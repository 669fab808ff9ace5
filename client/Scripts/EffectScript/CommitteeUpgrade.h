#pragma once

#include <memory>

#include "engine/scene/Component.h"
#include "engine/scene/Job.h"

namespace quor {
class AssetRequest;
}

// Sits on the effect that plays while the committee changes its stage. At its end, or when it is taken away before,
// the guide goes on and the reward is shown.
class CommitteeUpgrade : public engine::Component {
 public:
  std::shared_ptr<quor::AssetRequest> assetRequest;  // of the effect; set by whoever adds this

  void Awake() override;
  void OnDisable() override { Finish(); }

 private:
  engine::Job Play();
  void Finish();
  bool finished = false;
};
