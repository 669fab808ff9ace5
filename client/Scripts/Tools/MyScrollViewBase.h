#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Graphic.h"
#include "engine/scene/Node.h"
#include "engine/widgets/ScrollView.h"

enum class MyScrollType { Horizontal, Vertical };

// A long list in sections, each below its title, that has only as many cells as fit on the screen. A section begins a
// new row, and the places that its last row has left come as cells without an item. A horizontal list is the same
// on its side: its rows stand upright.
class MyScrollView : public engine::ScrollView {
 public:
  MyScrollType myType = MyScrollType::Vertical;
  engine::Ref<engine::Node> Cell;      // the two templates
  engine::Ref<engine::Node> TitleObj;  // shows its section in its first label and image
  bool isUsingTitle = false;
  int RowOrColCount = 1;  // cells side by side
  engine::Vector2 Spacing;

  // Fills a cell, which may show another item already.
  std::function<void(engine::Node* cell, int dataIndex, int curIndex)> SetDataAction;

  // Counts the items again, goes to the start and fills all cells.
  void Refresh();

  // The steps of that. Rows are counted through all sections, and `index` is a cell's place in its row.
  void CreatTitle();
  void SetTitlePosition(engine::Node* title, int dataIndex);
  void CreatCell();
  void SetCellPosition(engine::Node* cell, int rowIndex, int index);  // and fills it
  engine::Vector2 GetPosition(int rowIndex, int index) const;
  int GetObjectToPlaceDataIndex(int cellIndex) const;  // the place in its section of a cell, counted through all rows

 protected:
  using Sprite = std::shared_ptr<const engine::Sprite>;
  void AddSection(std::function<size_t()> count, std::string title, Sprite sprite);
  void Moved() override;

 private:
  struct Section {
    std::function<size_t()> count;
    std::string title;
    Sprite sprite;
    int firstRow;
    int rowCount;
  };
  void SetContentSize();
  void OnScrollMove();
  void FillRow(int row);
  int GetPlaceDataIndex(int row) const;  // its section
  float Top(int row) const;
  float Along(engine::Vector2 v) const { return myType == MyScrollType::Vertical ? v.y : v.x; }
  engine::Vector2 CellPitch() const { return Cell->Size() + Spacing; }
  float TitlePitch() const { return isUsingTitle ? Along(TitleObj->Size() + Spacing) : 0; }

  std::vector<Section> sections;
  std::vector<engine::Ref<engine::Node>> titles;
  std::vector<engine::Ref<engine::Node>> cells;  // a row shares them with those that are `cellRows` away
  int cellRows = 0;
  int rowCount = 0;
  int firstIndex = 0;  // of the filled rows
  int lastIndex = -1;
};

// The same over lists of one kind of item:
//
//   CreatData(model.DiamondList, "钻石");
//   SetDataAction = [this](Node* cell, int section, int index) { Fill(cell, Item(section, index)); };
//   Refresh();
template <class T>
class MyScrollViewBase : public MyScrollView {
 public:
  // The list stays the caller's, and lives as long as this.
  void CreatData(const std::vector<T>& list, std::string TitleName = {}, Sprite sprite = nullptr) {
    lists.push_back(&list);
    AddSection([&list] { return list.size(); }, std::move(TitleName), std::move(sprite));
  }
  // Null for a place without an item.
  const T* Item(int dataIndex, int curIndex) const {
    const std::vector<T>& list = *lists[dataIndex];
    return static_cast<size_t>(curIndex) < list.size() ? &list[curIndex] : nullptr;
  }

 private:
  std::vector<const std::vector<T>*> lists;
};
