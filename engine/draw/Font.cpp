#include "engine/draw/Font.h"

#include <SDL_ttf.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <stdexcept>
#include <unordered_map>
#include <vector>

#include "engine/draw/Pixel.h"

namespace engine {

namespace {

constexpr const char* letters = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";
constexpr const char* emojis = "/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf";
constexpr int emojiSize = 109;  // the only one that the font has

struct Bytes {
  void* start = nullptr;
  int length = 0;
};

// Only what is looked at comes into memory, once for all sizes.
Bytes Map(const char* path) {
  const int file = open(path, O_RDONLY | O_CLOEXEC);
  struct stat about {};
  if (file < 0 || fstat(file, &about) != 0) throw std::runtime_error(std::string("there is no font ") + path);
  void* start = mmap(nullptr, static_cast<size_t>(about.st_size), PROT_READ, MAP_PRIVATE, file, 0);
  close(file);
  if (start == MAP_FAILED) throw std::runtime_error(std::string("the font can't be read: ") + path);
  return {start, static_cast<int>(about.st_size)};
}

TTF_Font* Open(const Bytes& bytes, int size) {
  if (!TTF_WasInit()) TTF_Init();
  TTF_Font* font = TTF_OpenFontRW(SDL_RWFromConstMem(bytes.start, bytes.length), 1, size);
  if (!font) throw std::runtime_error(std::string("the font can't be opened: ") + TTF_GetError());
  return font;
}

// Each size and outline is a face of some 300 KB, so the least recently used are closed.
TTF_Font* Letters(const Font& font) {
  constexpr size_t manyFaces = 48;
  struct Face {
    std::pair<int, int> key;
    TTF_Font* font;
  };
  static auto& faces = *new std::vector<Face>;  // the latest first
  const std::pair key{font.size, font.outline};
  auto found = std::ranges::find(faces, key, &Face::key);
  if (found == faces.end()) {
    static const Bytes bytes = Map(letters);
    TTF_Font* const opened = Open(bytes, std::max(font.size, 1));
    TTF_SetFontHinting(opened, TTF_HINTING_LIGHT_SUBPIXEL);
    if (font.outline) TTF_SetFontOutline(opened, font.outline);
    if (faces.size() == manyFaces) {
      TTF_CloseFont(faces.back().font);
      faces.pop_back();
    }
    found = faces.insert(faces.end(), {key, opened});
  }
  std::rotate(faces.begin(), found, found + 1);
  return faces.front().font;
}

TTF_Font* Emojis() {
  static TTF_Font* font = Open(Map(emojis), emojiSize);
  return font;
}

// How much wider the strokes of bold letters are.
int Thickness(const Font& font) { return font.bold ? std::max((font.size + 11) / 22, 1) : 0; }

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

uint32_t* Row(const Surface& surface, int y) {
  return reinterpret_cast<uint32_t*>(static_cast<char*>(surface->pixels) + static_cast<size_t>(y) * surface->pitch);
}

bool IsEmptyRow(const Surface& surface, int y) {
  const uint32_t* row = Row(surface, y);
  return std::all_of(row, row + surface->w, [](uint32_t pixel) { return pixel >> 24 == 0; });
}

// The mean of all pixels that fall into each new one, weighted by their opacity.
std::shared_ptr<const Texture> Shrunk(const Surface& from, int width, int height) {
  std::vector<uint32_t> pixels;
  pixels.reserve(static_cast<size_t>(width) * height);
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      uint32_t sum[4] = {};
      uint32_t count = 0;
      for (int fromY = y * from->h / height; fromY < std::max((y + 1) * from->h / height, 1); ++fromY) {
        const uint32_t* row = Row(from, fromY);
        for (int fromX = x * from->w / width; fromX < std::max((x + 1) * from->w / width, 1); ++fromX, ++count) {
          const uint32_t pixel = SwapRedAndBlue(row[fromX]);
          const uint32_t alpha = pixel >> 24;
          for (int i = 0; i < 3; ++i) sum[i] += (pixel >> (8 * i) & 0xff) * alpha;
          sum[3] += alpha;
        }
      }
      uint32_t pixel = count ? sum[3] / count << 24 : 0;
      for (int i = 0; i < 3 && sum[3]; ++i) pixel |= sum[i] / sum[3] << (8 * i);
      pixels.push_back(pixel);
    }
  }
  return std::make_shared<Texture>(width, height, std::move(pixels));
}

// What was drawn, for as long as somebody shows it.
struct Kept {
  std::weak_ptr<const Sprite> picture;
  int y = 0;
};
std::unordered_map<std::string, Kept>& Cache() {
  static auto& cache = *new std::unordered_map<std::string, Kept>;
  static size_t limit = 1000;
  if (cache.size() > limit) {
    std::erase_if(cache, [](const auto& entry) { return entry.second.picture.expired(); });
    limit = std::max<size_t>(1000, cache.size() * 2);
  }
  return cache;
}

bool IsFlag(char32_t c) { return c >= 0x1f1e6 && c <= 0x1f1ff; }

bool Continues(char32_t c) {
  return c == 0xfe0f || c == 0x20e3 || (c >= 0x1f3fb && c <= 0x1f3ff) || (c >= 0xe0020 && c <= 0xe007f);
}

}  // namespace

char32_t TakeCharacter(std::string_view& text) {
  const auto byte = [&](size_t i) { return static_cast<unsigned char>(text[i]); };
  const size_t length = byte(0) < 0x80 ? 1 : byte(0) >= 0xf0 ? 4 : byte(0) >= 0xe0 ? 3 : byte(0) >= 0xc0 ? 2 : 0;
  char32_t character = length == 1 ? byte(0) : byte(0) & (0x7f >> length);
  bool whole = length > 0 && length <= text.size();
  for (size_t i = 1; whole && i < length; ++i) {
    whole = (byte(i) & 0xc0) == 0x80;
    character = character << 6 | (byte(i) & 0x3f);
  }
  text.remove_prefix(whole ? length : 1);
  return whole ? character : 0xfffd;
}

int Font::Ascent() const { return TTF_FontAscent(Letters(*this)); }
int Font::LineHeight() const { return TTF_FontHeight(Letters(*this)); }

int Font::Width(std::string_view text) const {
  int width = 0;
  TTF_SizeUTF8(Letters(*this), std::string(text).c_str(), &width, nullptr);
  return width + Thickness(*this);
}

size_t Font::Fitting(std::string_view text, int width) const {
  int extent = 0;
  int count = 0;
  width -= Thickness(*this);
  std::string_view rest = text;
  // The font would look at all letters, so it only gets those that can fit at all: an eighth of their height wide.
  for (int i = 8 * std::max(width, 0) / std::max(size, 1); i >= 0 && !rest.empty(); --i) TakeCharacter(rest);
  const std::string start(text.substr(0, text.size() - rest.size()));
  if (width > 0) TTF_MeasureUTF8(Letters(*this), start.c_str(), width, &extent, &count);
  rest = text;
  for (int i = 0; i < count && !rest.empty(); ++i) TakeCharacter(rest);
  return text.size() - rest.size();
}

Font::Drawn Font::Draw(std::string_view text) const {
  std::string key(text);
  const size_t length = key.size();
  for (const int part : {size, static_cast<int>(bold), outline}) key += '\0' + std::to_string(part);
  Kept& kept = Cache()[key];
  if (auto picture = kept.picture.lock()) return {std::move(picture), -outline, kept.y};

  key.resize(length);
  const Surface drawn(TTF_RenderUTF8_Blended(Letters(*this), key.c_str(), {255, 255, 255, 255}), SDL_FreeSurface);
  if (!drawn) return {};
  int top = 0;
  int bottom = drawn->h;
  while (top < bottom && IsEmptyRow(drawn, top)) ++top;
  while (top < bottom && IsEmptyRow(drawn, bottom - 1)) --bottom;
  if (top == bottom) return {};
  // All pixels are white, so the larger number is the less transparent one.
  const int thickness = Thickness(*this);
  const int width = drawn->w + thickness;
  std::vector<uint32_t> pixels(static_cast<size_t>(width) * (bottom - top), 0x00ffffff);
  for (int y = top; y < bottom; ++y) {
    const uint32_t* from = Row(drawn, y);
    for (int shift = 0; shift <= thickness; ++shift) {
      uint32_t* to = &pixels[static_cast<size_t>(y - top) * width + shift];
      for (int x = 0; x < drawn->w; ++x) to[x] = std::max(to[x], from[x]);
    }
  }
  const auto picture = std::make_shared<Sprite>(std::make_shared<Texture>(width, bottom - top, std::move(pixels)));
  kept = {picture, top - outline};
  return {picture, -outline, kept.y};
}

std::shared_ptr<const Sprite> Font::DrawEmoji(const std::string& emoji) const {
  Kept& kept = Cache()[emoji + '\0' + std::to_string(size)];
  if (auto picture = kept.picture.lock()) return picture;
  const Surface drawn(TTF_RenderUTF8_Blended(Emojis(), emoji.c_str(), {255, 255, 255, 255}), SDL_FreeSurface);
  if (!drawn || drawn->w == 0 || drawn->h == 0) return nullptr;
  const int width = std::max(size * 6 / 5, 1);
  const auto picture = std::make_shared<Sprite>(Shrunk(drawn, width, std::max(width * drawn->h / drawn->w, 1)));
  kept.picture = picture;
  return picture;
}

size_t Font::EmojiLength(std::string_view text) {
  std::string_view rest = text;
  const char32_t first = TakeCharacter(rest);
  std::string_view after = rest;
  char32_t next = after.empty() ? 0 : TakeCharacter(after);
  const bool pictured =
      next == 0xfe0f || (first >= 0x1f000 && first < 0x20000) ||
      (first >= 0x2000 && !TTF_GlyphIsProvided32(Letters({}), first) && TTF_GlyphIsProvided32(Emojis(), first));
  if (!pictured) return 0;
  if (IsFlag(first) && IsFlag(next)) return text.size() - after.size();
  while (next && (Continues(next) || next == 0x200d)) {
    rest = after;
    if (next == 0x200d && !rest.empty()) TakeCharacter(rest);
    after = rest;
    next = after.empty() ? 0 : TakeCharacter(after);
  }
  return text.size() - rest.size();
}

}  // namespace engine
