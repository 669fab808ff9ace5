#include "client/Scripts/UIScript/UIClickEffect.h"

#include "client/FrameWork/Timer/Timer.h"
#include "engine/base/Time.h"
#include "engine/scene/Node.h"
#include "engine/scene/Type.h"
#include "engine/widgets/Pointer.h"

COMPONENT(UIClickEffect, engine::Component, FIELD(_clickEffect))

void UIClickEffect::Awake() { clickEffects = {_clickEffect}; }

void UIClickEffect::LateUpdate() {
  if (engine::Pointer::WentDown()) ClickEffectPlay(engine::Pointer::ScreenToWorld(engine::Pointer::Position()));
}

void UIClickEffect::ClickEffectPlay(engine::Vector2 pos) {
  engine::Node* effect = GetClickEffect();
  if (!effect) return;
  effect->SetParent(node);
  effect->SetLocalPosition(pos);
  Timer::Register(this, 0.5f, [this, shown = engine::Ref<engine::Node>(effect)] { SetClickEffect(shown); });
}

engine::Node* UIClickEffect::GetClickEffect() {
  if (engine::Time::Now() - time < 0.2) return nullptr;
  time = engine::Time::Now();
  if (clickEffects.empty()) return _clickEffect ? _clickEffect->Clone(node) : nullptr;
  engine::Node* effect = clickEffects.front();
  clickEffects.erase(clickEffects.begin());
  if (effect) effect->SetActive(true);
  return effect;
}

void UIClickEffect::SetClickEffect(engine::Node* effect) {
  if (!effect) return;
  if (clickEffects.size() > MaxNumber) {
    effect->Destroy();
    return;
  }
  clickEffects.emplace_back(effect);
  effect->SetActive(false);
}
