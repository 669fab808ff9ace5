#pragma once

#include <functional>
#include <memory>

#include "client/FrameWork/FrameTools/Singleton/MonoSingleton.h"

class FileLogOutput;

namespace Framework {

// Copies all that is logged, from its first moment until the game quits, into the run's log file.
class LogSystem : public MonoSingleton<LogSystem> {
 public:
  void Init();

  void Awake() override;
  void OnApplicationQuit() override;
  void OnDestroy() override;

 private:
  std::shared_ptr<FileLogOutput> output;  // null when there can be no file
  std::function<void()> stopListening;
  bool isInit = false;
};

}  // namespace Framework

using Framework::LogSystem;
