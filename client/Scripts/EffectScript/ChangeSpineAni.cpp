#include "client/Scripts/EffectScript/ChangeSpineAni.h"

#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "engine/scene/Type.h"

COMPONENT(ChangeSpineAni, engine::Component, FIELD(skeletonGraphic), FIELD(intervalTime.Min), FIELD(intervalTime.Max))

void ChangeSpineAni::StartIdle() {
  Timer::Cancel(timer);
  if (KissDuration() > 0) RandomPlayKiss();
}

void ChangeSpineAni::OnDisable() { Timer::Cancel(timer); }

float ChangeSpineAni::KissDuration() const {
  return skeletonGraphic && skeletonGraphic->data ? skeletonGraphic->data->Length("kiss") : 0;
}

void ChangeSpineAni::RandomPlayKiss() {
  const auto wait = static_cast<float>(RandomUtil::RandomInt(intervalTime.Min, intervalTime.Max));
  timer = Timer::Register(this, wait, [this] { ShowKiss(); });
}

void ChangeSpineAni::ShowKiss() {
  if (!skeletonGraphic) return;
  skeletonGraphic->SetAnimation(0, "kiss", false);
  timer = Timer::Register(this, KissDuration(), [this] { ShowIdle(); });
}

void ChangeSpineAni::ShowIdle() {
  if (!skeletonGraphic) return;
  skeletonGraphic->SetAnimation(0, "idle", true);
  RandomPlayKiss();
}
