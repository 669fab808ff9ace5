#pragma once

#include <cstdint>
#include <istream>
#include <string>
#include <string_view>

namespace quor {

// The checksum by which content files are told apart, over bytes that come piece by piece.
class CRC32 {
 public:
  static constexpr uint32_t DefaultPolynomial = 0xEDB88320;  // reflected
  static constexpr uint32_t DefaultSeed = 0xFFFFFFFF;

  CRC32() = default;
  CRC32(uint32_t polynomial, uint32_t seed) : polynomial(polynomial), seed(seed) {}

  void Initialize() { hash = seed; }  // starts over
  void HashCore(std::string_view bytes);
  uint32_t HashFinal() const { return ~hash; }

 private:
  uint32_t polynomial = DefaultPolynomial;
  uint32_t seed = DefaultSeed;
  uint32_t hash = seed;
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
