/*
 * Aims a gun at a point by moving the crosshair's bone and turning the barrel, and remembers that
 * point for the splash of the next shot.
 */
#include "client/Scripts/UIScript/UIBeautyContest/Combo/TargetController.h"

#include <cmath>
#include <numbers>

#include "engine/motion/Clip.h"
#include "engine/motion/Particles.h"
#include "engine/scene/Type.h"

COMPONENT(TargetController, engine::Component, FIELD(skeletonGraphic), FIELD(boneName), FIELD(barrel), FIELD(muzzle),
          FIELD(effects))

void TargetController::SetCrosshairPos(engine::Vector2 world) {
  target = world;
  skeletonGraphic->SetBonePosition(boneName, skeletonGraphic->FromWorld(world));
  // The barrel rests pointing up, so the angle is taken from the y axis: a target straight above
  // gives 0 degrees, one directly to the right gives -90.
  const engine::Vector2 way = world - barrel->WorldPosition();
  engine::Tween::Rotate(barrel, std::atan2(-way.x, way.y) * 180 / std::numbers::pi_v<float>, 0.1f);
}

void TargetController::ShowShot() {
  if (auto* recoil = barrel->Get<engine::ClipPlayer>()) recoil->Play();
  engine::Node* spray = effects->Spawn("Spray", muzzle);
  engine::Node* splash = effects->Spawn("Splash");
  splash->SetWorldPosition(target);
  for (engine::Node* effect : {spray, splash}) effects->Despawn(effect, effect->Get<engine::Particles>()->duration);
}
