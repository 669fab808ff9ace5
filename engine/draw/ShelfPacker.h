#pragma once

#include <vector>

namespace engine {

// Finds room for rectangles on a page, side by side on shelves of like heights.
class ShelfPacker {
 public:
  ShelfPacker(int width, int height) : width(width), height(height) {}
  bool Add(int itemWidth, int itemHeight, int& x, int& y);  // false when there is no room left

 private:
  struct Shelf {
    int y;
    int height;
    int end;
  };
  int width;
  int height;
  int top = 0;
  std::vector<Shelf> shelves;
};

}  // namespace engine
