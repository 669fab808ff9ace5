#include "client/Scripts/Tools/MyScrollViewBase.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/scene/Type.h"

COMPONENT(MyScrollView, engine::ScrollView, FIELD(Cell), OPTIONAL_FIELD(TitleObj), FIELD(isUsingTitle),
          FIELD(RowOrColCount), FIELD(Spacing))

void MyScrollView::AddSection(std::function<size_t()> count, std::string title, Sprite sprite) {
  sections.push_back({std::move(count), std::move(title), std::move(sprite), 0, 0});
}

void MyScrollView::Refresh() {
  Cell->SetActive(false);
  for (const auto& cell : cells) cell->SetActive(false);
  CountRows();
  firstIndex = 0;
  lastIndex = -1;
  SetOffset({});
  CreateTitles();
  CreateCells();
  while (lastIndex + 1 < std::min(rowCount, cellRows)) FillRow(++lastIndex);
}

void MyScrollView::CountRows() {
  rowCount = 0;
  for (Section& section : sections) {
    section.firstRow = rowCount;
    section.rowCount = (static_cast<int>(section.count()) + RowOrColCount - 1) / RowOrColCount;
    rowCount += section.rowCount;
  }
  const float height =
      CellPitch().y * static_cast<float>(rowCount) + TitlePitch() * static_cast<float>(sections.size());
  content->SetSize({content->Size().x, height});
}

void MyScrollView::CreateTitles() {
  for (const auto& title : titles) title->Destroy();
  titles.clear();
  if (!isUsingTitle) return;
  TitleObj->SetActive(false);
  for (const Section& section : sections) {
    engine::Node* title = titles.emplace_back(TitleObj->Clone(content));
    title->SetActive(true);
    title->SetPivot({0.5f, 1});
    title->SetAnchors({0.5f, 1}, {0.5f, 1});
    const auto before = static_cast<float>(&section - sections.data());
    title->SetAnchoredPosition({0, -CellPitch().y * static_cast<float>(section.firstRow) - TitlePitch() * before});
    if (auto* label = title->GetInChildren<engine::Label>()) label->SetText(section.title);
    if (auto* image = title->GetInChildren<engine::Image>(); image && section.sprite) image->SetSprite(section.sprite);
  }
}

// One row more than fits, so that the window is full wherever it stands.
void MyScrollView::CreateCells() {
  cellRows = static_cast<int>(std::ceil(Viewport()->Size().y / CellPitch().y)) + 1;
  while (cells.size() < static_cast<size_t>(cellRows * RowOrColCount)) {
    engine::Node* cell = cells.emplace_back(Cell->Clone(content));
    cell->SetPivot({0, 1});
    cell->SetAnchors({0, 1}, {0, 1});
  }
}

void MyScrollView::Moved() {
  ScrollView::Moved();
  OnScrollMove();
}

void MyScrollView::OnScrollMove() {
  const float offset = Offset().y;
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
  const int section = SectionOf(row);
  for (int column = 0; column < RowOrColCount; ++column) {
    engine::Node* cell = cells[row % cellRows * RowOrColCount + column];
    cell->SetAnchoredPosition({CellPitch().x * static_cast<float>(column), -Top(row)});
    cell->SetActive(true);
    const int index = (row - sections[section].firstRow) * RowOrColCount + column;
    if (SetDataAction) SetDataAction(cell, section, index);
  }
}

int MyScrollView::SectionOf(int row) const {
  const auto found =
      std::ranges::find_if(sections, [&](const Section& one) { return row < one.firstRow + one.rowCount; });
  return static_cast<int>(found - sections.begin());
}

// How far the cells of a row lie below the start of the content.
float MyScrollView::Top(int row) const {
  return CellPitch().y * static_cast<float>(row) + TitlePitch() * static_cast<float>(SectionOf(row) + 1);
}
