#pragma once

#include <functional>

#include "engine/widgets/Pointer.h"

// Hands the touches of its node on to three calls, each of which may be missing.
class UIOnPoint : public engine::Component,
                  public engine::PointerDown,
                  public engine::PointerUp,
                  public engine::PointerExit {
 public:
  std::function<void()> pointerDown;
  std::function<void()> pointerUp;
  std::function<void()> pointerExit;

  void OnPointerDown(const engine::PointerEvent&) override;
  void OnPointerUp(const engine::PointerEvent&) override;
  void OnPointerExit(const engine::PointerEvent&) override;
};
