#include "server/files/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <fstream>
#include <iterator>
#include <stdexcept>
#include <system_error>

namespace server {

std::string ReadFile(const std::filesystem::path& file) {
  std::ifstream stream(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(stream), {}};
}

// These three return the error number, or 0.
static int WriteAll(int descriptor, std::string_view bytes) {
  while (!bytes.empty()) {
    const ssize_t written = write(descriptor, bytes.data(), bytes.size());
    if (written < 0 && errno != EINTR) return errno;
    if (written > 0) bytes.remove_prefix(static_cast<size_t>(written));
  }
  return syncsFiles && fsync(descriptor) != 0 ? errno : 0;
}

static int Create(const std::filesystem::path& file, std::string_view bytes) {
  const int descriptor = open(file.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, S_IRUSR | S_IWUSR);
  if (descriptor < 0) return errno;
  const int error = WriteAll(descriptor, bytes);
  return close(descriptor) != 0 && !error ? errno : error;
}

static int Replace(const std::filesystem::path& file, std::string_view bytes) {
  const std::filesystem::path next = file.string() + ".new";
  int error = Create(next, bytes);
  if (!error && rename(next.c_str(), file.c_str()) != 0) error = errno;
  if (error) unlink(next.c_str());
  return error;
}

// A rename is on the disk only when its folder is.
static void SyncFolder(const std::filesystem::path& folder) {
  const int descriptor = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (descriptor < 0) return;
  fsync(descriptor);
  close(descriptor);
}

void WriteFile(const std::filesystem::path& file, std::string_view bytes) {
  std::filesystem::create_directories(file.parent_path());
  if (const int error = Replace(file, bytes)) {
    throw std::system_error(error, std::generic_category(), file.string() + " can't be written");
  }
  if (syncsFiles) SyncFolder(file.parent_path());
}

FolderLock::FolderLock(const std::filesystem::path& folder) {
  std::filesystem::create_directories(folder);
  descriptor = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (descriptor < 0) throw std::system_error(errno, std::generic_category(), folder.string());
  if (flock(descriptor, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;  // some file systems have no locks
  close(descriptor);
  throw std::runtime_error(folder.string() + " is in use: the game is running already");
}

FolderLock::~FolderLock() { close(descriptor); }

}  // namespace server
