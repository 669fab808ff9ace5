#include "engine/draw/TextureAtlas.h"

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

namespace engine {

namespace {

constexpr int pageWidth = 2048;
constexpr int pageHeight = 512;  // a new page must not hold up a frame
constexpr int largest = 510;     // larger pictures, mostly backgrounds, have a texture of their own
constexpr size_t fewPages = 8;   // packing anew takes longer than a frame may, so it waits for these
constexpr size_t manyPages = 24;
constexpr size_t manySizes = 6;  // of one picture
constexpr int manyResized = 3;
constexpr int patience = 100;  // frames: if all is full again so soon, there is too little room

void Resize(const uint32_t* from, int fromWidth, int fromHeight, int pitch, uint32_t* to, int width, int height) {
  const auto wrap = [](const uint32_t* pixels, int w, int h, int row) {
    return SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(pixels), w, h, 32, row * 4, SDL_PIXELFORMAT_RGBA32);
  };
  SDL_Surface* source = wrap(from, fromWidth, fromHeight, pitch);
  SDL_Surface* target = wrap(to, width, height, width);
  SDL_SoftStretchLinear(source, nullptr, target, nullptr);
  SDL_FreeSurface(source);
  SDL_FreeSurface(target);
}

}  // namespace

TextureAtlas::~TextureAtlas() {
  for (const Page& page : pages) SDL_DestroyTexture(page.texture);
}

TextureAtlas::Place TextureAtlas::Find(const Sprite& picture, int width, int height) {
  auto& slots = picture.slots;
  const auto find = [&](int tolerance) {
    return std::ranges::find_if(slots, [&](const Sprite::Slot& slot) {
      return slot.packing == packing && std::abs(slot.width - width) <= tolerance &&
             std::abs(slot.height - height) <= tolerance;
    });
  };
  auto slot = find(0);
  // Where everything moves by a part of a pixel, all sizes may change by one at once. That is no work for one frame.
  if (slot == slots.end() && resizedInFrame >= manyResized) slot = find(1);
  if (slot == slots.end()) {
    std::erase_if(slots, [this](const Sprite::Slot& old) { return old.packing != packing; });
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
  const Page& page = pages[slot->page];
  const float x = 1.0f / static_cast<float>(page.width);
  const float y = 1.0f / static_cast<float>(page.height);
  return {page.texture,
          {static_cast<float>(slot->x) * x, static_cast<float>(slot->y) * y, static_cast<float>(slot->width) * x,
           static_cast<float>(slot->height) * y}};
}

Sprite::Slot TextureAtlas::Add(const Sprite& picture, int width, int height) {
  if (pages.size() >= manyPages && frame - packedInFrame > patience) GiveUpAll();
  if (width > largest || height > largest) return AddAlone(picture, width, height);
  for (int attempt = 0;; ++attempt) {
    for (size_t i = 0; i < pages.size(); ++i) {
      int x = 0;
      int y = 0;
      if (!pages[i].shelves.Add(width + 2, height + 2, x, y)) continue;
      Upload(picture, pages[i].texture, {x, y, width + 2, height + 2}, 1);
      return {packing, static_cast<int>(i), x + 1, y + 1, width, height};
    }
    if (pages.size() < fewPages || attempt > 0 || frame - packedInFrame <= patience) {
      AddPage(pageWidth, pageHeight);
    } else {
      GiveUpAll();
    }
  }
}

Sprite::Slot TextureAtlas::AddAlone(const Sprite& picture, int width, int height) {
  AddPage(width, height);
  int x = 0;
  int y = 0;
  pages.back().shelves.Add(width, height, x, y);
  Upload(picture, pages.back().texture, {0, 0, width, height}, 0);
  return {packing, static_cast<int>(pages.size()) - 1, 0, 0, width, height};
}

void TextureAtlas::AddPage(int width, int height) {
  SDL_Texture* texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, width, height);
  if (!texture) throw std::runtime_error(std::string("there is no room for pictures: ") + SDL_GetError());
  SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
  SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
  pages.push_back({texture, width, height, ShelfPacker(width, height)});
}

// The largest shared page stays, as most of the pictures will come again.
void TextureAtlas::GiveUpAll() {
  packing = ++packings;
  packedInFrame = frame;
  const auto size = [](const Page& page) { return page.width == pageWidth ? page.height : 0; };
  std::sort(pages.begin(), pages.end(), [&](const Page& a, const Page& b) { return size(a) > size(b); });
  while (!pages.empty() && (pages.size() > 1 || size(pages.back()) == 0)) {
    SDL_DestroyTexture(pages.back().texture);
    pages.pop_back();
  }
  if (!pages.empty()) pages.front().shelves = ShelfPacker(pages.front().width, pages.front().height);
}

// The outermost pixels are repeated around the picture, `edge` wide, so that its neighbours don't shine through
// when it is drawn larger or smaller.
void TextureAtlas::Upload(const Sprite& picture, SDL_Texture* texture, SDL_Rect place, int edge) {
  const Texture& source = *picture.texture;
  const int width = place.w - 2 * edge;
  const int height = place.h - 2 * edge;
  const int ownWidth = static_cast<int>(picture.area.width);
  const int ownHeight = static_cast<int>(picture.area.height);
  const int top = source.height - static_cast<int>(picture.area.y) - ownHeight;
  const uint32_t* pixels = &source.Pixels()[static_cast<size_t>(top) * source.width + static_cast<int>(picture.area.x)];
  int pitch = source.width;
  if (width != ownWidth || height != ownHeight) {
    resized.resize(static_cast<size_t>(width) * height);
    Resize(pixels, ownWidth, ownHeight, pitch, resized.data(), width, height);
    pixels = resized.data();
    pitch = width;
  }
  buffer.resize(static_cast<size_t>(place.w) * place.h);
  uint32_t* to = buffer.data();
  for (int y = -edge; y < height + edge; ++y) {
    const uint32_t* row = pixels + static_cast<size_t>(std::clamp(y, 0, height - 1)) * pitch;
    for (int x = -edge; x < width + edge; ++x) {
      const uint32_t pixel = row[std::clamp(x, 0, width - 1)];
      *to++ = (pixel & 0xff00ff00) | (pixel & 0xff) << 16 | (pixel >> 16 & 0xff);
    }
  }
  SDL_UpdateTexture(texture, &place, buffer.data(), place.w * 4);
}

}  // namespace engine
