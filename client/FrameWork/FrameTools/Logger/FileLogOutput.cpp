#include "client/FrameWork/FrameTools/Logger/FileLogOutput.h"

#include <ctime>
#include <iomanip>
#include <string>
#include <system_error>

#include "client/FrameWork/FrameTools/FormatText.h"

namespace {

std::tm LocalTime() {
  const std::time_t now = std::time(nullptr);
  std::tm local{};
  localtime_r(&now, &local);
  return local;
}

std::string Dashes(int before, const char* title, int after) {
  return std::string(before, '-') + title + std::string(after, '-');
}

}  // namespace

FileLogOutput::FileLogOutput(const std::filesystem::path& dataFolder) {
  const std::tm now = LocalTime();
  const auto path = dataFolder / "Log" /
                    FormatText("{0}_{1}_{2}_{3}_{4}_{5}.txt", now.tm_year + 1900, now.tm_mon + 1, now.tm_mday,
                               now.tm_hour, now.tm_min, now.tm_sec);
  std::filesystem::create_directories(path.parent_path());
  file.open(path, std::ios::binary | std::ios::trunc);
  if (!file) throw std::filesystem::filesystem_error("can't write", path, std::make_error_code(std::errc::io_error));
  thread = std::thread([this] { WriteLog(); });
}

void FileLogOutput::Log(engine::LogEntry entry) {
  const std::lock_guard lock(mutex);
  if (!isRunning) return;
  waiting.push_back(std::move(entry));
  changed.notify_one();
}

void FileLogOutput::Close() {
  {
    const std::lock_guard lock(mutex);
    if (!isRunning) return;
    isRunning = false;
    changed.notify_one();
  }
  thread.join();
  file.close();
}

void FileLogOutput::WriteLog() {
  std::vector<engine::LogEntry> writing;
  std::unique_lock lock(mutex);
  for (;;) {
    changed.wait(lock, [this] { return !waiting.empty() || !isRunning; });
    if (waiting.empty()) return;
    writing.swap(waiting);
    lock.unlock();
    for (const auto& entry : writing) Write(entry);
    writing.clear();
    lock.lock();
  }
}

void FileLogOutput::Write(const engine::LogEntry& entry) {
  const std::tm now = LocalTime();
  const auto stamp = std::put_time(&now, "%Y-%m-%d %H:%M:%S");
  switch (entry.kind) {
    case engine::LogKind::Error:
    case engine::LogKind::Exception:
      file << Dashes(38, "Error", 56) << '\n'
           << stamp << " [E] " << entry.message << "\n\n"
           << entry.stack << '\n'
           << Dashes(37, "Error End", 53) << '\n';
      break;
    case engine::LogKind::Warning: file << stamp << " [W] " << entry.message << '\n' << entry.stack << '\n'; break;
    default: file << stamp << " [I] " << entry.message << '\n';
  }
  file.flush();
}
