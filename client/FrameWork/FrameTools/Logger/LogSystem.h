#pragma once

#include <functional>

#include "client/FrameWork/FrameTools/Singleton/MonoSingleton.h"
#include "engine/base/Event.h"

namespace Framework {

// Copies all that is logged, from its first moment until the game quits, into the run's log file.
class LogSystem : public MonoSingleton<LogSystem> {
 public:
  engine::Event<> ApplicationQuitCallback;  // when all components have quit; the first of them closes the file

  void Init();

  void Awake() override;
  void OnApplicationQuit() override;
  void OnDestroy() override;

 private:
  std::function<void()> stopListening;
  bool isInit = false;
};

}  // namespace Framework

using Framework::LogSystem;
