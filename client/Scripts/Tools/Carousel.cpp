/*
 * Moves a strip of child cells along one axis, by finger, by call or by itself, and sends cells
 * from one end to the other so that it never runs out. Each frame first mends the ends, then takes
 * a step of the present glide or counts towards the next one, then works out the index from where
 * the header cell stands. The order of the children must match their order in space, since the
 * ends and the nearest cell are found by it.
 */
#include "client/Scripts/Tools/Carousel.h"

#include <algorithm>
#include <limits>

#include "engine/base/Time.h"
#include "engine/scene/Node.h"
#include "engine/scene/Type.h"

const char* const* EnumNames(Carousel::Axis) {
  static const char* const names[] = {"Horizontal", "Vertical", nullptr};
  return names;
}

COMPONENT(Carousel, engine::Component, FIELD(CellSize), FIELD(Spacing), FIELD(MoveAxis), FIELD(TweenStepCount),
          FIELD(AutoLoop), FIELD(LoopSpace), FIELD(LoopDir), FIELD(Drag))

int Carousel::CellCount() const { return node->ChildCount(); }

engine::Vector2 Carousel::Pitch() const {
  const engine::Vector2 pitch = CellSize + Spacing;
  return MoveAxis == Axis::Horizontal ? engine::Vector2{pitch.x, 0} : engine::Vector2{0, pitch.y};
}

void Carousel::Awake() { header = node->Child(0); }

void Carousel::OnEnable() {
  dragging = false;
  resizeChildren();
}

void Carousel::resizeChildren() {
  for (int i = 0; i < CellCount(); ++i) {
    node->Child(i)->SetLocalPosition(Pitch() * static_cast<float>(i));
    node->Child(i)->SetSizeDelta(CellSize);
  }
  // A glide under way was measured from the old places and would carry the cells off the middle.
  EndGlide();
}

void Carousel::AddChild(engine::Node* cell) {
  if (!cell) return;
  // Fetched before the new cell joins, which would otherwise be the last one itself.
  const engine::Node* last = node->Child(CellCount() - 1);
  cell->SetParent(node);
  cell->SetLocalPosition(last ? last->LocalPosition() + Pitch() : engine::Vector2{});
  if (!last) header = cell;
}

bool Carousel::ContentIsLongerThanRect() const {
  // There is one gap fewer than cells: five cells of 100 with gaps of 10 make 5 * 110 - 10 = 540.
  return Along(CellSize + Spacing) * static_cast<float>(CellCount()) - Along(Spacing) > Along(node->Size());
}

void Carousel::Update() {
  if (!ContentIsLongerThanRect()) return;
  LoopCell(GetBoundaryState());
  // A finger on the strip holds the glide back, and the first OnDrag ends it.
  if (gliding && EnsureListCanAdjust()) {
    // The last step has been made a frame earlier; the index is brought up to date in the next
    // frame.
    if (step == TweenStepCount) return EndGlide();
    Glide();
  }
  if (AutoLoop && !gliding && EnsureListCanAdjust()) Advance();
  ShowIndex();
}

int Carousel::GetBoundaryState() const {
  const engine::Rect window = node->WorldRect();
  // Tested first, so if both ends show, the low one is served.
  if (Along(node->Child(0)->WorldRect().Min()) >= Along(window.Min())) return -1;
  return Along(node->Child(CellCount() - 1)->WorldRect().Max()) < Along(window.Max()) ? 1 : 0;
}

void Carousel::LoopCell(int dir) {
  engine::Node* first = node->Child(0);
  engine::Node* last = node->Child(CellCount() - 1);
  if (dir < 0) {
    last->SetLocalPosition(first->LocalPosition() - Pitch());
    // Changes the order among the children along with the place, which keeps the two in step.
    last->SetAsFirstSibling();
  } else if (dir > 0) {
    first->SetLocalPosition(last->LocalPosition() + Pitch());
    first->SetAsLastSibling();
  }
}

void Carousel::Glide() {
  ++step;
  // Equal steps: a way of 200 over 10 frames moves the cells 20 each time.
  TweenToCorrect(glide / static_cast<float>(TweenStepCount));
}

void Carousel::Advance() {
  // Counts only frames without a glide or a drag, because Update calls this only then.
  waited += engine::Time::Delta();
  if (waited <= LoopSpace) return;
  waited = 0;
  MoveToIndex(index + LoopDir);
}

// A cell counts as arrived one unit before it is there.
void Carousel::ShowIndex() {
  if (!header) header = node->Child(0);
  const float cells = Along(header->LocalPosition()) / (Along(Pitch()) - 1);
  const int passed = engine::ToInteger<int16_t>(cells);
  // With five cells, a header two pitches past the middle on the high side means that cell 3 is
  // there; two pitches on the low side mean cell 2.
  const int present = passed > 0 ? CellCount() - passed : -passed;
  if (present == index) return;
  index = present;
  if (OnIndexChange) OnIndexChange(index);
}

engine::Vector2 Carousel::CalcCorrectDeltaPos() const {
  engine::Vector2 nearest;
  float least = std::numeric_limits<float>::max();
  for (int i = 0; i < CellCount(); ++i) {
    const engine::Vector2 place = node->Child(i)->LocalPosition();
    const float distance = std::abs(Along(place));
    // Distances fall towards the middle and rise after it, so the first rise ends the search. An
    // equal distance goes on: of -55 and 55 the result is 55.
    if (distance > least) break;
    least = distance;
    nearest = place;
  }
  return nearest;
}

void Carousel::MoveToIndex(int wanted) {
  if (gliding || wanted == index) return;
  // Brings the nearest cell home and adds whole pitches: with it at 5, a pitch of 110 and a move
  // from index 1 to 3, the way is -5 - 220 = -225.
  GlideBy(engine::Vector2{} - CalcCorrectDeltaPos() - Pitch() * static_cast<float>(wanted - index));
}

void Carousel::GlideBy(engine::Vector2 way) {
  gliding = true;
  step = 0;
  glide = way;
}

void Carousel::TweenToCorrect(engine::Vector2 delta) {
  for (int i = 0; i < CellCount(); ++i) node->Child(i)->SetLocalPosition(node->Child(i)->LocalPosition() + delta);
}

engine::Vector2 Carousel::ToLocal(const engine::PointerEvent& event) const {
  // Measured in the strip's own space, where the cells' positions are too, so the cells follow the
  // finger at any scale.
  return node->World().Inverse() * engine::Pointer::ScreenToWorld(event.position);
}

bool Carousel::TakesDrag(const engine::PointerEvent& event) const {
  return Drag && event.button == 0 && ContentIsLongerThanRect();
}

void Carousel::OnBeginDrag(const engine::PointerEvent& event) {
  dragging = true;
  lastPoint = ToLocal(event);
}

void Carousel::OnDrag(const engine::PointerEvent& event) {
  EndGlide();
  const engine::Vector2 point = ToLocal(event);
  const engine::Vector2 way = point - lastPoint;
  TweenToCorrect(MoveAxis == Axis::Horizontal ? engine::Vector2{way.x, 0} : engine::Vector2{0, way.y});
  lastPoint = point;
}

void Carousel::OnEndDrag(const engine::PointerEvent&) {
  dragging = false;
  // Settles on whichever cell is nearest at release: one at -30 gives a way of +30.
  GlideBy(engine::Vector2{} - CalcCorrectDeltaPos());
}
