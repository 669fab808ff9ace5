#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace server {

// The whole file; empty when there is none.
std::string ReadFile(const std::filesystem::path& file);

// A reader finds the old or the new text and nothing between. Only the owner can read it. Throws an error that names
// the file.
void WriteFile(const std::filesystem::path& file, std::string_view bytes);

// Whether WriteFile waits until the disk has the bytes. Tests switch it off for speed.
inline bool syncsFiles = true;

// Makes a folder and keeps it to one user at a time. Throws when another has it. The lock ends with the process at the
// latest.
class FolderLock {
 public:
  explicit FolderLock(const std::filesystem::path& folder);
  ~FolderLock();
  FolderLock(const FolderLock&) = delete;
  FolderLock& operator=(const FolderLock&) = delete;

 private:
  int descriptor;
};

}  // namespace server
