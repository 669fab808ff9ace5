#include "client/Tessaly/Runtime/Utility/Utility.h"

#include <zlib.h>

#include <algorithm>
#include <array>
#include <cctype>
#include <cstdio>
#include <stdexcept>

namespace quor {

void CRC32::HashCore(std::string_view bytes) {
  if (polynomial == DefaultPolynomial) {  // the only one that zlib knows; it takes and gives the finished value
    hash = ~static_cast<uint32_t>(crc32_z(~hash, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
    return;
  }
  for (const unsigned char byte : bytes) {
    hash ^= byte;
    for (int bit = 0; bit < 8; ++bit) hash = (hash >> 1) ^ (hash & 1 ? polynomial : 0);
  }
}

std::string Utility::GetCrc32Hash(std::istream& stream) {
  CRC32 crc;
  std::array<char, 1 << 16> block;
  do {
    stream.read(block.data(), block.size());
    crc.HashCore({block.data(), static_cast<size_t>(stream.gcount())});
  } while (stream);
  if (stream.bad() || !stream.eof()) throw std::runtime_error("a file cannot be read to its end");
  return ToHash(crc.HashFinal());
}

std::string Utility::ToHash(uint32_t hash) {
  char text[9];
  std::snprintf(text, sizeof text, "%08x", hash);
  return text;
}

bool Utility::SameHash(std::string_view one, std::string_view other) {
  return std::equal(one.begin(), one.end(), other.begin(), other.end(),
                    [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); });
}

}  // namespace quor
