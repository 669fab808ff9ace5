#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "client/FrameWork/FrameTools/FormatText.h"

namespace Framework {

enum class DebugColorType : int32_t { Red, Blue, Green, Yellow, Purple, Pink, Cyan };

// The game's lines on the console and in the log file, each with the time of day, from any thread.
//
//   MyLog::LogError("no such building: {0}, level {1}", id, level);
class MyLog {
 public:
  // "HH:mm:ss.fff "
  static std::string GetLogTime();

  static void Log(std::string_view message);
  static void LogWarning(std::string_view message);
  static void LogError(std::string_view message);
  static void LogColor(std::string_view message, DebugColorType colorType);
  static void LogStackInfo(std::string_view message);
  static void LogToSever(std::string_view /*message*/) {}

  // Tests switch it off: every game logs stacks as it quits, and the first one reads all of the program's symbols.
  static inline bool describesStacks = true;

  // A value by itself.
  template <class Value>
  requires std::is_arithmetic_v<Value>
  static void Log(Value value) { Log(ToText(value)); }
  template <class Value>
  requires std::is_arithmetic_v<Value>
  static void LogError(Value value) { LogError(ToText(value)); }

  // With values in place of {0}, {1} …
  template <class First, class... Others>
  static void Log(std::string_view pattern, const First& first, const Others&... others) {
    Log(FormatText(pattern, first, others...));
  }
  template <class First, class... Others>
  static void LogWarning(std::string_view pattern, const First& first, const Others&... others) {
    LogWarning(FormatText(pattern, first, others...));
  }
  template <class First, class... Others>
  static void LogError(std::string_view pattern, const First& first, const Others&... others) {
    LogError(FormatText(pattern, first, others...));
  }
};

}  // namespace Framework

using Framework::DebugColorType;
using Framework::MyLog;
