#pragma once

#include <vector>

#include "engine/draw/Label.h"

namespace engine {

// Puts the active children side by side, one below the other, or in rows; in the frame after that in which they came
// or changed their size.
class Layout : public Component {
 public:
  enum class Direction { Horizontal, Vertical, Grid };
  Direction direction = Direction::Horizontal;
  Vector2 spacing;
  Vector2 cellSize;  // of a grid; 0: children keep their own size
  int columns = 0;   // of a grid; 0: as many as fit
  Align align = Align::Center;
  bool fitSize = false;  // makes its own rectangle as long as the children need: as wide in a row, else as high
  float padding = 0;
  void Place();                          // at once
  void PlaceLater() { placed.clear(); }  // before the frame is drawn, even if nothing seems to have changed
  void LateUpdate() override;

 private:
  struct Child {
    Ref<const Node> node;
    Vector2 size;
  };
  bool Unchanged() const;
  size_t ChildrenInRow(const std::vector<Node*>& children) const;
  void Arrange(const std::vector<Node*>& children);
  std::vector<Child> placed;
  Vector2 placedSize;
};
const char* const* EnumNames(Layout::Direction);

}  // namespace engine
