#include "tables/Utf8.h"

#include <cstddef>

namespace {

struct Piece {
  std::size_t length;
  bool valid;
};

// One character, or the longest beginning of one that is broken off.
Piece FirstPiece(std::string_view text) {
  auto byte = [text](std::size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0; };
  const int first = byte(0);
  if (first < 0x80) return {1, true};
  if (first < 0xC2 || first > 0xF4) return {1, false};
  const std::size_t length = first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
  // The second byte is where overlong forms, surrogates and numbers beyond the last character show.
  int low = first == 0xE0 ? 0xA0 : first == 0xF0 ? 0x90 : 0x80;
  int high = first == 0xED ? 0x9F : first == 0xF4 ? 0x8F : 0xBF;
  for (std::size_t i = 1; i < length; ++i) {
    if (byte(i) < low || byte(i) > high) return {i, false};
    low = 0x80;
    high = 0xBF;
  }
  return {length, true};
}

}  // namespace

std::string RepairUtf8(std::string_view text) {
  std::string repaired;
  repaired.reserve(text.size());
  while (!text.empty()) {
    const Piece piece = FirstPiece(text);
    repaired += piece.valid ? text.substr(0, piece.length) : "\uFFFD";
    text.remove_prefix(piece.length);
  }
  return repaired;
}
