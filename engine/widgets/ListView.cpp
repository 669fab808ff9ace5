#include "engine/widgets/ListView.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/scene/Type.h"

COMPONENT(engine::ListItem, engine::Component)
COMPONENT(engine::ListView, engine::ScrollView, FIELD(spacing), FIELD(padding), FIELD(columns), FIELD(upwards),
          FIELD(snaps), FIELD(snapVelocity))

namespace engine {

namespace {

constexpr float snapRate = 12;
constexpr float hair = 0.01f;  // what rounding may leave between two edges that touch

}  // namespace

void ListView::Awake() { TakeTemplates(); }

// A list may be filled before it wakes, by the form that it belongs to.
void ListView::TakeTemplates() {
  if (!templates.empty() || !content) return;
  columns = std::max(1, columns);
  for (int i = 0; i < content->ChildCount(); ++i) templates.emplace_back(content->Child(i));
  if (templates.empty()) return;
  cell = templates[0]->Size();
  for (const auto& one : templates) one->SetActive(false);
}

void ListView::Init(int newCount, Fill newFill) {
  TakeTemplates();
  TakeBackAll();
  fill = std::move(newFill);
  count = std::max(0, newCount);
  toldNearest = -1;
  Resize();
  JumpTo(0);
  Arrange();
}

void ListView::SetCount(int newCount, bool toStart) {
  newCount = std::max(0, newCount);
  if (!fill || newCount == count) return;
  const float position = toStart ? 0 : Position();
  TakeBackAll();
  count = newCount;
  Resize();
  JumpTo(position);
  Arrange();
}

void ListView::Resize() {
  if (!content) return;
  float length = 2 * padding + static_cast<float>(RowCount()) * Step() - (count ? spacing : 0);
  if (upwards) length = std::max(length, Along(Viewport()->Size()));
  const Vector2 size = content->Size();
  content->SetSize(horizontal ? Vector2{length, size.y} : Vector2{size.x, length});
}

float ListView::StartOf(int index) const { return padding + static_cast<float>(index / columns) * Step(); }

float ListView::Position() const {
  const float offset = Along(Offset());
  return upwards ? Along(content->Size() - Viewport()->Size()) - offset : offset;
}

void ListView::SetPosition(float value) {
  if (upwards) value = Along(content->Size() - Viewport()->Size()) - value;
  Place({value, value});
}

void ListView::JumpTo(float position) {
  Stop();
  if (content) SetPosition(std::clamp(position, 0.0f, Along(Range())));
}

float ListView::RestPosition(int index) const {
  const float middle = StartOf(index) + (Along(cell) - Along(Viewport()->Size())) / 2;
  return std::clamp(middle, 0.0f, Along(Range()));
}

Rect ListView::CellRect(int index) const {
  const Rect all = content->LocalRect();
  const float start = StartOf(index);
  if (horizontal) return {all.x + start, all.Center().y - cell.y / 2, cell.x, cell.y};
  const float width = static_cast<float>(columns) * (cell.x + spacing) - spacing;
  const float x = all.Center().x - width / 2 + static_cast<float>(index % columns) * (cell.x + spacing);
  return {x, upwards ? all.y + start : all.Max().y - start - cell.y, cell.x, cell.y};
}

Rect ListView::CellInWindow(int index) const {
  const Rect rect = CellRect(index);
  const Vector2 corner = content->LocalPosition() + rect.Min() * content->Scale();
  const Vector2 size = rect.Size() * content->Scale();
  return {corner.x, corner.y, size.x, size.y};
}

float ListView::DistanceFromMiddle(const ListItem& item) const {
  return Along(CellInWindow(item.index).Center() - Viewport()->LocalRect().Center());
}

Vector2 ListView::Corner(const ListItem& item) const {
  const Rect rect = CellInWindow(item.index);
  const auto withoutHair = [](float value) { return std::round(value / hair) * hair; };
  return {withoutHair(rect.x), withoutHair(rect.Max().y)};
}

ListItem* ListView::Shown(int index) const {
  const auto found =
      std::find_if(shown.begin(), shown.end(), [&](const Ref<ListItem>& item) { return item && item->index == index; });
  return found == shown.end() ? nullptr : found->get();
}

// An item that showed the same index is taken again, so that a refresh exchanges nothing.
ListItem* ListView::NewItem(const std::string& templateName) {
  auto found = idle.end();
  for (auto one = idle.begin(); one != idle.end(); ++one) {
    if (!*one || (*one)->templateName != templateName) continue;
    found = one;
    if ((*one)->index == asked) break;
  }
  if (found != idle.end()) {
    taken = *found;
    idle.erase(found);
  } else {
    const auto original = std::find_if(templates.begin(), templates.end(),
                                       [&](const Ref<Node>& one) { return one && one->name == templateName; });
    if (original == templates.end()) {
      throw std::runtime_error("list \"" + node->Path() + "\" has no template \"" + templateName + "\"");
    }
    Node* copy = (*original)->Clone(content);
    taken = copy->Get<ListItem>();
    if (!taken) taken = copy->Add<ListItem>();
    taken->templateName = templateName;
  }
  taken->index = asked;
  taken->node->SetActive(true);
  return taken;
}

void ListView::Ask(int index) {
  asked = index;
  taken = nullptr;
  Ref<ListItem> item;
  Guard("list item", [&] { item = fill(*this, index); });
  if (taken && taken != item) idle.push_back(taken);
  asked = -1;
  if (!item) return;
  item->index = index;
  item->fresh = false;
  shown.push_back(item);
}

void ListView::TakeBack(ListItem* item) {
  std::erase(shown, item);
  idle.emplace_back(item);
}

void ListView::TakeBackAll() {
  idle.insert(idle.end(), shown.begin(), shown.end());
  shown.clear();
}

void ListView::HideIdle() {
  std::erase_if(idle, [](const Ref<ListItem>& item) { return !item; });
  for (const auto& item : std::vector(idle)) {
    if (item) item->node->SetActive(false);
  }
}

// Items leave before others come, so that those are the same objects and stay active.
void ListView::Arrange() {
  if (!fill || !content || asked >= 0 || Step() <= 0) return;
  arrangedFor = Viewport()->Size();
  const float from = Position() + hair - padding;
  const float to = from + Along(arrangedFor) - 2 * hair;
  const int firstRow = std::max(0, ToInteger<int>(std::floor((from - Along(cell)) / Step())) + 1);
  const int lastRow = std::min(RowCount(), ToInteger<int>(std::ceil(to / Step()))) - 1;
  const int first = firstRow * columns;
  const int end = std::min(count, (lastRow + 1) * columns);

  for (const auto& item : std::vector(shown)) {
    if (!item || item->index < first || item->index >= end) TakeBack(item);
  }
  for (int index = first; index < end; ++index) {
    if (!Shown(index)) Ask(index);
  }
  std::erase_if(shown, [](const Ref<ListItem>& item) { return !item; });
  std::sort(shown.begin(), shown.end(), [](const auto& a, const auto& b) { return a->index < b->index; });
  for (const auto& item : shown) {
    const Rect rect = CellRect(item->index);
    item->node->SetLocalPosition(rect.Min() + rect.Size() * item->node->Pivot());
  }
  HideIdle();
}

void ListView::RefreshShown() {
  if (asked >= 0) return;
  TakeBackAll();
  Arrange();
}

void ListView::Refresh(int index) {
  ListItem* item = Shown(index);
  if (!item || asked >= 0) return;
  TakeBack(item);
  Arrange();
}

void ListView::MoveTo(int index, float offset) {
  if (fill && count) JumpTo(StartOf(std::clamp(index, 0, count - 1)) - padding - offset);
}

int ListView::NearestItem() const {
  if (!fill || !content || count == 0) return -1;
  const float middle = Position() + (Along(Viewport()->Size()) - Along(cell)) / 2 - padding;
  return std::clamp(ToInteger<int>(std::round(middle / Step())), 0, RowCount() - 1) * columns;
}

void ListView::SnapTo(int index, float speed) {
  Stop();
  if (!fill || count == 0) return;
  snapTarget = std::clamp(index, 0, count - 1);
  snapSpeed = speed;
}

void ListView::Stop() {
  ScrollView::Stop();
  ClearSnap();
}

void ListView::Glide(float seconds) {
  if (!fill || count == 0) return;
  const bool comesToRest = snaps && std::abs(Along(velocity)) < snapVelocity;
  if (snapTarget < 0 && !comesToRest) return ScrollView::Glide(seconds);
  if (snapTarget < 0) SnapTo(NearestItem());
  const float rest = RestPosition(snapTarget);
  const float way = rest - Position();
  if (std::abs(way) < 0.5f) {
    ClearSnap();
    if (way != 0) SetPosition(rest);
    return;
  }
  float step = way * (1 - std::exp(-snapRate * seconds));
  if (snapSpeed > 0) step = std::clamp(step, -snapSpeed * seconds, snapSpeed * seconds);
  SetPosition(rest - way + step);
}

void ListView::Moved() {
  Arrange();
  ScrollView::Moved();
}

void ListView::LateUpdate() {
  if (!fill || !content) return;
  if (arrangedFor != Viewport()->Size()) Arrange();
  ScrollView::LateUpdate();
  const int nearest = NearestItem();
  if (std::exchange(toldNearest, nearest) != nearest && nearest >= 0) onNearestChange(nearest);
}

void ListView::OnBeginDrag(const PointerEvent& event) {
  ScrollView::OnBeginDrag(event);
  if (onBeginDrag) onBeginDrag();
}

void ListView::OnDrag(const PointerEvent& event) {
  ScrollView::OnDrag(event);
  if (onDragging) onDragging();
}

void ListView::OnEndDrag(const PointerEvent& event) {
  if (!Dragging()) return;
  ScrollView::OnEndDrag(event);
  if (onEndDrag) onEndDrag();
}

void ListView::OnWheel(float lines) {
  if (!snaps) return ScrollView::OnWheel(lines);
  SnapTo(NearestItem() + (lines > 0 ? -columns : columns));
}

}  // namespace engine
