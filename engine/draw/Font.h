#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/Graphic.h"

namespace engine {

// The game's letters. All lengths are pixels of the real screen, so that text is as sharp as the screen allows.
struct Font {
  int size = 28;
  bool bold = false;
  int outline = 0;  // more than 0: the letters' surroundings of this width in place of the letters

  int Ascent() const;
  int LineHeight() const;
  int Width(std::string_view text) const;
  size_t Fitting(std::string_view text, int width) const;  // how many bytes of it fit

  // White letters in one picture; `x` and `y` lead to its top left corner from the left end of the line's top.
  // The same text gives the same picture for as long as somebody holds it.
  struct Drawn {
    std::shared_ptr<const Sprite> picture;  // null when there is nothing to see
    int x = 0;
    int y = 0;
  };
  Drawn Draw(std::string_view text) const;
  std::shared_ptr<const Sprite> DrawEmoji(const std::string& emoji) const;

  // The bytes of the picture character at the beginning of a text, joined ones as a whole; 0 when it is a letter.
  static size_t EmojiLength(std::string_view text);
};

// Takes the first character off a text in UTF-8; damaged bytes count as one character each.
char32_t TakeCharacter(std::string_view& text);

}  // namespace engine
