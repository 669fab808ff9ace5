#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

// A stretch of a label's text that is drawn alike.
struct TextSpan {
  enum class Kind { Letters, Emoji, Picture, Gap, Break } kind = Kind::Letters;
  std::string text;
  int picture = 0;  // of the label's own set
  float gap = 0;    // in units of the letters' size
  float size = 0;
  bool bold = false;
  Color color;
  int characters = 0;  // that a player counts
};

// Takes a text apart; `style` gives size, thickness and colour of what no tag changes.
std::vector<TextSpan> ReadRichText(std::string_view text, const TextSpan& style, bool tags);

}  // namespace engine
