#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace engine {

enum class LogKind { Info, Warning, Assertion, Error, Exception };

struct LogEntry {
  std::string message;
  std::string stack;  // empty for plain lines
  LogKind kind;
};

// The one console, callable from any thread. Lines go to standard output.
void Log(LogKind kind, std::string_view message, std::string_view stack = {});
inline void Log(std::string_view message) { Log(LogKind::Info, message); }
inline void LogWarning(std::string_view message) { Log(LogKind::Warning, message); }
void LogError(std::string_view message);  // with the present stack

// Off: standard output gets errors only, without colour tags. Listeners hear everything in any case. On at the start.
void SetVerboseConsole(bool verbose);

// Called inside Log, on the thread that logs; `anyThread` false hears the main thread's entries only. Returns
// what takes it away again.
std::function<void()> ListenToLog(std::function<void(const LogEntry&)> listener, bool anyThread);

// The calls that led here, a line each.
std::string StackText();
// The same for the latest `throw` on this thread; for use in a `catch`.
std::string ThrowStackText();

// Runs what belongs to the game: whatever it throws becomes a log entry of kind Exception. False when it threw.
bool Guard(std::string_view where, const std::function<void()>& call);

}  // namespace engine
