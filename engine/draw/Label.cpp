#include "engine/draw/Label.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/draw/Font.h"
#include "engine/draw/RichText.h"
#include "engine/scene/Node.h"
#include "engine/scene/Type.h"

COMPONENT(engine::Label, engine::Graphic, FIELD(text), FIELD(fontSize), FIELD(rich), FIELD(wrap), FIELD(shrink),
          FIELD(bold), FIELD(align), FIELD(verticalAlign), FIELD(outline), FIELD(pictures))

namespace engine {

namespace {

constexpr int smallest = 24;  // what can still be read on a small phone

bool IsWide(char32_t c) { return c >= 0x2e80; }
bool ClosesLine(char32_t c) {
  return std::u32string_view(U"，。！？、；：）」』】》”’…—,.!?;:)%").find(c) != std::u32string_view::npos;
}
bool OpensLine(char32_t c) { return std::u32string_view(U"（「『【《“‘(").find(c) != std::u32string_view::npos; }

// The last place, up to `end`, where the text may go on in the next line; 0 when there is none.
size_t LastBreak(std::string_view text, size_t end) {
  size_t found = 0;
  std::string_view rest = text;
  char32_t before = TakeCharacter(rest);
  while (!rest.empty() && text.size() - rest.size() <= end) {
    const size_t place = text.size() - rest.size();
    const char32_t after = TakeCharacter(rest);
    const bool between =
        before == ' ' || ((IsWide(before) || IsWide(after)) && !ClosesLine(after) && !OpensLine(before));
    if (between && after != ' ') found = place;
    before = after;
  }
  return found;
}

int CountCharacters(std::string_view text) {
  int count = 0;
  for (; !text.empty(); ++count) TakeCharacter(text);
  return count;
}

// The text's first characters, and "…".
std::vector<TextSpan> CutAfter(const std::vector<TextSpan>& spans, int characters) {
  std::vector<TextSpan> kept;
  for (const TextSpan& span : spans) {
    kept.push_back(span);
    characters -= span.characters;
    if (characters >= 0) continue;
    TextSpan& mark = kept.back();
    std::string_view rest = mark.text;
    for (int i = 0; mark.kind == TextSpan::Kind::Letters && i < span.characters + characters; ++i) TakeCharacter(rest);
    mark.text.resize(mark.text.size() - rest.size());
    mark.text += "…";
    mark.characters += characters + 1;
    mark.kind = TextSpan::Kind::Letters;
    break;
  }
  return kept;
}

std::vector<TextSpan> Read(const std::string& text, const TextSpan& style, bool tags) {
  constexpr int most = 5000;  // that a label shows
  auto spans = ReadRichText(text, style, tags);
  return text.size() > most ? CutAfter(spans, most) : spans;
}

// Spans put into lines; all lengths are pixels of the real screen.
class TextLines {
 public:
  struct Piece {
    const TextSpan* span;
    std::string_view text;
    std::shared_ptr<const Sprite> picture;
    int x;
    int width;
    int firstCharacter;
  };
  struct Line {
    std::vector<Piece> pieces;
    int width = 0;
    int height = 0;
    int ascent = 0;
  };
  std::vector<Line> lines;
  int width = 0;
  int height = 0;
  int characters = 0;

  // `limit` is the width at which lines break; 0 breaks none. What comes more than a line below `room` is left out.
  TextLines(const std::vector<TextSpan>& spans, const TextSpan& style, const Atlas* pictures, float scale, int limit,
            int room = std::numeric_limits<int>::max())
      : lines(1), pictures(pictures), scale(scale), limit(limit), room(room) {
    Grow(FontOf(style));
    for (const TextSpan& span : spans) Add(span);
    for (const Line& line : lines) {
      width = std::max(width, line.width);
      height += line.height;
    }
  }

  Font FontOf(const TextSpan& span) const {
    return {std::max(static_cast<int>(std::lround(span.size * scale)), 1), span.bold, 0};
  }

 private:
  void Grow(const Font& font) {
    Line& line = lines.back();
    line.height = std::max(line.height, font.LineHeight());
    line.ascent = std::max(line.ascent, font.Ascent());
  }

  void NextLine(const Font& font) {
    room -= lines.back().height;
    lines.emplace_back();
    Grow(font);
  }

  void Add(const TextSpan& span) {
    if (room < 0) return;
    const Font font = FontOf(span);
    switch (span.kind) {
      case TextSpan::Kind::Letters: AddLetters(span, font); break;
      case TextSpan::Kind::Emoji: AddPicture(span, font, font.DrawEmoji(span.text), 1); break;
      case TextSpan::Kind::Picture:
        if (pictures && span.picture >= 0 && span.picture < static_cast<int>(pictures->sprites.size())) {
          const auto& picture = pictures->sprites[span.picture];
          AddPicture(span, font, picture, static_cast<float>(font.size) * 1.2f / picture->area.height);
        }
        break;
      case TextSpan::Kind::Gap:
        lines.back().width += ToInteger<int>(std::clamp(span.gap, -100.0f, 100.0f) * static_cast<float>(font.size));
        break;
      case TextSpan::Kind::Break: NextLine(font); break;
    }
    if (span.kind != TextSpan::Kind::Letters) characters += span.characters;
  }

  void AddPicture(const TextSpan& span, const Font& font, std::shared_ptr<const Sprite> picture, float size) {
    if (!picture) return;
    const int width = static_cast<int>(std::lround(picture->area.width * size));
    if (limit && lines.back().width + width > limit && !lines.back().pieces.empty()) NextLine(font);
    Put({&span, {}, std::move(picture), 0, width, characters}, font);
  }

  void AddLetters(const TextSpan& span, const Font& font) {
    std::string_view rest = span.text;
    while (!rest.empty() && room >= 0) {
      const size_t fitting = limit ? font.Fitting(rest, limit - lines.back().width) : rest.size();
      if (fitting == rest.size()) {
        Put({&span, rest, nullptr, 0, font.Width(rest), characters}, font);
        characters += CountCharacters(rest);
        return;
      }
      size_t end = LastBreak(rest, fitting);
      std::string_view others = rest;
      const char32_t first = TakeCharacter(others);
      // Where a span begins with a mark that closes a line, this may hang over the edge.
      if (end == 0 && (lines.back().pieces.empty() || ClosesLine(first))) {
        end = std::max(fitting, rest.size() - others.size());
      }
      if (end > 0) {
        const std::string_view shown = rest.substr(0, rest.find_last_not_of(' ', end - 1) + 1);
        Put({&span, shown, nullptr, 0, font.Width(shown), characters}, font);
        characters += CountCharacters(rest.substr(0, end));
        rest.remove_prefix(end);
      }
      if (!rest.empty()) NextLine(font);
    }
  }

  void Put(Piece piece, const Font& font) {
    Grow(font);
    Line& line = lines.back();
    piece.x = line.width;
    line.width += piece.width;
    line.pieces.push_back(std::move(piece));
  }

  const Atlas* pictures;
  float scale;
  int limit;
  int room;
};

// A text in lines that fit a rectangle of so many pixels.
class FittedText {
 public:
  FittedText(std::vector<TextSpan> text, const TextSpan& style, const Atlas* pictures, float scale, int width,
             int height, bool wrap, bool shrink)
      : spans(std::move(text)),
        style(style),
        pictures(pictures),
        scale(scale),
        width(width),
        height(height),
        limit(wrap ? std::max(width, 1) : 0),
        room(shrink ? height : std::numeric_limits<int>::max()),
        lines(Arrange()) {
    if (shrink) Shrink();
    JoinLoneLetter();
  }
  FittedText(const FittedText&) = delete;  // the lines point into the spans

  const TextLines& Lines() const { return lines; }
  float LetterSize() const { return style.size; }
  bool WasCut() const { return wasCut; }

 private:
  TextLines Arrange() const { return TextLines(spans, style, pictures, scale, limit, room); }
  bool Fits() const { return lines.lines.size() == 1 || lines.height <= height; }

  // Smaller letters first, then lines that wrap, then a cut.
  void Shrink() {
    float least = style.size;  // a tag may have made some letters smaller
    for (const TextSpan& span : spans) least = std::min(least, span.size);
    while (least > smallest && (lines.width > width || lines.height > height)) {
      const float smaller = std::max(std::floor(least * 0.93f), static_cast<float>(smallest));
      for (TextSpan& span : spans) span.size *= smaller / least;
      style.size *= smaller / least;
      least = smaller;
      lines = Arrange();
    }
    if (lines.width > width) {
      limit = std::max(width, 1);
      lines = Arrange();
    }
    wasCut = !Fits();
    if (wasCut) Cut();
  }

  void Cut() {
    const auto whole = std::move(spans);
    const auto cutAfter = [&](int characters) {
      spans = CutAfter(whole, characters);
      lines = Arrange();
      return Fits();
    };
    int most = 0;
    for (int tooMany = lines.characters; tooMany - most > 1;) {
      const int middle = (most + tooMany) / 2;
      (cutAfter(middle) ? most : tooMany) = middle;
    }
    cutAfter(most);
  }

  // A last line of one letter gets company from the line above.
  void JoinLoneLetter() {
    const int letter = static_cast<int>(std::ceil(style.size * scale));
    if (lines.lines.size() == 1 || lines.lines.back().width > 2 * letter + 2 || limit <= 6 * letter) return;
    limit -= 2 * letter;
    if (TextLines narrower = Arrange(); narrower.lines.size() == lines.lines.size()) lines = std::move(narrower);
  }

  std::vector<TextSpan> spans;
  TextSpan style;
  const Atlas* pictures;
  float scale;
  int width;
  int height;
  int limit;
  int room;
  bool wasCut = false;
  TextLines lines;
};

// Adds the lines' pictures to a mesh.
class TextPainter {
 public:
  TextPainter(Mesh& mesh, const TextLines& text, Vector2 corner, float scale, int visible)
      : mesh(mesh), text(text), corner(corner), scale(scale), visible(visible) {}

  void Paint(int left, int top, const TextLines::Line& line, int outline, const Color* outlineColor) {
    for (const auto& piece : line.pieces) {
      const int shown = visible < 0 ? piece.span->characters : visible - piece.firstCharacter;
      if (shown <= 0) return;
      if (piece.picture) {
        if (outlineColor) continue;
        const float height = static_cast<float>(piece.width) * piece.picture->area.height / piece.picture->area.width;
        const Vector2 size{static_cast<float>(piece.width), std::round(height)};
        const int y = top + (line.height - static_cast<int>(size.y)) / 2;
        Add(piece.picture, left + piece.x, y, size, 1, {1, 1, 1, piece.span->color.a});
        continue;
      }
      Font font = text.FontOf(*piece.span);
      const int y = top + line.ascent - font.Ascent();
      font.outline = outline;
      const auto drawn = font.Draw(piece.text);
      if (!drawn.picture) continue;
      const Vector2 size = drawn.picture->area.Size();
      Add(drawn.picture, left + piece.x + drawn.x, y + drawn.y, size, Share(piece, font, shown, size.x),
          outlineColor ? *outlineColor * Color{1, 1, 1, piece.span->color.a} : piece.span->color);
    }
  }

 private:
  // How much of the picture the first letters take.
  static float Share(const TextLines::Piece& piece, const Font& font, int shown, float width) {
    std::string_view rest = piece.text;
    for (int i = 0; i < shown && !rest.empty(); ++i) TakeCharacter(rest);
    if (rest.empty()) return 1;
    const int end = font.Width(piece.text.substr(0, piece.text.size() - rest.size()));
    return std::min(static_cast<float>(end) / width, 1.0f);
  }

  void Add(std::shared_ptr<const Sprite> picture, int x, int y, Vector2 size, float share, Color color) {
    mesh.Use(std::move(picture));
    size.x = std::round(size.x * share);
    mesh.AddQuad({corner.x + static_cast<float>(x) / scale, corner.y - (static_cast<float>(y) + size.y) / scale,
                  size.x / scale, size.y / scale},
                 color, {0, 0, share, 1});
  }

  Mesh& mesh;
  const TextLines& text;
  Vector2 corner;  // the rectangle's top left
  float scale;
  int visible;
};

}  // namespace

const char* const* EnumNames(Align) {
  static const char* const names[] = {"Left", "Center", "Right", nullptr};
  return names;
}
const char* const* EnumNames(VerticalAlign) {
  static const char* const names[] = {"Top", "Middle", "Bottom", nullptr};
  return names;
}

void Label::SetText(std::string value) {
  SetVisibleCharacters(-1);
  if (value == text) return;
  text = std::move(value);
  MarkDirty();
}

void Label::SetFontSize(int value) {
  if (value == fontSize) return;
  fontSize = value;
  MarkDirty();
}

void Label::SetVisibleCharacters(int count) {
  if (count == visibleCharacters) return;
  visibleCharacters = count;
  MarkDirty();
}

TextSpan Label::Style() const {
  TextSpan style;
  style.size = static_cast<float>(fontSize);
  style.bold = bold;
  style.color = color;
  return style;
}

int Label::CharacterCount() const {
  int count = 0;
  for (const TextSpan& span : Read(text, Style(), rich)) count += span.characters;
  return count;
}

Vector2 Label::PreferredSize() const {
  const float scale = PixelsPerUnit();
  const auto spans = Read(text, Style(), rich);
  const TextLines free(spans, Style(), pictures.get(), scale, 0);
  const int limit = static_cast<int>(node->Size().x * scale + 0.99f);
  const bool breaks = wrap && limit > 0 && free.width > limit;
  const int height = breaks ? TextLines(spans, Style(), pictures.get(), scale, limit).height : free.height;
  return {static_cast<float>(free.width) / scale, static_cast<float>(height) / scale};
}

std::string Label::Escape(std::string_view text) {
  std::string escaped;
  for (const char c : text) {
    if (c == '<') {
      escaped += "<lt>";
    } else {
      escaped += c;
    }
  }
  return escaped;
}

void Label::Fill(Mesh& mesh) {
  if (text.empty() || visibleCharacters == 0) return;
  const float scale = PixelsPerUnit();
  const Rect place = node->LocalRect();
  // A rectangle made for exactly this text must hold it.
  const int width = static_cast<int>(place.width * scale + 0.99f);
  const int height = static_cast<int>(place.height * scale + 0.99f);
  const FittedText fitted(Read(text, Style(), rich), Style(), pictures.get(), scale, width, height, wrap, shrink);
  drawnFontSize = fitted.LetterSize();
  wasCut = fitted.WasCut();

  const TextLines& lines = fitted.Lines();
  TextPainter painter(mesh, lines, {place.x, place.y + place.height}, scale, visibleCharacters);
  const int outlineWidth = std::max(static_cast<int>(std::lround(drawnFontSize * scale / 14)), 1);
  for (const bool outlines : {true, false}) {
    if (outlines && outline.a == 0) continue;
    int top = static_cast<int>(verticalAlign) * (height - lines.height) / 2;
    for (const auto& line : lines.lines) {
      const int left = static_cast<int>(align) * (width - line.width) / 2;
      painter.Paint(left, top, line, outlines ? outlineWidth : 0, outlines ? &outline : nullptr);
      top += line.height;
    }
  }
}

}  // namespace engine
