#include "engine/widgets/Layout.h"

#include <algorithm>

#include "engine/scene/Type.h"

COMPONENT(engine::Layout, engine::Component, FIELD(direction), FIELD(spacing), FIELD(cellSize), FIELD(columns),
          FIELD(align), FIELD(fitSize), FIELD(padding))

namespace engine {

const char* const* EnumNames(Layout::Direction) {
  static const char* const names[] = {"Horizontal", "Vertical", "Grid", nullptr};
  return names;
}

namespace {

float Shift(Align align) { return align == Align::Left ? 0 : align == Align::Center ? 0.5f : 1; }

bool Counts(const Node& child) { return child.Alive() && child.ActiveSelf(); }
Vector2 Extent(const Node& child) { return child.Size() * child.Scale(); }

}  // namespace

bool Layout::Unchanged() const {
  if (placedSize != node->Size()) return false;
  size_t count = 0;
  for (int i = 0; i < node->ChildCount(); ++i) {
    const Node* child = node->Child(i);
    if (!Counts(*child)) continue;
    if (count == placed.size() || placed[count].node != child || placed[count].size != Extent(*child)) return false;
    ++count;
  }
  return count == placed.size();
}

void Layout::LateUpdate() {
  if (!Unchanged()) Place();
}

void Layout::Place() {
  placed.clear();
  std::vector<Node*> children;
  for (int i = 0; i < node->ChildCount(); ++i) {
    Node* child = node->Child(i);
    if (!Counts(*child)) continue;
    if (direction == Direction::Grid && cellSize != Vector2{}) child->SetSize(cellSize);
    children.push_back(child);
    placed.push_back({child, Extent(*child)});
  }
  const Vector2 before = node->Size();
  Arrange(children);
  placedSize = node->Size();
  Layout* around = node->Parent() ? node->Parent()->Get<Layout>() : nullptr;
  if (around && before != placedSize) around->Place();
}

size_t Layout::ChildrenInRow(const std::vector<Node*>& children) const {
  if (direction == Direction::Horizontal || children.empty()) return std::max<size_t>(1, children.size());
  if (direction == Direction::Vertical) return 1;
  if (columns > 0) return columns;
  const float step = std::max(1.0f, Extent(*children[0]).x + spacing.x);
  return std::max(1, ToInteger<int>((node->Size().x - 2 * padding + spacing.x + 0.01f) / step));
}

void Layout::Arrange(const std::vector<Node*>& children) {
  const size_t inRow = ChildrenInRow(children);
  struct Row {
    float width = 0;
    float height = 0;
  };
  std::vector<Row> rows((children.size() + inRow - 1) / inRow);
  for (size_t i = 0; i < children.size(); ++i) {
    Row& row = rows[i / inRow];
    row.width += Extent(*children[i]).x + (i % inRow ? spacing.x : 0);
    row.height = std::max(row.height, Extent(*children[i]).y);
  }
  float width = 0;
  float height = rows.empty() ? 0 : spacing.y * static_cast<float>(rows.size() - 1);
  for (const Row& row : rows) {
    width = std::max(width, row.width);
    height += row.height;
  }
  const bool horizontal = direction == Direction::Horizontal;
  if (fitSize && horizontal) node->SetSize({width + 2 * padding, node->Size().y});
  if (fitSize && !horizontal) node->SetSize({node->Size().x, height + 2 * padding});

  const Rect rect = node->LocalRect();
  float top = rect.Max().y - (horizontal ? (rect.height - height) / 2 : padding);
  for (size_t r = 0; r < rows.size(); ++r) {
    // The last row of a grid begins below the others, however short it is.
    const float taken = direction == Direction::Grid ? width : rows[r].width;
    float left = rect.x + padding + (rect.width - 2 * padding - taken) * Shift(align);
    for (size_t i = r * inRow; i < std::min(children.size(), (r + 1) * inRow); ++i) {
      Node& child = *children[i];
      const Vector2 size = Extent(child);
      child.SetLocalPosition(Vector2{left, top - (rows[r].height + size.y) / 2} + size * child.Pivot());
      left += size.x + spacing.x;
    }
    top -= rows[r].height + spacing.y;
  }
}

}  // namespace engine
