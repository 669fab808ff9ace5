#include "engine/draw/TextureAtlas.h"

#include <algorithm>
#include <cstdlib>
#include <stdexcept>
#include <tuple>
#include <utility>

#include "engine/draw/Pixel.h"

namespace engine {

namespace {

// A new page must not hold up a frame.
constexpr int pageWidth = 1024;
constexpr int pageHeight = 256;
constexpr int highestShared = 160;
constexpr int manyPixels = 8 << 20;
constexpr size_t manySizes = 10;  // of one picture
constexpr int manyResized = 3;
constexpr int patience = 30;  // frames between the evictions of pages that are on the screen

// Pixels in rows that are `pitch` apart.
struct Block {
  uint32_t* pixels;
  int width;
  int height;
  int pitch;
  uint32_t* Row(int y) const { return pixels + static_cast<ptrdiff_t>(y) * pitch; }
};

void Stretch(const Block& from, const Block& to) {
  const auto wrap = [](const Block& block) {
    return SDL_CreateRGBSurfaceWithFormatFrom(block.pixels, block.width, block.height, 32, block.pitch * 4,
                                              SDL_PIXELFORMAT_RGBA32);
  };
  SDL_Surface* source = wrap(from);
  SDL_Surface* target = wrap(to);
  SDL_SoftStretchLinear(source, nullptr, target, nullptr);
  SDL_FreeSurface(source);
  SDL_FreeSurface(target);
}

}  // namespace

TextureAtlas::~TextureAtlas() {
  for (const Page& page : pages) SDL_DestroyTexture(page.texture);
}

bool TextureAtlas::Holds(const Sprite::Slot& slot) const {
  return std::cmp_less(slot.page, pages.size()) && pages[slot.page].serial == slot.serial;
}

TextureAtlas::Place TextureAtlas::Find(const Sprite& picture, int width, int height) {
  auto& slots = picture.slots;
  const auto find = [&](int tolerance) {
    return std::ranges::find_if(slots, [&](const Sprite::Slot& slot) {
      return std::abs(slot.width - width) <= tolerance && std::abs(slot.height - height) <= tolerance && Holds(slot);
    });
  };
  auto slot = find(0);
  // Where everything moves by a part of a pixel, all sizes may change by one at once. That is no work for one frame.
  if (slot == slots.end() && resizedInFrame >= manyResized) slot = find(1);
  if (slot == slots.end()) {
    std::erase_if(slots, [this](const Sprite::Slot& old) { return !Holds(old); });
    if (slots.size() >= manySizes) {
      width = static_cast<int>(picture.area.width);
      height = static_cast<int>(picture.area.height);
    }
    slot = find(0);
  }
  if (slot == slots.end()) {
    resizedInFrame += !slots.empty();
    slot = slots.insert(slots.end(), Add(picture, width, height));
  }
  Page& page = pages[slot->page];
  page.drawnInFrame = frame;
  const float x = 1.0f / static_cast<float>(page.width);
  const float y = 1.0f / static_cast<float>(page.height);
  return {page.texture,
          {static_cast<float>(slot->x - std::min(slot->width, 0)) * x, static_cast<float>(slot->y) * y,
           static_cast<float>(slot->width) * x, static_cast<float>(slot->height) * y}};
}

// Texts that change fill page after page, and one that stays can keep each of them on the screen. So those are evicted
// too, the oldest first, but seldom: all that is on the screen may really be needed.
void TextureAtlas::NextFrame() {
  ++frame;
  resizedInFrame = 0;
  MakeRoom(0);
  if (pixelCount <= manyPixels || frame - evictedInFrame < patience) return;
  Evict(LeastRecent());
  evictedInFrame = frame;
  ++generation;
}

// Spares what this frame and the one before have drawn.
void TextureAtlas::MakeRoom(int pixels) {
  while (pixelCount > 0 && pixelCount + pixels > manyPixels && LeastRecent().drawnInFrame < frame - 1) {
    Evict(LeastRecent());
  }
}

TextureAtlas::Page& TextureAtlas::LeastRecent() {
  const auto age = [](const Page& page) { return std::tuple(!page.texture, page.drawnInFrame, page.serial); };
  return *std::ranges::min_element(pages, {}, age);
}

void TextureAtlas::Evict(Page& page) {
  pixelCount -= page.width * page.height;
  SDL_DestroyTexture(std::exchange(page, {}).texture);
}

Sprite::Slot TextureAtlas::Add(const Sprite& picture, int width, int height) {
  SDL_Rect place{0, 0, std::abs(width) + 2, height + 2};
  const bool isAlone = place.w > pageWidth || place.h > highestShared;
  for (;;) {
    for (size_t i = 0; i < pages.size(); ++i) {
      if (!pages[i].shelves.Add(place.w, place.h, place.x, place.y)) continue;
      Upload(picture, pages[i].texture, place, width < 0);
      return {pages[i].serial, static_cast<int>(i), place.x + 1, place.y + 1, width, height};
    }
    AddPage(isAlone ? place.w : pageWidth, isAlone ? place.h : pageHeight);
  }
}

void TextureAtlas::AddPage(int width, int height) {
  MakeRoom(width * height);
  SDL_Texture* texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, width, height);
  if (!texture) throw std::runtime_error(std::string("there is no room for pictures: ") + SDL_GetError());
  SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
  SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
  const auto evicted = std::ranges::find(pages, nullptr, &Page::texture);
  Page& page = evicted == pages.end() ? pages.emplace_back() : *evicted;
  page = {texture, ++serials, width, height, ShelfPacker(width, height)};
  pixelCount += width * height;
}

// The outermost pixels are repeated around the picture, so that its neighbours don't shine through when it is drawn
// larger or smaller.
void TextureAtlas::Upload(const Sprite& picture, SDL_Texture* texture, SDL_Rect place, bool mirrored) {
  const Texture& source = *picture.texture;
  Block from{const_cast<uint32_t*>(source.Pixels().data()), static_cast<int>(picture.area.width),
             static_cast<int>(picture.area.height), source.width};
  from.pixels =
      from.Row(source.height - static_cast<int>(picture.area.y) - from.height) + static_cast<int>(picture.area.x);
  buffer.resize(std::max(buffer.size(), static_cast<size_t>(place.w) * place.h));
  const Block to{&buffer[place.w + 1], place.w - 2, place.h - 2, place.w};
  if (to.width != from.width || to.height != from.height) {
    Stretch(from, to);
    from = to;
  }
  for (int y = 0; y < to.height; ++y) {
    uint32_t* const row = to.Row(y);
    std::transform(from.Row(y), from.Row(y) + to.width, row, SwapRedAndBlue);
    if (mirrored) std::reverse(row, row + to.width);
    row[-1] = row[0];
    row[to.width] = row[to.width - 1];
  }
  std::copy_n(to.Row(0) - 1, place.w, to.Row(-1) - 1);
  std::copy_n(to.Row(to.height - 1) - 1, place.w, to.Row(to.height) - 1);
  SDL_UpdateTexture(texture, &place, buffer.data(), place.w * 4);
}

}  // namespace engine
