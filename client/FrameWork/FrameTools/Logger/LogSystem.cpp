#include "client/FrameWork/FrameTools/Logger/LogSystem.h"

#include <filesystem>
#include <memory>
#include <string>
#include <utility>

#include "client/FrameWork/FrameTools/Logger/FileLogOutput.h"
#include "engine/app/App.h"
#include "engine/base/Log.h"

COMPONENT(LogSystem, engine::Component)

namespace Framework {

void LogSystem::Awake() {
  MonoSingleton::Awake();
  if (!Alive()) return;
  std::shared_ptr<FileLogOutput> output;
  try {
    output = std::make_shared<FileLogOutput>(engine::App::Options().dataFolder);
  } catch (const std::filesystem::filesystem_error& error) {
    return MyLog::LogWarning(std::string("no log file: ") + error.what());
  }
  // Another thread may still be inside the listener when it is taken away, so the listener keeps the output.
  stopListening = engine::ListenToLog([output](const engine::LogEntry& entry) { output->Log(entry); }, true);
  ApplicationQuitCallback.Add(nullptr, [output] {
    MyLog::Log("关闭日志写入~~");
    output->Close();
  });
}

void LogSystem::Init() {
  if (!std::exchange(isInit, true)) MyLog::LogColor("LogSystem  初始化", DebugColorType::Yellow);
}

void LogSystem::OnApplicationQuit() {
  MyLog::LogStackInfo("LogSystem OnApplicationQuit");
  MonoSingleton::OnApplicationQuit();
}

// By now all have quit, and whoever couldn't save has said so.
void LogSystem::OnDestroy() {
  ApplicationQuitCallback();
  MyLog::LogStackInfo("LogSystem OnDestroy");
  MonoSingleton::OnApplicationQuit();
  if (stopListening) stopListening();
}

}  // namespace Framework
