#include "client/FrameWork/FrameTools/Logger/MyLog.h"

#include <chrono>
#include <cstdio>
#include <ctime>

#include "engine/base/Log.h"

namespace Framework {

std::string MyLog::GetLogTime() {
  using namespace std::chrono;
  const auto now = system_clock::now();
  const std::time_t seconds = system_clock::to_time_t(now);
  const auto milliseconds = duration_cast<std::chrono::milliseconds>(now.time_since_epoch()).count() % 1000;
  std::tm local{};
  localtime_r(&seconds, &local);
  char text[32];
  std::snprintf(text, sizeof text, "%02d:%02d:%02d.%03d ", local.tm_hour, local.tm_min, local.tm_sec,
                static_cast<int>(milliseconds));
  return text;
}

void MyLog::Log(std::string_view message) { engine::Log(GetLogTime().append(message)); }
void MyLog::LogWarning(std::string_view message) { engine::LogWarning(GetLogTime().append(message)); }
void MyLog::LogError(std::string_view message) { engine::LogError(GetLogTime().append(message)); }

void MyLog::LogColor(std::string_view message, DebugColorType colorType) {
  static constexpr const char* colors[] = {"#ff0000ff", "#0000ffff", "#008000ff", "#ffff00ff",
                                           "#800080ff", "#F5A9E1",   "#00FFFF"};
  const auto index = static_cast<size_t>(colorType);
  if (index >= std::size(colors)) return engine::LogError("未知的Debug颜色~~~~~");
  engine::Log(FormatText("<color={0}>{1}</color>", colors[index], GetLogTime().append(message)));
}

void MyLog::LogStackInfo(std::string_view message) {
  engine::Log(GetLogTime().append(message).append("Stack Info:").append(describesStacks ? engine::StackText() : ""));
}

}  // namespace Framework
