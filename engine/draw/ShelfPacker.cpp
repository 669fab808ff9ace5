/*
 * Fills a page with rectangles in rows, preferring the row of least height that has room.
 */
#include "engine/draw/ShelfPacker.h"

namespace engine {

bool ShelfPacker::Add(int itemWidth, int itemHeight, int& x, int& y) {
  Shelf* best = nullptr;
  for (Shelf& shelf : shelves) {
    const bool fits = shelf.height >= itemHeight && shelf.end + itemWidth <= width;
    if (fits && (!best || shelf.height < best->height)) best = &shelf;
  }
  // An item 20 high accepts a shelf of up to 27 (20 + 5 + 2), and a taller one only when no new
  // shelf fits.
  const bool wasteful = !best || best->height > itemHeight + itemHeight / 4 + 2;
  if (wasteful && top + itemHeight <= height && itemWidth <= width) {
    shelves.push_back({top, itemHeight, 0});
    top += itemHeight;
    best = &shelves.back();
  }
  if (!best) return false;
  x = best->end;
  y = best->y;
  best->end += itemWidth;
  return true;
}

}  // namespace engine
