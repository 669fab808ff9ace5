#pragma once

#include <SDL.h>

#include <memory>
#include <vector>

#include "engine/draw/Graphic.h"
#include "engine/draw/ShelfPacker.h"

namespace engine {

// The pictures that are on the screen, together on few large textures, so that most of a frame is drawn in one go.
// Pictures come when they are first drawn. When there is no room left all are given up, and those that are still
// drawn come again.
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
  // It is kept in the size in pixels that is wanted, as long as there aren't too many.
  Place Find(const Sprite& picture, int width, int height);
  // Changes whenever places found before have become void.
  int Packing() const { return packing; }
  void NextFrame() {
    ++frame;
    resizedInFrame = 0;
  }

 private:
  struct Page {
    SDL_Texture* texture;
    int width;
    int height;
    ShelfPacker shelves;
  };
  Sprite::Slot Add(const Sprite& picture, int width, int height);
  Sprite::Slot AddAlone(const Sprite& picture, int width, int height);
  void AddPage(int width, int height);
  void GiveUpAll();
  void Upload(const Sprite& picture, SDL_Texture* texture, SDL_Rect place, int edge);

  SDL_Renderer* renderer;
  std::vector<Page> pages;
  static inline int packings = 0;  // of all pages that there ever were, as pictures outlive them
  int packing = ++packings;
  int frame = 0;
  int packedInFrame = 0;
  int resizedInFrame = 0;
  std::vector<uint32_t> buffer;
  std::vector<uint32_t> resized;
};

}  // namespace engine
