#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/app/App.h"
#include "engine/base/Log.h"
#include "tests/TempFolder.h"

inline std::filesystem::path BuildFolder() {
  return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
}

// An application without a screen, whose data lies in a folder of its own; and so does the content, unless told
// otherwise.
struct Game {
  const TempFolder folder{"test"};

  explicit Game(const std::filesystem::path& content = {}) {
    engine::AppOptions options;
    options.dataFolder = folder;
    options.packageFolder = content.empty() ? folder : content;
    options.headless = true;
    engine::App::Start(options);
  }
  ~Game() { stopListening(); }

  // In frames of a quarter of a second.
  static void Run(double seconds) {
    for (; seconds > 0; seconds -= 0.25) engine::App::Step(0.25f);
  }

  // The first line of each log entry since the last call.
  std::vector<std::string> TakeLog() { return std::exchange(lines, {}); }

 private:
  std::vector<std::string> lines;
  std::function<void()> stopListening = engine::ListenToLog(
      [this](const engine::LogEntry& entry) { lines.push_back(entry.message.substr(0, entry.message.find('\n'))); },
      false);
};
