/*
 * Packs pictures into shared SDL textures and says where each one lies. Find is the way in: it
 * packs a picture the first time it is asked for and notes the slot on the picture itself,
 * together with the number of the present packing. When room runs short GiveUpAll changes that
 * number, which makes earlier slots stale at once, and pictures are packed again as Find meets
 * them.
 */
#include "engine/Pages.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

namespace {

constexpr int pageWidth = 2048;
constexpr int firstHeight = 1024;
constexpr int laterHeight = 2048;
constexpr int largest = 640;  // larger pictures, mostly backgrounds, have a texture of their own
constexpr size_t manyPages = 12;
constexpr int patience = 100;  // frames: if all is full again so soon, there is too little room

}  // namespace

Pages::~Pages() {
  for (const Page& page : pages) SDL_DestroyTexture(page.texture);
}

// The result holds only until a later Find starts a new packing, which destroys textures.
Pages::Place Pages::Find(const Sprite& picture) {
  if (picture.slot.packing != packing) Add(picture);
  const Page& page = pages[picture.slot.page];
  const float x = 1.0f / static_cast<float>(page.width);
  const float y = 1.0f / static_cast<float>(page.height);
  return {page.texture,
          {static_cast<float>(picture.slot.x) * x, static_cast<float>(picture.slot.y) * y, picture.area.width * x,
           picture.area.height * y}};
}

void Pages::Add(const Sprite& picture) {
  const int width = static_cast<int>(picture.area.width);
  const int height = static_cast<int>(picture.area.height);
  if (pages.size() >= manyPages && frame - packedInFrame > patience) GiveUpAll();
  if (width > largest || height > largest) return AddAlone(picture, width, height);
  for (int attempt = 0;; ++attempt) {
    for (size_t i = 0; i < pages.size(); ++i) {
      int x = 0;
      int y = 0;
      if (!pages[i].shelves.Add(width + 2, height + 2, x, y)) continue;
      // Skips the repeated border: room at 10, 20 gives the slot 11, 21.
      picture.slot = {packing, static_cast<int>(i), x + 1, y + 1};
      Upload(picture, pages[i].texture, {x, y, width + 2, height + 2}, 1);
      return;
    }
    // After a first GiveUpAll a picture that still fits nowhere gets a new page, so the loop ends.
    // A page is also added when the last packing began at most 100 frames ago, instead of packing
    // everything again.
    if (pages.empty() || attempt > 0 || frame - packedInFrame <= patience) {
      AddPage(pageWidth, pages.empty() ? firstHeight : laterHeight);
    } else {
      GiveUpAll();
    }
  }
}

void Pages::AddAlone(const Sprite& picture, int width, int height) {
  AddPage(width, height);
  int x = 0;
  int y = 0;
  // Fills the page's shelves completely, so that Add puts no other picture there.
  pages.back().shelves.Add(width, height, x, y);
  picture.slot = {packing, static_cast<int>(pages.size()) - 1, 0, 0};
  Upload(picture, pages.back().texture, {0, 0, width, height}, 0);
}

void Pages::AddPage(int width, int height) {
  SDL_Texture* texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, width, height);
  if (!texture) throw std::runtime_error(std::string("there is no room for pictures: ") + SDL_GetError());
  SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
  SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
  pages.push_back({texture, width, height, Shelves(width, height)});
}

// The largest shared page stays, as most of the pictures will come again.
void Pages::GiveUpAll() {
  packing = ++packings;
  packedInFrame = frame;
  // Ranks pages 2048 wide by their height and others as 0: heights 1024 and 2048 and a narrower
  // background leave only the 2048 one; narrower backgrounds alone leave nothing.
  const auto size = [](const Page& page) { return page.width == pageWidth ? page.height : 0; };
  std::sort(pages.begin(), pages.end(), [&](const Page& a, const Page& b) { return size(a) > size(b); });
  while (!pages.empty() && (pages.size() > 1 || size(pages.back()) == 0)) {
    SDL_DestroyTexture(pages.back().texture);
    pages.pop_back();
  }
  if (!pages.empty()) pages.front().shelves = Shelves(pages.front().width, pages.front().height);
}

// The outermost pixels are repeated around the picture, `edge` wide, so that its neighbours don't shine through
// when it is drawn larger or smaller.
void Pages::Upload(const Sprite& picture, SDL_Texture* texture, SDL_Rect place, int edge) {
  const Texture& source = *picture.texture;
  const int left = static_cast<int>(picture.area.x);
  // Areas count from the bottom, pixel rows from the top: in a texture 512 high, an area at y 100
  // and 50 high begins at row 362.
  const int top = source.height - static_cast<int>(picture.area.y + picture.area.height);
  const int right = left + place.w - 2 * edge - 1;
  const int bottom = top + place.h - 2 * edge - 1;
  buffer.resize(static_cast<size_t>(place.w) * place.h);
  uint32_t* to = buffer.data();
  for (int y = top - edge; y <= bottom + edge; ++y) {
    const uint32_t* row = &source.pixels[static_cast<size_t>(std::clamp(y, top, bottom)) * source.width];
    for (int x = left - edge; x <= right + edge; ++x) {
      // Red and blue change places for the page's format: 0xff102030 becomes 0xff302010.
      const uint32_t pixel = row[std::clamp(x, left, right)];
      *to++ = (pixel & 0xff00ff00) | (pixel & 0xff) << 16 | (pixel >> 16 & 0xff);
    }
  }
  SDL_UpdateTexture(texture, &place, buffer.data(), place.w * 4);
}

}  // namespace engine
