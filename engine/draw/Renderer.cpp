#include "engine/draw/Renderer.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <span>
#include <stdexcept>
#include <utility>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/TextureAtlas.h"
#include "engine/draw/Window.h"
#include "engine/scene/Node.h"
#include "engine/scene/Scene.h"

namespace engine {

namespace {

constexpr float canvasWidth = 720;
constexpr float leastCanvasHeight = 1280;

Vector2 pixels{720, 1280};  // of the window
Rect viewport{0, 0, 720, 1280};
bool on = true;
std::vector<Renderer::Visible> visible;

struct Area {
  const Node* node;  // null: the whole screen
  int outer;
  Rect rect;
};
std::vector<Area> areas;

Rect Common(Rect a, Rect b) {
  const Vector2 low{std::max(a.x, b.x), std::max(a.y, b.y)};
  const Vector2 high{std::min(a.Max().x, b.Max().x), std::min(a.Max().y, b.Max().y)};
  return {low.x, low.y, std::max(high.x - low.x, 0.0f), std::max(high.y - low.y, 0.0f)};
}

// Halves are common and must all go the same way, whatever the last digit of a sum is. Adding 1.5 x 2^23
// rounds a float faster than std::round, which counts: this runs for every vertex of every frame.
float Round(float pixel) {
  constexpr float large = 12582912;
  return (pixel + 0.01f + large) - large;
}

// The smallest rectangle of pixels around all points that were added.
struct Bounds {
  Vector2 low{1e9f, 1e9f};
  Vector2 high{-1e9f, -1e9f};
  void Add(float x, float y) {
    low = {std::min(low.x, x), std::min(low.y, y)};
    high = {std::max(high.x, x), std::max(high.y, y)};
  }
  bool Touches(const SDL_Rect& r) const {
    return high.x > static_cast<float>(r.x) && low.x < static_cast<float>(r.x + r.w) &&
           high.y > static_cast<float>(r.y) && low.y < static_cast<float>(r.y + r.h);
  }
  float AreaWithin(const SDL_Rect& r) const {
    return (std::min(high.x, static_cast<float>(r.x + r.w)) - std::max(low.x, static_cast<float>(r.x))) *
           (std::min(high.y, static_cast<float>(r.y + r.h)) - std::max(low.y, static_cast<float>(r.y)));
  }
  bool Within(const SDL_Rect& r) const {
    return low.x >= static_cast<float>(r.x) && high.x <= static_cast<float>(r.x + r.w) &&
           low.y >= static_cast<float>(r.y) && high.y <= static_cast<float>(r.y + r.h);
  }
};

SDL_Rect CanvasPixels() {
  return {static_cast<int>(viewport.x), 0, static_cast<int>(viewport.width), static_cast<int>(viewport.height)};
}

Uint8 Byte(float part) { return static_cast<Uint8>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); }

// What a frame draws, from back to front.
struct Painting {
  // What goes out in one call.
  struct Batch {
    SDL_Texture* texture;
    SDL_Rect clip;
    int vertex;
    int index;
    bool isSolid;  // one opaque, upright rectangle: filling it takes a fraction of the time of blending
    bool operator==(const Batch& other) const {
      return texture == other.texture && SDL_RectEquals(&clip, &other.clip) && vertex == other.vertex &&
             index == other.index && isSolid == other.isSolid;
    }
  };
  // What can't be divided: a picture or a plain shape of one graphic.
  struct Piece {
    int index;
    float area;  // in pixels of the screen
  };
  std::vector<SDL_Vertex> vertices;
  std::vector<int> indices;
  std::vector<Batch> batches;
  std::vector<Piece> pieces;
  int generation = 0;  // of the atlas
  bool shown = false;  // by the window

  void Clear() {
    vertices.clear();
    indices.clear();
    batches.clear();
    pieces.clear();
    shown = false;
  }

  int IndexEnd(size_t batch) const {
    return batch + 1 < batches.size() ? batches[batch + 1].index : static_cast<int>(indices.size());
  }
  int VertexEnd(size_t batch) const {
    return batch + 1 < batches.size() ? batches[batch + 1].vertex : static_cast<int>(vertices.size());
  }

  // How many of the indices, from the back, draw the same as in the other painting.
  int SameAs(const Painting& other) const {
    if (generation != other.generation) return 0;
    for (size_t i = 0; i < batches.size(); ++i) {
      if (i >= other.batches.size() || batches[i] != other.batches[i]) return batches[i].index;
      const int end = std::min(IndexEnd(i), other.IndexEnd(i));
      for (int index = batches[i].index; index < end; ++index) {
        const int vertex = batches[i].vertex + indices[index];
        const bool same = indices[index] == other.indices[index] &&
                          std::memcmp(&vertices[vertex], &other.vertices[vertex], sizeof(SDL_Vertex)) == 0;
        if (!same) return PieceAt(index);
      }
      if (end < IndexEnd(i) || end < other.IndexEnd(i)) return end;
    }
    return static_cast<int>(indices.size());
  }

  int PieceAt(int index) const {
    const auto after = std::upper_bound(pieces.begin(), pieces.end(), index,
                                        [](int wanted, const Piece& piece) { return wanted < piece.index; });
    return after[-1].index;
  }

  float AreaBetween(int from, int to) const {
    float area = 0;
    for (const Piece& piece : pieces) area += piece.index >= from && piece.index < to ? piece.area : 0;
    return area;
  }
};

}  // namespace

// The window, and one frame on its way into it.
struct Renderer::Screen : Painting {
  SDL_Window* window;
  SDL_Renderer* target;
  TextureAtlas atlas;
  Matrix toPixels;
  Rect clipRect;  // the last one, and its pixels
  SDL_Rect clip{0, 0, 0, 0};
  Painting before;
  int still = 0;  // the indices that draw the same as in the frame before
  // What lies at the back and doesn't move is painted once and then copied as a whole.
  SDL_Texture* backdrop = nullptr;
  int held = 0;  // the indices that it stands for

  Screen(SDL_Window* window, SDL_Renderer* target) : window(window), target(target), atlas(target) { Measure(); }
  ~Screen() { SDL_DestroyTexture(backdrop); }

  void Measure() {
    int width = 0;
    int height = 0;
    SDL_GetWindowSizeInPixels(window, &width, &height);
    if (width <= 0 || height <= 0) return;
    pixels = {static_cast<float>(width), static_cast<float>(height)};
    const float shown = std::clamp(std::floor(pixels.y * canvasWidth / leastCanvasHeight), 1.0f, pixels.x);
    viewport = {std::floor((pixels.x - shown) / 2), 0, shown, pixels.y};
    const float scale = shown / canvasWidth;
    clipRect = {};
    clip = {0, 0, 0, 0};
    toPixels = {scale, 0, 0, -scale, viewport.Center().x, pixels.y / 2};
    Forget();
  }

  void Forget() {
    Clear();
    held = 0;
    SDL_DestroyTexture(std::exchange(backdrop, nullptr));
  }

  // Whether it paints over the whole canvas with a plain colour, so that nothing behind it can be seen.
  bool HidesAll(const Visible& one) const {
    const Mesh& mesh = one.graphic->mesh;
    if (one.opacity < 1 || mesh.vertices.size() != 4 || !mesh.pictures.empty()) return false;
    if (std::ranges::any_of(mesh.vertices, [](const Mesh::Vertex& vertex) { return vertex.color.a < 1; })) return false;
    const Matrix place = toPixels * one.graphic->node->World();
    if (place.b != 0 || place.c != 0) return false;
    Bounds bounds;
    for (const Mesh::Vertex& vertex : mesh.vertices) {
      const Vector2 point = place * vertex.position;
      bounds.Add(Round(point.x), Round(point.y));
    }
    return bounds.AreaWithin(ClipOf(one.clip)) >= viewport.width * viewport.height && bounds.Touches(CanvasPixels());
  }

  void Prepare() {
    Refill();
    const auto cover = std::find_if(visible.rbegin(), visible.rend(), [this](auto& one) { return HidesAll(one); });
    const std::span seen(cover == visible.rend() ? visible.begin() : cover.base() - 1, visible.end());
    atlas.NextFrame();
    std::swap(static_cast<Painting&>(*this), before);
    generation = atlas.Generation();
    Clear();
    for (const Visible& one : seen) Place(one);
    still = SameAs(before);
    held = still < held ? 0 : held;
  }

  void Show() {
    if (!before.shown || still < static_cast<int>(std::max(indices.size(), before.indices.size()))) {
      Paint();
      SDL_RenderPresent(target);
    }
    shown = true;
  }

  void Paint() {
    // Copying the backdrop costs as much as painting the screen once; adding to it costs nothing until that part moves.
    if (AreaBetween(held, still) > viewport.width * viewport.height * (held ? 0.4f : 1)) HoldStill();
    if (held) {
      SDL_RenderSetClipRect(target, nullptr);
      SDL_RenderCopy(target, backdrop, nullptr, nullptr);
    } else {
      PaintGround();
    }
    PaintBetween(held, static_cast<int>(indices.size()));
  }

  void HoldStill() {
    if (!backdrop) {
      backdrop = SDL_CreateTexture(target, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET,
                                   static_cast<int>(pixels.x), static_cast<int>(pixels.y));
    }
    if (!backdrop || SDL_SetRenderTarget(target, backdrop) != 0) return;
    SDL_SetTextureBlendMode(backdrop, SDL_BLENDMODE_NONE);
    if (!held) PaintGround();
    PaintBetween(held, still);
    SDL_SetRenderTarget(target, nullptr);
    held = still;
  }

  void PaintGround() {
    SDL_RenderSetClipRect(target, nullptr);
    const SDL_Rect canvas = CanvasPixels();
    if (viewport.width < pixels.x) PaintMargins(canvas);
    SDL_SetRenderDrawBlendMode(target, SDL_BLENDMODE_NONE);
    SDL_SetRenderDrawColor(target, 0, 0, 0, 255);
    SDL_RenderFillRect(target, &canvas);
  }

  // Wooden boards beside the canvas, with a shadow at its edges.
  void PaintMargins(const SDL_Rect& canvas) {
    const int width = std::max(canvas.w / 9, 1);
    const int seam = std::max(width / 24, 1);
    const auto fill = [&](int distance, int wide, SDL_Color color) {
      SDL_SetRenderDrawColor(target, color.r, color.g, color.b, color.a);
      for (const int x : {canvas.x - distance - wide, canvas.x + canvas.w + distance}) {
        const SDL_Rect strip{x, 0, wide, canvas.h};
        SDL_RenderFillRect(target, &strip);
      }
    };
    SDL_SetRenderDrawBlendMode(target, SDL_BLENDMODE_NONE);
    for (int board = 0; board * width < canvas.x + 1; ++board) {
      fill(board * width, width - seam,
           board % 2 ? SDL_Color{0x8a, 0x62, 0x41, 255} : SDL_Color{0x93, 0x6a, 0x47, 255});
      fill((board + 1) * width - seam, seam, {0x6f, 0x4c, 0x30, 255});
    }
    SDL_SetRenderDrawBlendMode(target, SDL_BLENDMODE_BLEND);
    for (int step = 1; step <= 4; ++step) fill(0, step * seam * 2, {0x2a, 0x19, 0x0c, 40});
  }

  void PaintBetween(int from, int to) {
    for (size_t i = 0; i < batches.size(); ++i) {
      const Batch& batch = batches[i];
      const int start = std::max(batch.index, from);
      const int end = std::min(IndexEnd(i), to);
      if (start >= end) continue;
      SDL_RenderSetClipRect(target, &batch.clip);
      SDL_SetRenderDrawBlendMode(target, batch.isSolid ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND);
      if (batch.isSolid) {
        FillRectangle(vertices[batch.vertex], vertices[batch.vertex + 2]);
        continue;
      }
      SDL_RenderGeometry(target, batch.texture, &vertices[batch.vertex], VertexEnd(i) - batch.vertex, &indices[start],
                         end - start);
    }
  }

  void FillRectangle(const SDL_Vertex& corner, const SDL_Vertex& opposite) {
    const auto [left, right] = std::minmax(corner.position.x, opposite.position.x);
    const auto [top, bottom] = std::minmax(corner.position.y, opposite.position.y);
    const SDL_FRect area{left, top, right - left, bottom - top};
    SDL_SetRenderDrawColor(target, corner.color.r, corner.color.g, corner.color.b, 255);
    SDL_RenderFillRectF(target, &area);
  }

  static bool IsSolid(std::span<const SDL_Vertex> quad) {
    const auto hasItsColor = [&](const SDL_Vertex& vertex) {
      return std::memcmp(&vertex.color, &quad[0].color, sizeof vertex.color) == 0;
    };
    const auto at = [&](size_t corner) { return quad[corner].position; };
    return quad.size() == 4 && quad[0].color.a == 255 && std::ranges::all_of(quad, hasItsColor) && at(0).y == at(1).y &&
           at(1).x == at(2).x && at(2).y == at(3).y && at(3).x == at(0).x;
  }

  // Without a graphics card the system multiplies a triangle's area by places in its texture, in 32 bits: a large one
  // would show something else, or reach for pixels that don't exist.
  static constexpr float largestTriangle = 200000;

  // SDL 2 copies upright pictures instead. Its versions that rest on SDL 3 don't; their last number is 50 or more.
  static bool CopiesUpright() {
    SDL_version version;
    SDL_GetVersion(&version);
    return version.patch < 50;
  }

  static Mesh Quarter(const Mesh& mesh) {
    Mesh result;
    size_t part = 0;
    const auto begin = [&](size_t index) {
      for (; part < mesh.pictures.size() && mesh.pictures[part].index <= index; ++part) {
        result.pictures.push_back({result.vertices.size(), result.indices.size(), mesh.pictures[part].picture});
      }
    };
    const auto between = [](const Mesh::Vertex& a, const Mesh::Vertex& b) {
      return Mesh::Vertex{(a.position + b.position) * 0.5f, (a.texture + b.texture) * 0.5f,
                          Lerp(a.color, b.color, 0.5f)};
    };
    for (size_t i = 0; i < mesh.indices.size(); i += 3) {
      begin(i);
      const auto corner = [&](size_t number) { return mesh.vertices[mesh.indices[i + number]]; };
      const int first = static_cast<int>(result.vertices.size());
      for (const size_t k : {0, 1, 2}) result.vertices.push_back(corner(k));
      for (const size_t k : {0, 1, 2}) result.vertices.push_back(between(corner(k), corner((k + 1) % 3)));
      for (const int k : {0, 3, 5, 3, 1, 4, 5, 4, 2, 3, 4, 5}) result.indices.push_back(first + k);
    }
    begin(mesh.indices.size());
    return result;
  }

  void Place(const Visible& one) {
    const Mesh& whole = one.graphic->mesh;
    if (whole.indices.empty() || one.opacity <= 0) return;
    const Matrix place = toPixels * one.graphic->node->World();
    const bool upright = place.b == 0 && place.c == 0;
    static const bool copiesUpright = CopiesUpright();
    if (upright && copiesUpright) return Place(one, whole, place, upright);
    const Vector2 size = one.graphic->node->LocalRect().Size();
    float area = size.x * size.y * std::abs(place.a * place.d - place.b * place.c);
    if (area <= largestTriangle) return Place(one, whole, place, upright);
    Mesh parts = Quarter(whole);
    while ((area /= 4) > largestTriangle) parts = Quarter(parts);
    Place(one, parts, place, upright);
  }

  void Place(const Visible& one, const Mesh& mesh, const Matrix& place, bool upright) {
    const size_t first = vertices.size();
    Bounds bounds;
    vertices.resize(first + mesh.vertices.size());
    for (size_t i = 0; i < mesh.vertices.size(); ++i) {
      const Vector2 point = place * mesh.vertices[i].position;
      SDL_FPoint& pixel = vertices[first + i].position;
      pixel = upright ? SDL_FPoint{Round(point.x), Round(point.y)} : SDL_FPoint{point.x, point.y};
      bounds.Add(pixel.x, pixel.y);
    }
    if (one.clip != clipRect) {
      clipRect = one.clip;
      clip = ClipOf(one.clip);
    }
    if (SDL_RectEmpty(&clip) || !bounds.Touches(clip)) {
      vertices.resize(first);
      return;
    }
    const auto& pictures = mesh.pictures;
    const size_t plain = pictures.empty() ? mesh.indices.size() : pictures[0].index;
    if (plain > 0) AddPart(one, mesh, nullptr, first, {0, 0}, End(mesh, 0), bounds);
    for (size_t i = 0; i < pictures.size(); ++i) {
      AddPart(one, mesh, pictures[i].picture.get(), first, {pictures[i].vertex, pictures[i].index}, End(mesh, i + 1),
              bounds);
    }
  }

  struct Cursor {
    size_t vertex;
    size_t index;
  };
  static Cursor End(const Mesh& mesh, size_t next) {
    if (next < mesh.pictures.size()) return {mesh.pictures[next].vertex, mesh.pictures[next].index};
    return {mesh.vertices.size(), mesh.indices.size()};
  }

  void AddPart(const Visible& one, const Mesh& mesh, const Sprite* picture, size_t first, Cursor from, Cursor to,
               const Bounds& bounds) {
    if (from.index == to.index) return;
    const SDL_Point size = picture ? DrawnSize(one, mesh, *picture, first, from, to) : SDL_Point{};
    const TextureAtlas::Place source = picture ? atlas.Find(*picture, size.x, size.y) : TextureAtlas::Place{};
    const float shade = one.graphic->shade;
    for (size_t i = from.vertex; i < to.vertex; ++i) {
      const Mesh::Vertex& vertex = mesh.vertices[i];
      const Color& color = vertex.color;
      vertices[first + i].color = {Byte(color.r * shade), Byte(color.g * shade), Byte(color.b * shade),
                                   Byte(color.a * one.opacity)};
      vertices[first + i].tex_coord = {source.area.x + vertex.texture.x * source.area.width,
                                       source.area.y + vertex.texture.y * source.area.height};
    }
    const bool isSolid =
        !picture && to.index - from.index == 6 && IsSolid({&vertices[first + from.vertex], to.vertex - from.vertex});
    // What lies wholly within its clip area needs no clipping of its own.
    const Batch* last = batches.empty() ? nullptr : &batches.back();
    const bool joins = last && last->texture == source.texture && !last->isSolid && !isSolid &&
                       (SDL_RectEquals(&last->clip, &clip) || (bounds.Within(clip) && bounds.Within(last->clip)));
    if (!joins) {
      batches.push_back(
          {source.texture, clip, static_cast<int>(first + from.vertex), static_cast<int>(indices.size()), isSolid});
    }
    pieces.push_back({static_cast<int>(indices.size()), bounds.AreaWithin(clip)});
    const int shift = static_cast<int>(first) - batches.back().vertex;
    for (size_t i = from.index; i < to.index; ++i) indices.push_back(mesh.indices[i] + shift);
  }

  // A whole picture that rests upright is kept in the size that it has on the screen: copying takes a fraction of
  // the time of stretching it in every frame. A negative width stands for its mirror image.
  SDL_Point DrawnSize(const Visible& one, const Mesh& mesh, const Sprite& picture, size_t first, Cursor from,
                      Cursor to) const {
    const SDL_Point own{static_cast<int>(picture.area.width), static_cast<int>(picture.area.height)};
    if (to.vertex - from.vertex != 4 || one.graphic->lastScale != one.graphic->restScale) return own;
    const Mesh::Vertex* const corners = &mesh.vertices[from.vertex];
    if (corners[0].texture != Vector2{0, 0} || corners[2].texture != Vector2{1, 1}) return own;
    const SDL_FPoint start = vertices[first + from.vertex].position;
    const SDL_FPoint end = vertices[first + from.vertex + 2].position;
    const bool isUpright =
        start.y == vertices[first + from.vertex + 1].position.y && start.x != end.x && start.y < end.y;
    const SDL_Point drawn{static_cast<int>(end.x - start.x), static_cast<int>(end.y - start.y)};
    return isUpright && std::abs(drawn.x) <= 2 * own.x && drawn.y <= 2 * own.y ? drawn : own;
  }

  SDL_Rect ClipOf(Rect world) const {
    const Vector2 low = toPixels * world.Min();
    const Vector2 high = toPixels * world.Max();
    const SDL_Rect whole = CanvasPixels();
    const int x = static_cast<int>(Round(low.x));
    const int y = static_cast<int>(Round(high.y));
    const SDL_Rect wanted{x, y, static_cast<int>(Round(high.x)) - x, static_cast<int>(Round(low.y)) - y};
    SDL_Rect clip;
    return SDL_IntersectRect(&whole, &wanted, &clip) ? clip : SDL_Rect{0, 0, 0, 0};
  }
};

Renderer::Screen* Renderer::screen = nullptr;

void Renderer::Start(const WindowOptions& options) {
  Stop();
  const auto [window, target] = OpenWindow(options);
  screen = new Screen(window, target);
  Scene::MarkDirty();
}

void Renderer::Stop() {
  if (!screen) return;
  SDL_Renderer* target = screen->target;
  SDL_Window* window = screen->window;
  delete screen;
  screen = nullptr;
  SDL_DestroyRenderer(target);
  SDL_DestroyWindow(window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Renderer::SetOn(bool value) { on = value; }

void Renderer::Draw() {
  if (!Scene::dirty.picture || !screen) return;
  Scene::dirty.picture = false;
  if (!Guard("Draw", [] { on ? screen->Prepare() : Refill(); })) return screen->Forget();
  if (on) screen->Show();
}

void Renderer::Repaint() {
  if (screen) screen->shown = false;
  Scene::MarkDirty();
}

// Once a picture has been shown the system may reuse its memory, so it is painted again.
void Renderer::Save(const std::filesystem::path& png) {
  if (!screen) throw std::runtime_error("there is no screen to save");
  screen->Prepare();
  screen->Paint();
  const int width = static_cast<int>(pixels.x);
  const int height = static_cast<int>(pixels.y);
  std::vector<uint32_t> read(static_cast<size_t>(width) * height);
  SDL_RenderSetClipRect(screen->target, nullptr);
  if (SDL_RenderReadPixels(screen->target, nullptr, SDL_PIXELFORMAT_RGBA32, read.data(), width * 4) != 0) {
    throw std::runtime_error(std::string("the screen can't be read: ") + SDL_GetError());
  }
  for (uint32_t& pixel : read) pixel |= 0xff000000;
  WriteFile(png, PackPng(width, height, read));
}

Vector2 Renderer::CanvasSize() { return {canvasWidth, canvasWidth * viewport.height / viewport.width}; }
Rect Renderer::Viewport() { return viewport; }

Vector2 Renderer::WindowToCanvas(Vector2 fraction) {
  return {(fraction.x * pixels.x - viewport.x) / viewport.width * canvasWidth, (1 - fraction.y) * CanvasSize().y};
}

void Renderer::Resized() {
  if (!screen) return;
  screen->Measure();
  Scene::Root().SetSizeDelta(CanvasSize());
  for (Graphic* graphic : Scene::Root().GetAllInChildren<Graphic>()) graphic->MarkDirty();
  Scene::MarkTreeChanged();
}

const std::vector<Renderer::Visible>& Renderer::VisibleGraphics() {
  if (Scene::dirty.visible) {
    visible.clear();
    areas.assign(1, {});
    Collect(Scene::Root(), {nullptr, {}, 1, 0, 0});
    const auto below = [](const Visible& a, const Visible& b) { return a.order < b.order; };
    if (!std::is_sorted(visible.begin(), visible.end(), below)) std::stable_sort(visible.begin(), visible.end(), below);
    Scene::dirty.visible = false;
    Scene::dirty.clips = true;
  }
  if (Scene::dirty.clips) PlaceClips();
  return visible;
}

void Renderer::PlaceClips() {
  const Vector2 size = CanvasSize();
  areas[0].rect = {-size.x / 2, -size.y / 2, size.x, size.y};
  for (size_t i = 1; i < areas.size(); ++i)
    areas[i].rect = Common(areas[areas[i].outer].rect, areas[i].node->WorldRect());
  for (Visible& one : visible) one.clip = areas[one.area].rect;
  Scene::dirty.clips = false;
}

void Renderer::Collect(const Node& node, Visible found) {
  if (!node.activeInHierarchy) return;
  found.opacity *= node.opacity;
  if (const Canvas* canvas = node.Get<Canvas>()) {
    if (!canvas->Enabled()) return;
    found.order += canvas->Order();
  }
  if (const ClipArea* area = node.Get<ClipArea>(); area && area->ActiveAndEnabled()) {
    areas.push_back({&node, found.area, {}});
    found.area = static_cast<int>(areas.size()) - 1;
  }
  for (const auto& component : node.components) {
    found.graphic = dynamic_cast<Graphic*>(component.get());
    if (found.graphic && found.graphic->ActiveAndEnabled()) visible.push_back(found);
  }
  for (const auto& child : node.children) Collect(*child, found);
}

// A scale counts when two frames in a row have it, so that nothing is filled for each step of a movement.
bool Renderer::ChangedSize(Graphic& graphic) {
  const Matrix& world = graphic.node->World();
  const float scale = std::clamp(std::sqrt(world.a * world.a + world.b * world.b), 0.25f, 4.0f);
  const auto differs = [scale](float other) { return std::abs(scale - other) > 0.004f; };
  if (!differs(graphic.restScale)) {
    graphic.lastScale = graphic.restScale;
    return false;
  }
  if (differs(graphic.lastScale)) {
    graphic.lastScale = scale;
    Scene::MarkDirty();
    return false;
  }
  graphic.restScale = graphic.lastScale = scale;
  return true;
}

// A graphic that fails stays empty and is not asked again before it changes.
void Renderer::Refill() {
  for (const Visible& one : VisibleGraphics()) {
    Graphic& graphic = *one.graphic;
    const Rect place = graphic.node->LocalRect();
    if (!ChangedSize(graphic) && !graphic.dirty && graphic.filled == place) continue;
    graphic.dirty = false;
    graphic.filled = place;
    // Rasterised text is cached only while somebody holds it, and the new mesh often wants the same.
    const auto oldPictures = std::move(graphic.mesh.pictures);
    graphic.mesh.Clear();
    if (!Guard("Fill", [&] { graphic.Fill(graphic.mesh); })) graphic.mesh.Clear();
  }
}

}  // namespace engine
