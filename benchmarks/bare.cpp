/*
 * Packs every picture and label into one atlas texture, remembers where each landed as a quad, and
 * turns the quads into vertices for a single geometry call. Atlas, quads and indices are built
 * once before the loop; after that only the vertices change. Quads are drawn in list order, so a
 * cell's picture has to come before its labels or it would cover them. When nothing moves, the
 * first call draws and later ones merely empty the event queue.
 */
#include <SDL_ttf.h>

#include <utility>

#include "benchmarks/Scene.h"

// The scene's quads with nothing around them: one texture, one call a frame. It is what engines are measured by.

namespace {

// The source is in atlas pixels, the position in screen pixels. Width and height come from the
// source, so a quad is drawn unscaled.
struct Quad {
  SDL_Rect source;
  float x;
  float y;
  bool moves;
};

// Narrows rows to the part of the text between its first and last row with a visible pixel. It
// reads 32-bit pixels with alpha in the top byte. Of 14 rows with 3 empty above and 2 below, y
// becomes 3 and h 9. Wholly empty text keeps one row, so the height never reaches zero.
void Cut(SDL_Surface* text, SDL_Rect& rows) {
  const auto empty = [&](int y) {
    const auto* row = reinterpret_cast<const uint32_t*>(static_cast<char*>(text->pixels) + y * text->pitch);
    return std::all_of(row, row + text->w, [](uint32_t pixel) { return pixel >> 24 == 0; });
  };
  rows = {0, 0, text->w, text->h};
  for (; rows.h > 1 && empty(rows.y); ++rows.y) --rows.h;
  for (; rows.h > 1 && empty(rows.y + rows.h - 1);) --rows.h;
}

}  // namespace

int main() {
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  SDL_InitSubSystem(SDL_INIT_VIDEO);
  TTF_Init();
  SDL_Window* window = SDL_CreateWindow("", 0, 0, scene::screenWidth, scene::screenHeight, 0);
  SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_SOFTWARE);
  TTF_Font* font = TTF_OpenFont("/usr/share/fonts/truetype/wqy/wqy-microhei.ttc", scene::letterSize);
  TTF_SetFontHinting(font, TTF_HINTING_LIGHT_SUBPIXEL);

  constexpr int side = 2048;
  SDL_Texture* page = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, side, side / 2);
  SDL_SetTextureBlendMode(page, SDL_BLENDMODE_BLEND);
  SDL_Point free{0, 0};
  int rowHeight = 0;
  // Fills the atlas in rows from left to right and frees the picture, so callers must not use it
  // afterwards. With free.x at 2000, a part 64 wide would end at 2064, past 2048, and starts a new
  // row below the tallest part of the current one. Only part.y offsets the pixels, so a part has
  // to begin at column zero.
  const auto add = [&](SDL_Surface* picture, SDL_Rect part) {
    if (free.x + part.w > side) free = {0, free.y + std::exchange(rowHeight, 0)};
    rowHeight = std::max(rowHeight, part.h);
    const SDL_Rect place{free.x, free.y, part.w, part.h};
    SDL_UpdateTexture(page, &place, static_cast<char*>(picture->pixels) + part.y * picture->pitch, picture->pitch);
    SDL_FreeSurface(picture);
    free.x += part.w;
    return place;
  };

  const int moving = scene::Setting("MOVING", 500);
  std::vector<Quad> quads(scene::cells + scene::labels);
  constexpr int size = scene::pictureSize;
  for (int i = 0; i < scene::cells; ++i) {
    const int x = i % scene::cellsInRow * scene::cellWidth;
    const int y = i / scene::cellsInRow * scene::cellHeight;
    auto pixels = scene::Picture(i);
    SDL_Surface* straight =
        SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), size, size, 32, size * 4, SDL_PIXELFORMAT_RGBA32);
    // The atlas takes raw bytes, so the picture must already have its pixel format. The converted
    // copy is freed by add; straight only borrows the memory of pixels and is freed here.
    const SDL_Rect source = add(SDL_ConvertSurfaceFormat(straight, SDL_PIXELFORMAT_ARGB8888, 0), {0, 0, size, size});
    SDL_FreeSurface(straight);
    quads[i * 11] = {source, x + 4.0f, float(y), false};
  }
  for (int i = 0; i < scene::labels; ++i) {
    const int cell = i / scene::labelsInCell;
    const int line = i % scene::labelsInCell;
    SDL_Surface* text = TTF_RenderUTF8_Blended(font, scene::LabelText(i).c_str(), {255, 255, 255, 255});
    SDL_Rect rows;
    Cut(text, rows);
    quads[cell * 11 + 1 + line] = {
        add(text, rows), float(cell % scene::cellsInRow * scene::cellWidth + line % 2 * scene::columnWidth),
        float(cell / scene::cellsInRow * scene::cellHeight + line / 2 * scene::lineHeight + rows.y),
        scene::Moves(i, moving)};
  }

  std::vector<SDL_Vertex> vertices(quads.size() * 4);
  std::vector<int> indices;
  for (int i = 0; i < static_cast<int>(quads.size()); ++i) {
    // Two triangles share the diagonal from corner 0 to 2; quad 1 gives 4, 5, 6 and 4, 6, 7.
    for (const int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(i * 4 + corner);
  }
  int frame = 0;
  scene::Run(moving ? "bare.busy" : "bare.still", [&] {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
    }
    if (frame > 0 && !moving) return;
    const float t = static_cast<float>(frame++ % 30) / 30;
    // Eases in and out over thirty frames, then jumps back to the start. Frame 15 has t = 0.5 and
    // lies halfway. Rounding keeps the quads on whole pixels.
    const float shift = std::floor(scene::way * (t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t)) + 0.5f);
    for (size_t i = 0; i < quads.size(); ++i) {
      const Quad& quad = quads[i];
      for (int corner = 0; corner < 4; ++corner) {
        const int right = corner == 1 || corner == 2 ? quad.source.w : 0;
        const int down = corner >= 2 ? quad.source.h : 0;
        const float moved = quad.moves ? shift : 0;
        vertices[i * 4 + corner] = {
            {quad.x + static_cast<float>(right) + moved, quad.y + static_cast<float>(down) + moved},
            {255, 255, 255, 255},
            {static_cast<float>(quad.source.x + right) / side, static_cast<float>(quad.source.y + down) / (side / 2)}};
      }
    }
    SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
    SDL_RenderClear(renderer);
    SDL_RenderGeometry(renderer, page, vertices.data(), static_cast<int>(vertices.size()), indices.data(),
                       static_cast<int>(indices.size()));
    SDL_RenderPresent(renderer);
  });
  SDL_Quit();
}
