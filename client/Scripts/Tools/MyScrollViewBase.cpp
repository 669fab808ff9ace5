/*
 * Lays a sectioned list out in rows and shows it through a ring of reused cells. Refresh counts
 * the items into rows, places a title for each section and fills the first rows; after that,
 * scrolling moves the window of filled rows, firstIndex to lastIndex, one row at a time and
 * refills the cells that fall free. All positions rest on the row numbers that SetContentSize
 * stores, so it must run before titles and cells are placed.
 */
#include "client/Scripts/Tools/MyScrollViewBase.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/scene/Type.h"

using engine::Node;
using engine::Vector2;

const char* const* EnumNames(MyScrollType) {
  static const char* const names[] = {"Horizontal", "Vertical", nullptr};
  return names;
}

COMPONENT(MyScrollView, engine::ScrollView, FIELD(myType), FIELD(Cell), OPTIONAL_FIELD(TitleObj), FIELD(isUsingTitle),
          FIELD(RowOrColCount), FIELD(Spacing))

void MyScrollView::AddSection(std::function<size_t()> count, std::string title, Sprite sprite) {
  sections.push_back({std::move(count), std::move(title), std::move(sprite), 0, 0});
}

void MyScrollView::Refresh() {
  vertical = myType == MyScrollType::Vertical;
  horizontal = !vertical;
  Cell->SetActive(false);
  for (const auto& cell : cells) cell->SetActive(false);
  SetContentSize();
  // Reset before the offset, so that a move reported by SetOffset finds offset 0 and an empty
  // window, with which OnScrollMove has nothing to do.
  firstIndex = 0;
  lastIndex = -1;
  SetOffset({});
  CreatTitle();
  CreatCell();
}

void MyScrollView::SetContentSize() {
  rowCount = 0;
  for (Section& section : sections) {
    section.firstRow = rowCount;
    // Rounds up: 7 items at 3 a row give (7 + 2) / 3 = 3 rows, and an empty section gives none but
    // keeps its title. RowOrColCount must be at least 1.
    section.rowCount = (static_cast<int>(section.count()) + RowOrColCount - 1) / RowOrColCount;
    rowCount += section.rowCount;
  }
  const float length =
      Along(CellPitch()) * static_cast<float>(rowCount) + TitlePitch() * static_cast<float>(sections.size());
  content->SetSize(vertical ? Vector2{content->Size().x, length} : Vector2{length, content->Size().y});
}

void MyScrollView::CreatTitle() {
  for (const auto& title : titles) title->Destroy();
  titles.clear();
  if (!isUsingTitle) return;
  TitleObj->SetActive(false);
  for (int section = 0; section < std::ssize(sections); ++section) {
    Node* title = titles.emplace_back(TitleObj->Clone(content));
    title->SetActive(true);
    SetTitlePosition(title, section);
  }
}

void MyScrollView::SetTitlePosition(Node* title, int dataIndex) {
  const Section& section = sections[dataIndex];
  const Vector2 edge = vertical ? Vector2{0.5f, 1} : Vector2{0, 0.5f};
  title->SetPivot(edge);
  title->SetAnchors(edge, edge);
  // With rows 100 apart, titles 40 and firstRow 3, the second title starts at 300 + 40 = 340;
  // Top(3) counts that title too and gives 380, just below it.
  const float start =
      Along(CellPitch()) * static_cast<float>(section.firstRow) + TitlePitch() * static_cast<float>(dataIndex);
  title->SetAnchoredPosition(vertical ? Vector2{0, -start} : Vector2{start, 0});
  if (auto* label = title->GetInChildren<engine::Label>()) label->SetText(section.title);
  if (auto* image = title->GetInChildren<engine::Image>(); image && section.sprite) image->SetSprite(section.sprite);
}

// One row more than fits, so that the window is full wherever it stands.
void MyScrollView::CreatCell() {
  cellRows = static_cast<int>(std::ceil(Along(Viewport()->Size()) / Along(CellPitch()))) + 1;
  while (cells.size() < static_cast<size_t>(cellRows * RowOrColCount)) {
    Node* cell = cells.emplace_back(Cell->Clone(content));
    cell->SetPivot({0, 1});
    cell->SetAnchors({0, 1}, {0, 1});
  }
  while (lastIndex + 1 < std::min(rowCount, cellRows)) FillRow(++lastIndex);
}

void MyScrollView::Moved() {
  ScrollView::Moved();
  OnScrollMove();
}

void MyScrollView::OnScrollMove() {
  const float offset = Along(Offset());
  // The window keeps its length of cellRows, so the row that enters has the same remainder in
  // FillRow as the one that leaves and takes over its cells. With rows 100 apart, no titles and
  // offset 250, the first row becomes 2, as 250 is past 200 but not past 300. A list whose rows
  // are all filled runs neither loop.
  while (lastIndex != rowCount - 1 && offset > Top(firstIndex + 1)) {
    ++firstIndex;
    FillRow(++lastIndex);
  }
  while (firstIndex != 0 && offset < Top(firstIndex)) {
    --lastIndex;
    FillRow(--firstIndex);
  }
}

void MyScrollView::FillRow(int row) {
  for (int i = 0; i < RowOrColCount; ++i) SetCellPosition(cells[row % cellRows * RowOrColCount + i], row, i);
}

void MyScrollView::SetCellPosition(Node* cell, int rowIndex, int index) {
  cell->SetAnchoredPosition(GetPosition(rowIndex, index));
  cell->SetActive(true);
  const int curIndex = GetObjectToPlaceDataIndex(rowIndex * RowOrColCount + index);
  if (SetDataAction) SetDataAction(cell, GetPlaceDataIndex(rowIndex), curIndex);
}

Vector2 MyScrollView::GetPosition(int rowIndex, int index) const {
  const Vector2 aside = CellPitch() * static_cast<float>(index);
  return vertical ? Vector2{aside.x, -Top(rowIndex)} : Vector2{Top(rowIndex), -aside.y};
}

// At 3 a row, a first section of 7 items takes rows 0 to 2; cell 10 lies in row 3, so its place in
// the second section is 10 - 9 = 1. Cells 7 and 8 give places past the first section's items.
int MyScrollView::GetObjectToPlaceDataIndex(int cellIndex) const {
  const int section = GetPlaceDataIndex(cellIndex / RowOrColCount);
  return section < std::ssize(sections) ? cellIndex - sections[section].firstRow * RowOrColCount : cellIndex;
}

// An empty section ends where it begins, so the search passes over it to the one that holds the
// row. A row past the end gives the number of sections.
int MyScrollView::GetPlaceDataIndex(int row) const {
  const auto found =
      std::ranges::find_if(sections, [&](const Section& one) { return row < one.firstRow + one.rowCount; });
  return static_cast<int>(found - sections.begin());
}

// How far the cells of a row lie from the start of the content.
float MyScrollView::Top(int row) const {
  return Along(CellPitch()) * static_cast<float>(row) + TitlePitch() * static_cast<float>(GetPlaceDataIndex(row) + 1);
}
