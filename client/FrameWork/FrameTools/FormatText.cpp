#include "client/FrameWork/FrameTools/FormatText.h"

#include <charconv>

namespace {

template <class Float>
std::string FloatToText(Float value) {
  char text[400];  // the longest double has 309 digits before the point
  const auto end = std::to_chars(text, text + sizeof text, value, std::chars_format::fixed).ptr;
  return std::string(text, end);
}

}  // namespace

std::string ToText(bool value) { return value ? "True" : "False"; }
std::string ToText(float value) { return FloatToText(value); }
std::string ToText(double value) { return FloatToText(value); }

std::string FormatTexts(std::string_view pattern, std::initializer_list<std::string> arguments) {
  std::string text;
  for (size_t at = 0; at < pattern.size();) {
    if (pattern[at] == '{') {
      size_t index = 0;
      const char* end = pattern.data() + pattern.size();
      const auto [after, error] = std::from_chars(pattern.data() + at + 1, end, index);
      if (error == std::errc() && after != end && *after == '}' && index < arguments.size()) {
        text += arguments.begin()[index];
        at = after - pattern.data() + 1;
        continue;
      }
    }
    text += pattern[at++];
  }
  return text;
}
