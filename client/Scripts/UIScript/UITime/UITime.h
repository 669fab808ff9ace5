#pragma once

#include <cstdint>

#include "engine/draw/Label.h"
#include "engine/scene/Node.h"

// Shows the seconds of somebody else's countdown, and is in its full size again whenever it is hidden.
class UITime : public engine::Component {
 public:
  engine::Ref<engine::Node> rectTransform;
  engine::Ref<engine::Label> secondsTxt;

  void InitTime(int32_t time);
  void RefreshTime(float fillValue, int32_t time, bool change = false);
  void OnDisable() override;
};
