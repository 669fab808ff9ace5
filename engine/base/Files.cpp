#include "engine/base/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <fstream>
#include <sstream>

namespace engine {

namespace fs = std::filesystem;

std::optional<std::string> ReadFile(const fs::path& file) {
  std::ifstream stream(file, std::ios::binary);
  if (!stream || fs::is_directory(file)) return std::nullopt;
  std::ostringstream bytes;
  bytes << stream.rdbuf();
  if (stream.bad()) return std::nullopt;
  return std::move(bytes).str();
}

namespace {

[[noreturn]] void Fail(const char* what, const fs::path& file, int error) {
  throw fs::filesystem_error(what, file, std::error_code(error, std::generic_category()));
}

}  // namespace

void WriteFile(const fs::path& file, std::string_view bytes, bool ownerOnly) {
  if (file.has_parent_path()) fs::create_directories(file.parent_path());
  fs::path beside = file;
  beside += ".new";
  const int handle = open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, ownerOnly ? 0600 : 0644);
  if (handle < 0) Fail("can't write", file, errno);
  int error = 0;
  while (!bytes.empty() && !error) {
    const ssize_t written = write(handle, bytes.data(), bytes.size());
    if (written < 0) {
      error = errno == EINTR ? 0 : errno;
    } else {
      bytes.remove_prefix(static_cast<size_t>(written));
    }
  }
  if (!error && fsync(handle) != 0) error = errno;
  close(handle);
  if (error) {
    fs::remove(beside);
    Fail("can't write", file, error);
  }
  fs::rename(beside, file);
}

}  // namespace engine
