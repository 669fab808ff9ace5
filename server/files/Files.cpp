#include "server/files/Files.h"

#include <fstream>
#include <iterator>

namespace server {

std::string ReadFile(const std::filesystem::path& file) {
  std::ifstream stream(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(stream), {}};
}

void WriteFile(const std::filesystem::path& file, std::string_view bytes) {
  std::filesystem::create_directories(file.parent_path());
  const std::filesystem::path next = file.string() + ".new";
  std::ofstream stream;
  stream.exceptions(std::ios::failbit | std::ios::badbit);
  stream.open(next, std::ios::binary | std::ios::trunc);
  std::filesystem::permissions(next, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
  stream << bytes;
  stream.close();
  std::filesystem::rename(next, file);
}

}  // namespace server
