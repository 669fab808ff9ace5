#pragma once

#include <cstdint>
#include <istream>
#include <string>
#include <string_view>

namespace quor {

// The checksum by which content files are told apart, over bytes that come piece by piece.
class CRC32 {
 public:
  void HashCore(std::string_view bytes);
  uint32_t HashFinal() const { return hash; }

 private:
  uint32_t hash = 0;
};

// May be called on any thread.
class Utility {
 public:
  // From the stream's present position to its end; 8 lowercase hexadecimal digits.
  static std::string GetCrc32Hash(std::istream& stream);
  static std::string ToHash(uint32_t hash);
  static bool SameHash(std::string_view one, std::string_view other);  // whatever the case of their letters
};

}  // namespace quor
