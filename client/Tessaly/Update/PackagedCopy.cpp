#include "client/Tessaly/Update/PackagedCopy.h"

#include <algorithm>
#include <stdexcept>
#include <string>

#include "engine/base/Log.h"

namespace quor {

namespace fs = std::filesystem;

PackagedCopy::PackagedCopy(const fs::path& from, const fs::path& to, const VFile& file)
    : from(from), to(to), unfinished(to.string() + ".new"), file(file) {
  engine::Guard("packaged file", [&] { done = fs::exists(to) && file.Matches(to); });
}

bool PackagedCopy::Go() {
  if (done) return false;
  bool goesOn = false;
  if (engine::Guard("packaged file", [&] { goesOn = CopyPiece(); })) return goesOn;
  std::error_code ignored;
  fs::remove(unfinished, ignored);
  fs::remove(to, ignored);
  return false;
}

bool PackagedCopy::CopyPiece() {
  constexpr int64_t longest = 4 << 20;
  if (!source.is_open()) {
    source.open(from, std::ios::binary);
    target.open(unfinished, std::ios::binary);
  }
  char buffer[64 << 10];
  for (const int64_t end = std::min(copied + longest, file.len); copied < end;) {
    const int64_t length = std::min<int64_t>(sizeof buffer, end - copied);
    if (!source.read(buffer, length)) throw std::runtime_error(from.string() + ": ends too early");
    if (!target.write(buffer, length)) throw std::runtime_error(unfinished.string() + ": cannot be written");
    crc.HashCore({buffer, static_cast<size_t>(length)});
    copied += length;
  }
  if (copied < file.len) return true;
  Place();
  return false;
}

void PackagedCopy::Place() {
  target.close();
  if (!target) throw std::runtime_error(unfinished.string() + ": cannot be written");
  if (!Utility::SameHash(Utility::ToHash(crc.HashFinal()), file.hash)) {
    throw std::runtime_error(from.string() + ": is damaged");
  }
  fs::rename(unfinished, to);
}

float PackagedCopy::Progress() const {
  return file.len > 0 ? static_cast<float>(copied) / static_cast<float>(file.len) : 1;
}

}  // namespace quor
