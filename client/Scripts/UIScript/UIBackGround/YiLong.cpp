/*
 * Plays a background figure's clips "idle_1" to "idle_4" in an endless coroutine, with both waits
 * taken from one row of the general settings.
 */
#include "client/Scripts/UIScript/UIBackGround/YiLong.h"

#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "engine/motion/Figure.h"
#include "engine/scene/Type.h"
#include "tables/GeneralTables.h"

COMPONENT(YiLong, engine::Component)

void YiLong::Awake() {
  const auto& settings = ConfigHelper::General(QuenmarkConfig::GeneralType::BigDino);
  engine::Job::Start(StartAnimation(this, settings.Int_Arg1, settings.Int_Arg2));
}

engine::Job YiLong::StartAnimation(engine::Ref<YiLong> self, int32_t intervalTime, int32_t startDailyTime) {
  constexpr int32_t moments = 4;
  while (true) {
    co_await engine::Seconds(startDailyTime);
    for (int32_t index = 1; index <= moments; ++index) {
      co_await engine::Seconds(intervalTime);
      // The component can be destroyed during a wait, so the reference is tested before it is
      // used, and a dead one ends the loop.
      if (!self) co_return;
      auto* figure = self->node->Get<engine::Figure>();
      figure->startClip = "idle_" + std::to_string(index);
      figure->Initialize(true);
    }
  }
}
