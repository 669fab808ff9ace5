/*
 * Throws a node to random places around its resting position while `attack` is set, in a range
 * that narrows frame by frame.
 */
#include "client/Scripts/EffectScript/Shake.h"

#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "engine/scene/Node.h"
#include "engine/scene/Type.h"

COMPONENT(Shake, engine::Component, OPTIONAL_FIELD(CacheRectTransform))

void Shake::Awake() {
  if (!CacheRectTransform) CacheRectTransform = node;
  cacheUIPos = CacheRectTransform->AnchoredPosition();
}

void Shake::OnEnable() { cameraShake = vibrationCoefficient; }

void Shake::Update() {
  // The range is set back to 7 just while idle, so setting `attack` again during a jolt does not
  // restart it.
  if (!attack) {
    cameraShake = vibrationCoefficient;
    return;
  }
  const engine::Vector2 range{-cameraShake / 2, cameraShake / 2};
  if (CacheRectTransform) CacheRectTransform->SetAnchoredPosition(RandomUtil::RandomPosition(cacheUIPos, range, range));
  // Counts frames, not seconds: 7 divided by 1.1 falls below 0.1 at the 45th time.
  cameraShake /= 1.1f;
  if (cameraShake < 0.1f) attack = false;
}

// The last jolt leaves the node slightly off its place; this puts it back exactly.
void Shake::OnDisable() {
  attack = false;
  if (CacheRectTransform) CacheRectTransform->SetAnchoredPosition(cacheUIPos);
}
