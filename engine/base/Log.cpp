#include "engine/base/Log.h"

#include <cstdio>
#include <map>
#include <memory>
#include <mutex>
#include <thread>

namespace engine {

namespace {

struct Listener {
  std::function<void(const LogEntry&)> call;
  bool anyThread;
};

struct Console {
  std::mutex lock;
  std::map<int, std::shared_ptr<Listener>> listeners;
  int nextListener = 0;
  bool verbose = true;
  const std::thread::id mainThread = std::this_thread::get_id();
};

Console& TheConsole() {
  static auto& console = *new Console;
  return console;
}

[[maybe_unused]] const Console& madeOnTheMainThread = TheConsole();

std::string WithoutColorTags(std::string_view message) {
  std::string text(message);
  for (const char* tag : {"<color=", "</color"}) {
    for (size_t at = text.find(tag); at != std::string::npos; at = text.find(tag, at)) {
      const size_t end = text.find('>', at);
      if (end == std::string::npos) break;
      text.erase(at, end + 1 - at);
    }
  }
  return text;
}

void Print(std::string_view line) {
  std::fwrite(line.data(), 1, line.size(), stdout);
  std::fputc('\n', stdout);
  std::fflush(stdout);
}

}  // namespace

void SetVerboseConsole(bool verbose) {
  const std::lock_guard guard(TheConsole().lock);
  TheConsole().verbose = verbose;
}

void Log(LogKind kind, std::string_view message, std::string_view stack) {
  Console& console = TheConsole();
  std::map<int, std::shared_ptr<Listener>> listeners;
  {
    const std::lock_guard guard(console.lock);
    if (console.verbose || kind > LogKind::Warning) {
      Print(console.verbose ? std::string(message) : WithoutColorTags(message));
      if (kind == LogKind::Exception && !stack.empty()) Print(stack);
    }
    if (console.listeners.empty()) return;
    listeners = console.listeners;
  }
  const bool onMainThread = std::this_thread::get_id() == console.mainThread;
  const LogEntry entry{std::string(message), std::string(stack), kind};
  for (const auto& [id, listener] : listeners) {
    if (listener->anyThread || onMainThread) listener->call(entry);
  }
}

void LogError(std::string_view message) { Log(LogKind::Error, message, StackText()); }

std::function<void()> ListenToLog(std::function<void(const LogEntry&)> call, bool anyThread) {
  Console& console = TheConsole();
  const std::lock_guard guard(console.lock);
  const int id = console.nextListener++;
  console.listeners[id] = std::make_shared<Listener>(Listener{std::move(call), anyThread});
  return [id] {
    const std::lock_guard remove(TheConsole().lock);
    TheConsole().listeners.erase(id);
  };
}

bool Guard(std::string_view where, const std::function<void()>& call) {
  try {
    call();
    return true;
  } catch (const std::exception& error) {
    Log(LogKind::Exception, std::string(where) + ": " + error.what(), ThrowStackText());
    return false;
  }
}

}  // namespace engine
