#include "engine/draw/Graphic.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Type.h"

COMPONENT(engine::Graphic, engine::Component, FIELD(color), FIELD(touchable))
COMPONENT(engine::Canvas, engine::Component, FIELD(order))
COMPONENT(engine::ClipArea, engine::Component)

namespace engine {

void Mesh::Use(std::shared_ptr<const Sprite> picture) {
  const Sprite* present = pictures.empty() ? nullptr : pictures.back().picture.get();
  if (picture.get() != present) pictures.push_back({vertices.size(), indices.size(), std::move(picture)});
}

void Mesh::AddQuad(Rect place, Color color, Rect part, const Matrix& turned) {
  if (color.a <= 0) return;
  const int first = static_cast<int>(vertices.size());
  const Vector2 low = place.Min();
  const Vector2 high = place.Max();
  const Vector2 start = part.Min();
  const Vector2 end = part.Max();
  vertices.push_back({turned * Vector2{low.x, high.y}, start, color});
  vertices.push_back({turned * high, {end.x, start.y}, color});
  vertices.push_back({turned * Vector2{high.x, low.y}, end, color});
  vertices.push_back({turned * low, {start.x, end.y}, color});
  for (const int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
}

void Mesh::Clear() {
  vertices.clear();
  indices.clear();
  pictures.clear();
}

void Graphic::SetColor(engine::Color value) {
  if (color == value) return;
  color = value;
  MarkDirty();
}

void Graphic::SetShade(float value) {
  if (shade == value) return;
  shade = value;
  if (ActiveAndEnabled()) Scene::MarkDirty();
}

void Graphic::MarkDirty() {
  dirty = true;
  if (ActiveAndEnabled()) Scene::MarkDirty();
}

float Graphic::PixelsPerUnit() const { return restScale * Renderer::Viewport().width / Renderer::CanvasSize().x; }

void Graphic::OnEnable() { MarkDirty(); }

// What is hidden needs no mesh, and gives up the pictures that it held.
void Graphic::OnDisable() { mesh = {}; }

void Canvas::SetOrder(int value) {
  order = value;
  Scene::MarkTreeChanged();
}

}  // namespace engine
