#pragma once

#include <condition_variable>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/base/Log.h"

// Writes log entries into a new file of the folder "Log", on a thread of its own, so that nobody who logs waits for
// the disk.
class FileLogOutput {
 public:
  // Throws std::filesystem::filesystem_error when there can be no such file.
  explicit FileLogOutput(const std::filesystem::path& dataFolder);
  ~FileLogOutput() { Close(); }

  // From any thread. After Close it does nothing.
  void Log(engine::LogEntry entry);
  // Returns when all that was logged before is in the file.
  void Close();

 private:
  void WriteLog();
  void Write(const engine::LogEntry& entry);

  std::ofstream file;
  std::mutex mutex;  // guards the next three
  std::condition_variable changed;
  std::vector<engine::LogEntry> waiting;
  bool isRunning = true;
  std::thread thread;
};
