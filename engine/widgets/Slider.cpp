#include "engine/widgets/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Type.h"

COMPONENT(engine::Slider, engine::Component, FIELD(min), FIELD(max), FIELD(value), FIELD(whole), FIELD(interactable),
          OPTIONAL_FIELD(fill), OPTIONAL_FIELD(handle))

namespace engine {

void Slider::Awake() { Show(); }

void Slider::SetValue(float wanted) {
  if (whole) wanted = std::round(wanted);
  wanted = wanted > min ? std::min(wanted, std::max(min, max)) : min;  // NaN is not above min
  if (wanted == value) return;
  value = wanted;
  Show();
  onChange(value);
}

void Slider::SetMin(float wanted) {
  min = std::isnan(wanted) ? 0 : wanted;
  SetValue(value);
  Show();
}

void Slider::SetMax(float wanted) {
  max = std::isnan(wanted) ? min : wanted;
  SetValue(value);
  Show();
}

void Slider::Show() {
  const float part = max > min ? std::clamp((value - min) / (max - min), 0.0f, 1.0f) : 0;
  if (fill) fill->SetFillAmount(part);
  if (handle) handle->SetAnchors({part, handle->AnchorMin().y}, {part, handle->AnchorMax().y});
}

void Slider::OnPress(const PointerEvent& event) {
  if (interactable) OnDrag(event);
}

void Slider::OnDrag(const PointerEvent& event) {
  const Vector2 place = node->World().Inverse() * Pointer::ScreenToWorld(event.position);
  const Rect rect = node->LocalRect();
  if (interactable && rect.width > 0) SetValue(Lerp(min, max, std::clamp((place.x - rect.x) / rect.width, 0.0f, 1.0f)));
}

}  // namespace engine
