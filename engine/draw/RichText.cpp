/*
 * Splits a label's text into spans, each drawn in a single style. A loop eats the text from the
 * front: a tag may change the style or add a span, a line break or an emoji becomes a span of its
 * own, and other characters gather in the last span of letters. Open tags are kept as a stack of
 * styles, so that a closing tag finds what to go back to. Whatever is not understood as a tag
 * shows as ordinary text.
 */
#include "engine/draw/RichText.h"

#include <cstdlib>

#include "engine/draw/Font.h"

namespace engine {

namespace {

// The quick way past most letters: a picture character takes several bytes.
bool IsPlain(std::string_view text) {
  // Two bytes are tested because a keycap emoji starts with a plain digit; a place past the end
  // counts as plain.
  const auto one = [&](size_t i) { return i >= text.size() || static_cast<unsigned char>(text[i]) < 0x80; };
  return one(0) && one(1);
}

class TextReader {
 public:
  TextReader(const TextSpan& style, bool tags) : tags(tags), styles{style} {}

  std::vector<TextSpan> Read(std::string_view text) {
    while (!text.empty()) {
      if (text[0] == '<' && tags && ReadTag(text)) continue;
      if (text[0] == '\n') {
        Add(TextSpan::Kind::Break, 1);
        text.remove_prefix(1);
      } else if (const size_t length = IsPlain(text) ? 0 : Font::EmojiLength(text)) {
        Add(TextSpan::Kind::Emoji, 1).text = text.substr(0, length);
        text.remove_prefix(length);
      } else {
        std::string_view rest = text;
        TakeCharacter(rest);
        AddLetter(text.substr(0, text.size() - rest.size()));
        text = rest;
      }
    }
    return std::move(spans);
  }

 private:
  TextSpan& Add(TextSpan::Kind kind, int characters) {
    spans.push_back(styles.back());
    spans.back().kind = kind;
    spans.back().characters = characters;
    joins = false;
    return spans.back();
  }

  void AddLetter(std::string_view letter) {
    if (!joins) Add(TextSpan::Kind::Letters, 0);
    joins = true;
    spans.back().text += letter;
    ++spans.back().characters;
  }

  // False for what is no tag: it shows as it is.
  bool ReadTag(std::string_view& text) {
    const size_t end = text.find('>');
    if (end == std::string_view::npos) return false;
    const std::string_view tag = text.substr(1, end - 1);
    if (!Obey(tag)) return false;
    text.remove_prefix(end + 1);
    return true;
  }

  bool Obey(std::string_view tag) {
    if (tag == "lt") return AddLetter("<"), true;
    if (tag == "/color" || tag == "/size" || tag == "/b") return Close(tag.substr(1));
    TextSpan style = styles.back();
    if (tag == "b") {
      style.bold = true;
    } else if (tag.starts_with("color=")) {
      Color color;
      if (!ParseColor(tag.substr(6), color)) return false;
      // Measured against the label's own alpha, not the enclosing tag's, so nested colours do not
      // fade twice: 0.5 for the label and 0.8 here give 0.4.
      color.a *= styles.front().color.a;
      style.color = color;
    } else if (tag.starts_with("size=")) {
      const float size = Number(tag.substr(5));
      // Also refuses NaN, and the 0 that Number gives for a text without a number.
      if (!(size > 0)) return false;
      style.size = std::min(size, 400.0f);
    } else if (tag.starts_with("space=") && tag.ends_with("em")) {
      Add(TextSpan::Kind::Gap, 0).gap = Number(tag.substr(6));
      return true;
    } else if (tag.starts_with("sprite index=")) {
      Add(TextSpan::Kind::Picture, 1).picture = ToInteger<int>(Number(tag.substr(13)));
      return true;
    } else {
      return false;
    }
    styles.push_back(style);
    opened.push_back(tag.substr(0, tag.find('=')));
    joins = false;
    return true;
  }

  // The nearest open tag of this name ends; one that was never opened is passed over.
  bool Close(std::string_view name) {
    for (size_t i = opened.size(); i-- > 0;) {
      if (opened[i] != name) continue;
      // Styles opened later inherited the value that now ends, and none of them set it anew, as
      // this is the nearest tag of the name. After b, size=40 and /b the size stays 40 while bold
      // goes back.
      for (size_t later = i + 1; later < styles.size(); ++later) {
        if (name == "color") styles[later].color = styles[i].color;
        if (name == "size") styles[later].size = styles[i].size;
        if (name == "b") styles[later].bold = styles[i].bold;
      }
      opened.erase(opened.begin() + static_cast<int>(i));
      styles.erase(styles.begin() + static_cast<int>(i) + 1);
      joins = false;
      break;
    }
    return true;
  }

  static float Number(std::string_view text) { return std::strtof(std::string(text).c_str(), nullptr); }

  bool tags;
  bool joins = false;  // the next letter belongs to the last span
  // Starts with the label's style and has one more entry than opened: styles[i + 1] came with
  // opened[i].
  std::vector<TextSpan> styles;
  // Views into the text given to Read, which must outlive them.
  std::vector<std::string_view> opened;
  std::vector<TextSpan> spans;
};

}  // namespace

std::vector<TextSpan> ReadRichText(std::string_view text, const TextSpan& style, bool tags) {
  return TextReader(style, tags).Read(text);
}

}  // namespace engine
