#include "client/FrameWork/UIExtension/UIOnPoint.h"

#include "engine/scene/Type.h"

COMPONENT(UIOnPoint, engine::Component)

namespace {

// A call may replace itself while it runs.
void Call(std::function<void()> call) {
  if (call) call();
}

}  // namespace

void UIOnPoint::OnPointerDown(const engine::PointerEvent&) { Call(pointerDown); }
void UIOnPoint::OnPointerUp(const engine::PointerEvent&) { Call(pointerUp); }
void UIOnPoint::OnPointerExit(const engine::PointerEvent&) { Call(pointerExit); }
