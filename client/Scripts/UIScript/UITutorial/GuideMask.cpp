#include "client/Scripts/UIScript/UITutorial/GuideMask.h"

#include "engine/scene/Node.h"
#include "engine/scene/Type.h"

COMPONENT(GuideMask, engine::Graphic)

void GuideMask::Play(const engine::Node* target) {
  engine::Rect area;
  if (target) {
    const engine::Matrix toLocal = node->World().Inverse();
    const engine::Vector2 min = toLocal * target->WorldRect().Min();
    const engine::Vector2 size = toLocal * target->WorldRect().Max() - min;
    area = {min.x, min.y, size.x, size.y};
  }
  if (area == hole) return;
  hole = area;
  MarkDirty();
}

// Four bands between the outer rectangle and the hole.
void GuideMask::Fill(engine::Mesh& mesh) {
  const engine::Vector2 outerMin = node->LocalRect().Min();
  const engine::Vector2 outerMax = node->LocalRect().Max();
  const engine::Vector2 min = hole.Min();
  const engine::Vector2 max = hole.Max();
  const engine::Vector2 corners[] = {outerMin, min,      {max.x, min.y}, {outerMax.x, outerMin.y},
                                     max,      outerMax, {min.x, max.y}, {outerMin.x, outerMax.y}};
  for (const engine::Vector2 corner : corners) mesh.vertices.push_back({corner, {}, color});
  mesh.indices = {0, 1, 2, 2, 3, 0, 3, 2, 4, 4, 5, 3, 6, 7, 5, 5, 4, 6, 7, 6, 1, 1, 0, 7};
}

bool GuideMask::Hit(engine::Vector2 world) const { return !hole.Contains(node->World().Inverse() * world); }
