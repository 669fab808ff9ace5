#pragma once

#include <SDL.h>

#include <memory>
#include <vector>

#include "engine/draw/Graphic.h"
#include "engine/draw/ShelfPacker.h"

namespace engine {

// The pictures that are on the screen. Small ones share pages, so that many are drawn in one go; a large one has a page
// of its own. Pictures come when they are first drawn. When there are too many, the pages that were drawn least
// recently are evicted, and what is drawn of them later comes again.
class TextureAtlas {
 public:
  explicit TextureAtlas(SDL_Renderer* renderer) : renderer(renderer) {}
  ~TextureAtlas();
  TextureAtlas(const TextureAtlas&) = delete;
  TextureAtlas& operator=(const TextureAtlas&) = delete;

  // A texture, and where on it the picture lies, in fractions.
  struct Place {
    SDL_Texture* texture;
    Rect area;
  };
  // It is kept in the size in pixels that is wanted, as long as there aren't too many; for a negative width, mirrored,
  // and its area's width is negative too. The place holds for this frame.
  Place Find(const Sprite& picture, int width, int height);
  void NextFrame();
  // Changes whenever places found in the frame before have become void.
  int Generation() const { return generation; }

 private:
  struct Page {
    SDL_Texture* texture = nullptr;  // null: evicted
    int serial = 0;
    int width = 0;
    int height = 0;
    ShelfPacker shelves{0, 0};
    int drawnInFrame = 0;
  };
  bool Holds(const Sprite::Slot& slot) const;
  Sprite::Slot Add(const Sprite& picture, int width, int height);
  void AddPage(int width, int height);
  void MakeRoom(int pixels);
  Page& LeastRecent();
  void Evict(Page& page);
  void Upload(const Sprite& picture, SDL_Texture* texture, SDL_Rect place, bool mirrored);

  SDL_Renderer* renderer;
  std::vector<Page> pages;
  static inline int serials = 0;  // of all pages that there ever were, as pictures outlive them
  int pixelCount = 0;
  int generation = 0;
  int frame = 0;
  int evictedInFrame = 0;  // the last time that a page on the screen had to go
  int resizedInFrame = 0;
  std::vector<uint32_t> buffer;
};

}  // namespace engine
