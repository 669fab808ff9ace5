/*
 * Writes a countdown's seconds as a plain number, ignoring the other two arguments, and resets the
 * scale to 1 when disabled.
 */
#include "client/Scripts/UIScript/UITime/UITime.h"

#include "engine/scene/Type.h"

COMPONENT(UITime, engine::Component, FIELD(rectTransform), FIELD(secondsTxt))

void UITime::InitTime(int32_t time) { secondsTxt->SetText(std::to_string(time)); }

void UITime::RefreshTime(float, int32_t time, bool) { InitTime(time); }

void UITime::OnDisable() {
  if (rectTransform) rectTransform->SetScale(1);
}
