/*
 * Shows a press by shrinking and darkening the button, and passes clicks on to onClick.
 * OnPointerDown stores the resting and the pressed scale; pointer up, pointer exit and disabling
 * all end in ShowReleased, which acts once per press.
 */
#include "engine/widgets/Button.h"

#include "engine/scene/Type.h"

COMPONENT(engine::Button, engine::Component, OPTIONAL_FIELD(image), FIELD(interactable), FIELD(sinks), FIELD(shades))

namespace engine {

namespace {
constexpr float sunkScale = 0.94f;
constexpr float pressedShade = 0.85f;
constexpr float forbiddenShade = 0.55f;
}  // namespace

void Button::Awake() {
  if (!image) image = node->Get<Image>();
  ShowShade();
}

void Button::SetInteractable(bool value) {
  interactable = value;
  ShowShade();
}

void Button::ShowShade() {
  // Not being interactable outranks being pressed: the shade is then 0.55, not 0.85.
  if (image && shades) image->SetShade(!interactable ? forbiddenShade : pressed ? pressedShade : 1);
}

void Button::OnPointerDown(const PointerEvent&) {
  // A second press would take the sunk scale for the resting one and shrink to 0.94 * 0.94 =
  // 0.8836.
  if (pressed || !interactable) return;
  pressed = true;
  restScale = node->Scale();
  pressedScale = sinks ? restScale * sunkScale : restScale;
  node->SetScale(pressedScale);
  ShowShade();
}

// An animation may have taken hold of the scale meanwhile; then it keeps it.
void Button::ShowReleased() {
  if (!pressed) return;
  // Cleared before ShowShade, which reads it.
  pressed = false;
  ShowShade();
  if (node->Scale() == pressedScale) node->SetScale(restScale);
}

void Button::OnDisable() { ShowReleased(); }
void Button::OnPointerUp(const PointerEvent&) { ShowReleased(); }
void Button::OnPointerExit(const PointerEvent&) { ShowReleased(); }

void Button::OnPointerClick(const PointerEvent&) {
  if (interactable && ActiveAndEnabled()) onClick();
}

}  // namespace engine
