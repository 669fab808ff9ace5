#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "engine/widgets/Pointer.h"

// Hands the drags on its node to whoever set `eventFunction`.
class TouchMove : public engine::Component, public engine::PointerDrag {
 public:
  std::function<void(const engine::PointerEvent&)> eventFunction;
  void OnDrag(const engine::PointerEvent& eventData) override {
    if (eventFunction) eventFunction(eventData);
  }
};
