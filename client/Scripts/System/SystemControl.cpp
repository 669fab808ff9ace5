/*
 * Creates the game's systems one after the other, each with `new`, and puts each pointer into the
 * slot of its type.
 */
#include "client/Scripts/System/SystemControl.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/FrameTools/TypeName.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/System/CounterSystem/CounterSystem.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/TimeSystem/TimeSystem.h"
#include "client/Scripts/System/TitleSystem/TitleSystem.h"

void SystemControl::SystemInit() {
  MyLog::LogColor("system init ", DebugColorType::Yellow);
  // The order counts: the constructor of StagePropertySystem reads the player's record through
  // PlayerSystem, which must stand before it.
  CreateSystem<PlayerSystem, StagePropertySystem, CounterSystem, AdsSystem, TitleSystem, TimeSystem>();
}

template <class... Systems>
void SystemControl::CreateSystem() {
  MyLog::LogWarning("TSystemDefine.ListSystemsDesc 数量 {0}", sizeof...(Systems));
  // Called for the types from left to right. A slot is filled only once the constructor has
  // returned, so a system can use those before it in the list.
  const auto create = [](auto*& system) {
    using System = std::remove_reference_t<decltype(*system)>;
    system = new System;
    MyLog::LogColor("system init class name:" + TypeName<System>(), DebugColorType::Yellow);
  };
  (create(instance<Systems>), ...);
}
