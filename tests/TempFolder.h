#pragma once

#include <unistd.h>

#include <filesystem>
#include <string>

// The path of an empty folder of this process, which is removed with all that is in it.
//
//   const TempFolder folder{"update"};
//   engine::WriteFile(folder / "note.txt", "hello");
class TempFolder : public std::filesystem::path {
 public:
  explicit TempFolder(const std::string& name)
      : path(std::filesystem::temp_directory_path() / ("village-" + name + "-" + std::to_string(getpid()))) {
    std::filesystem::remove_all(*this);  // a killed process with the same id may have left it
    std::filesystem::create_directories(*this);
  }
  TempFolder(const TempFolder&) = delete;
  TempFolder& operator=(const TempFolder&) = delete;
  ~TempFolder() { std::filesystem::remove_all(*this); }
};
