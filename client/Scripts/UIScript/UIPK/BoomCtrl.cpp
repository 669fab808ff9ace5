#include "client/Scripts/UIScript/UIPK/BoomCtrl.h"

#include <algorithm>

#include "engine/base/Time.h"
#include "engine/draw/Image.h"
#include "engine/scene/Type.h"

COMPONENT(BoomCtrl, engine::Component)

void BoomCtrl::Awake() { node->SetScale(size); }

void BoomCtrl::Update() {
  constexpr float holdSeconds = 0.3f;
  constexpr float shrinkPerSecond = 2;
  time += engine::Time::Delta();
  if (time <= holdSeconds) return;
  size -= shrinkPerSecond * engine::Time::Delta();
  node->Get<engine::Image>()->SetColor({1, 1, 1, std::clamp(size, 0.0f, 1.0f)});
  node->SetScale(size);
  if (size <= 0) node->SetActive(false);
}
