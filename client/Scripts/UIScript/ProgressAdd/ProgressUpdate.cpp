#include "client/Scripts/UIScript/ProgressAdd/ProgressUpdate.h"

#include <algorithm>

#include "engine/base/Time.h"
#include "engine/scene/Type.h"

COMPONENT(ProgressUpdate, engine::Component, FIELD(image), FIELD(normalColor), FIELD(accelerateColor))

void ProgressUpdate::Update() {
  speed = std::min(speed, 3.0f);
  const float fill = image->FillAmount() + speed * engine::Time::Delta();
  image->SetFillAmount(fill >= 1 ? 0 : fill);
}

void ProgressUpdate::SetImageColor(bool isHaveSupervisor) {
  image->SetColor(isHaveSupervisor ? accelerateColor : normalColor);
}
