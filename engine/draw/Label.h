#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Graphic.h"

namespace engine {

struct TextSpan;

enum class Align { Left, Center, Right };
enum class VerticalAlign { Top, Middle, Bottom };
const char* const* EnumNames(Align);
const char* const* EnumNames(VerticalAlign);

// Text in UTF-8. With `rich`, <color=#RRGGBB>, <size=N>, <b>, <space=Nem> and <sprite index=N> (a picture of
// the label's own set) are read, "\n" begins a line, and unknown tags show as they are. Texts that players
// wrote belong into labels with `rich` off, or through Escape.
class Label : public Graphic {
 public:
  const std::string& Text() const { return text; }
  void SetText(std::string value);
  int FontSize() const { return fontSize; }
  void SetFontSize(int value);
  float DrawnFontSize() const { return drawnFontSize; }  // after shrinking, when it was last drawn
  bool LostText() const { return wasCut && rich; }  // it was cut then, which only a text that a player wrote may be
  // How much room the text wants, known at once after it was set.
  Vector2 PreferredSize() const;
  // Shows this many characters only, tags not counted; less than 0, and the next SetText, shows all.
  void SetVisibleCharacters(int count);
  int CharacterCount() const;

  // The same text with its tags made harmless for a rich label.
  static std::string Escape(std::string_view text);

  void Fill(Mesh& mesh) override;

 private:
  template <class>
  friend struct Fields;
  TextSpan Style() const;  // of what no tag changes
  std::string text;
  int fontSize = 28;
  bool rich = true;
  bool wrap = true;     // breaks lines at the rectangle's width
  bool shrink = false;  // makes the text fit: letters shrink to 24, then it wraps, then it is cut with "…"
  bool bold = false;
  Align align = Align::Center;
  VerticalAlign verticalAlign = VerticalAlign::Middle;
  engine::Color outline{0, 0, 0, 0};
  std::shared_ptr<const Atlas> pictures;
  int visibleCharacters = -1;
  bool wasCut = false;
  float drawnFontSize = 0;
};

}  // namespace engine
