#pragma once

#include <filesystem>
#include <fstream>

#include "client/Tessaly/Runtime/Core/VFile.h"
#include "client/Tessaly/Runtime/Utility/Utility.h"

namespace quor {

// Copies a file that came with the program, a piece a frame. When it can't be done, nothing is left at the target.
class PackagedCopy {
 public:
  PackagedCopy(const std::filesystem::path& from, const std::filesystem::path& to, const VFile& file);
  // False when it is over.
  bool Go();
  float Progress() const;

 private:
  bool CopyPiece();
  void Place();

  const std::filesystem::path from;
  const std::filesystem::path to;
  const std::filesystem::path unfinished;
  const VFile file;
  std::ifstream source;
  std::ofstream target;
  CRC32 crc;
  int64_t copied = 0;
  bool done = false;
};

}  // namespace quor
