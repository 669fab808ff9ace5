#pragma once

#include <vector>

#include "engine/scene/Node.h"

namespace engine {
class Label;
class ListView;
}  // namespace engine

// One page's dot.
struct DotElem {
  engine::Ref<engine::Node> dotElemRoot;  // takes the clicks
  engine::Ref<engine::Node> dotDisable;   // its look while another page is shown
  engine::Ref<engine::Node> dotEnable;
  engine::Ref<engine::Label> dotText;  // the page's number
};

// Turns a horizontal list into pages: a numbered dot for each, which leads there, and arrows that tell of earlier and
// later ones; the first page always has the right one. A flick turns one page. The block `PageDots` carries this
// component.
//
//   pages->Init(pageCount, fill);
//   dots->Follow(*pages);
class PageDots : public engine::Component {
 public:
  engine::Ref<engine::Node> dotRootObj;
  engine::Ref<engine::Node> itemDot;  // hidden; each dot is a copy of it
  engine::Ref<engine::Node> leftArrow;
  engine::Ref<engine::Node> rightArrow;
  std::vector<DotElem> dotElemList;

  // Makes a dot for each item of the list, and takes over its `onEndDrag`. Call it again when the count has changed.
  void Follow(engine::ListView& list);

 private:
  void InitDots();
  void UpdateAllDots();
  void OnDotClicked(int index);
  void OnEndDrag();

  engine::Ref<engine::ListView> pages;
};

inline int CountPages(size_t items, int perPage) { return (static_cast<int>(items) + perPage - 1) / perPage; }

// Calls `fill(cell, item)` for the items of this page, and hides the cells that are left over.
template <class Cell, class Item, class Fill>
void FillPage(const std::vector<engine::Ref<Cell>>& cells, int page, const std::vector<Item>& items, Fill fill) {
  size_t index = static_cast<size_t>(page) * cells.size();
  for (Cell* cell : cells) {
    cell->node->SetActive(index < items.size());
    if (index < items.size()) fill(*cell, items[index++]);
  }
}
