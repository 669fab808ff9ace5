#include "tables/Utf8.h"

#include <cstdint>
#include <string_view>

namespace QuenmarkConfig {

// Length of the character at the start of the text, or 0 when the bytes there are none.
static size_t CharacterLength(std::string_view text) {
  auto byte = [&](size_t i) -> uint8_t { return i < text.size() ? text[i] : 0; };
  uint8_t first = byte(0), second = byte(1);
  if (first < 0x80) return 1;
  if (first < 0xc2 || first > 0xf4) return 0;
  size_t length = first < 0xe0 ? 2 : first < 0xf0 ? 3 : 4;
  for (size_t i = 1; i < length; ++i) {
    if ((byte(i) & 0xc0) != 0x80) return 0;
  }
  bool isTooLong = (first == 0xe0 && second < 0xa0) || (first == 0xf0 && second < 0x90);
  bool isSurrogate = first == 0xed && second >= 0xa0;
  bool isBeyondLast = first == 0xf4 && second >= 0x90;
  return isTooLong || isSurrogate || isBeyondLast ? 0 : length;
}

void RepairUtf8(std::string& text) {
  for (size_t at = 0; at < text.size();) {
    size_t length = CharacterLength(std::string_view(text).substr(at));
    if (length == 0) {
      text.replace(at, 1, "\uFFFD");
      length = 3;
    }
    at += length;
  }
}

}  // namespace QuenmarkConfig
