#include "engine/draw/Image.h"

#include <algorithm>
#include <numbers>

#include "engine/scene/Node.h"
#include "engine/scene/Type.h"

COMPONENT(engine::Image, engine::Graphic, FIELD(sprite), FIELD(fillAmount), FIELD(fillFrom), FIELD(keepAspect),
          FIELD(cleared))

namespace engine {

namespace {

float Held(float amount) { return amount > 0 ? std::min(amount, 1.0f) : 0; }

Rect Fitted(Rect place, Vector2 picture) {
  const float scale = std::min(place.width / picture.x, place.height / picture.y);
  const Vector2 size = picture * scale;
  return {place.Center().x - size.x / 2, place.Center().y - size.y / 2, size.x, size.y};
}

// Stops along one axis: the places of the picture's edges and borders, and what they are in the picture.
struct Stops {
  float place[4];
  float texture[4];
};
Stops Cut(float start, float length, float low, float high, float pixels) {
  const float squeeze = low + high > length ? length / (low + high) : 1;
  return {{start, start + low * squeeze, start + length - high * squeeze, start + length},
          {0, low / pixels, 1 - high / pixels, 1}};
}

// Adds the part of a quad that lies within `shown`. It takes a whole pixel of the picture at least: less comes out in
// plain colour.
void AddWithin(Mesh& mesh, Rect place, Rect part, Rect shown, Vector2 pixel, Color color) {
  const Vector2 low{std::max(place.x, shown.x), std::max(place.y, shown.y)};
  const Vector2 high{std::min(place.Max().x, shown.Max().x), std::min(place.Max().y, shown.Max().y)};
  if (low.x >= high.x || low.y >= high.y) return;
  const Vector2 unit{part.width / place.width, part.height / place.height};
  mesh.AddQuad({low.x, low.y, high.x - low.x, high.y - low.y}, color,
               {part.x + (low.x - place.x) * unit.x, part.y + (place.Max().y - high.y) * unit.y,
                std::max((high.x - low.x) * unit.x, pixel.x), std::max((high.y - low.y) * unit.y, pixel.y)});
}

void AddStretched(Mesh& mesh, Rect place, const Sprite& sprite, Rect shown, Color color) {
  const auto& border = sprite.border;
  const Stops across = Cut(place.x, place.width, border.left, border.right, sprite.area.width);
  const Stops up = Cut(place.y, place.height, border.bottom, border.top, sprite.area.height);
  const Vector2 pixel{1.01f / sprite.area.width, 1.01f / sprite.area.height};
  for (int y = 0; y < 3; ++y) {
    for (int x = 0; x < 3; ++x) {
      const Rect piece{across.place[x], up.place[y], across.place[x + 1] - across.place[x],
                       up.place[y + 1] - up.place[y]};
      const Rect part{across.texture[x], 1 - up.texture[y + 1], across.texture[x + 1] - across.texture[x],
                      up.texture[y + 1] - up.texture[y]};
      AddWithin(mesh, piece, part, shown, pixel, color);
    }
  }
}

// A fan from the middle over the corners that the hand of a clock has passed.
void AddAround(Mesh& mesh, Rect place, float amount, Color color) {
  const auto add = [&](float turn) {
    const float angle = turn * 2 * std::numbers::pi_v<float>;
    Vector2 edge{std::sin(angle), std::cos(angle)};
    edge = edge / std::max(std::abs(edge.x), std::abs(edge.y)) / 2 + Vector2{0.5f, 0.5f};
    mesh.vertices.push_back({place.Min() + edge * place.Size(), {edge.x, 1 - edge.y}, color});
  };
  const int middle = static_cast<int>(mesh.vertices.size());
  mesh.vertices.push_back({place.Center(), {0.5f, 0.5f}, color});
  add(0);
  for (const float corner : {0.125f, 0.375f, 0.625f, 0.875f, 1.0f}) {
    add(std::min(corner, amount));
    const int last = static_cast<int>(mesh.vertices.size()) - 1;
    for (const int index : {middle, last - 1, last}) mesh.indices.push_back(index);
    if (corner >= amount) break;
  }
}

Rect Part(Rect whole, FillFrom from, float amount) {
  Rect part = whole;
  if (from == FillFrom::Left || from == FillFrom::Right) part.width *= amount;
  if (from == FillFrom::Bottom || from == FillFrom::Top) part.height *= amount;
  if (from == FillFrom::Right) part.x += whole.width - part.width;
  if (from == FillFrom::Top) part.y += whole.height - part.height;
  return part;
}

}  // namespace

const char* const* EnumNames(FillFrom) {
  static const char* const names[] = {"Left", "Right", "Bottom", "Top", "Around", nullptr};
  return names;
}

void Image::SetSprite(std::shared_ptr<const engine::Sprite> value) {
  if (value == sprite && cleared == !value) return;
  sprite = std::move(value);
  cleared = !sprite;
  MarkDirty();
}

void Image::SetFillAmount(float value) {
  value = Held(value);
  if (value == fillAmount) return;
  fillAmount = value;
  MarkDirty();
}

void Image::SetNativeSize() {
  if (sprite) node->SetSize(sprite->area.Size());
}

void Image::Fill(Mesh& mesh) {
  const float amount = Held(fillAmount);
  Rect place = node->LocalRect();
  if (cleared || amount == 0 || place.width <= 0 || place.height <= 0) return;
  if (sprite && keepAspect) place = Fitted(place, sprite->area.Size());
  mesh.Use(sprite);
  if (fillFrom == FillFrom::Around && amount < 1) return AddAround(mesh, place, amount, color);
  const Rect shown = Part(place, fillFrom, amount);
  if (sprite) {
    AddStretched(mesh, place, *sprite, shown, color);
  } else {
    mesh.AddQuad(shown, color);
  }
}

}  // namespace engine
