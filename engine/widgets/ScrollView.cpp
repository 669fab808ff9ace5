#include "engine/widgets/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Time.h"
#include "engine/scene/Type.h"

COMPONENT(engine::ScrollView, engine::Component, FIELD(content), FIELD(horizontal), FIELD(vertical))

namespace engine {

namespace {

constexpr float pullBeyondEnd = 0.5f;  // how far the content follows a finger beyond its end
constexpr float slowDown = 0.135f;     // what a second leaves of the speed
constexpr float restSpeed = 5;
constexpr float returnRate = 12;
constexpr float wheelStep = 120;

float Pulled(float way, float range) {
  if (way < 0) return way * pullBeyondEnd;
  return way > range ? range + (way - range) * pullBeyondEnd : way;
}

float Unpulled(float offset, float range) {
  if (offset < 0) return offset / pullBeyondEnd;
  return offset > range ? range + (offset - range) / pullBeyondEnd : offset;
}

void GlideAlong(float& offset, float& speed, float range, float seconds) {
  const float end = std::clamp(offset, 0.0f, range);
  if (offset != end) {
    speed = 0;
    offset = std::abs(end - offset) < 0.5f ? end : Lerp(offset, end, 1 - std::exp(-returnRate * seconds));
    return;
  }
  offset += speed * seconds;
  speed *= std::pow(slowDown, seconds);
  if (std::abs(speed) < restSpeed) speed = 0;
}

}  // namespace

Node* ScrollView::Viewport() const { return content ? content->Parent() : nullptr; }

Vector2 ScrollView::Offset() const {
  const Node* window = Viewport();
  if (!window) return {};
  const Rect frame = window->LocalRect();
  const Rect rect = content->LocalRect();
  const Vector2 place = content->LocalPosition();
  return {frame.x - (place.x + rect.x * content->Scale().x),
          place.y + rect.Max().y * content->Scale().y - frame.Max().y};
}

Vector2 ScrollView::Range() const {
  const Node* window = Viewport();
  if (!window) return {};
  const Vector2 beyond = content->Size() * content->Scale() - window->Size();
  return {std::max(0.0f, beyond.x), std::max(0.0f, beyond.y)};
}

void ScrollView::Place(Vector2 offset) {
  if (!content) return;
  const Vector2 before = Offset();
  const Vector2 way = offset - before;
  content->SetAnchoredPosition(content->AnchoredPosition() + Vector2{horizontal ? -way.x : 0, vertical ? way.y : 0});
  Tell(before);
}

// Whether the content lies elsewhere than when that was told last, or at first than `before`.
bool ScrollView::Tell(Vector2 before) {
  if (std::exchange(knows, true)) before = known;
  known = Offset();
  if (known == before) return false;
  Moved();
  return true;
}

void ScrollView::SetOffset(Vector2 value) {
  Stop();
  Place(value);
}

float ScrollView::VerticalPosition() const {
  const float range = Range().y;
  return range > 0 ? 1 - Offset().y / range : 1;
}

void ScrollView::SetVerticalPosition(float value) {
  const float range = Range().y;
  if (range > 0 && !std::isnan(value)) SetOffset({Offset().x, (1 - value) * range});
}

void ScrollView::Stop() { velocity = {}; }

void ScrollView::OnDisable() {
  dragging = false;
  Stop();
}

void ScrollView::LateUpdate() {
  if (!content) return;
  const float seconds = Time::Delta();
  if (dragging) {
    std::rotate(recent.begin(), recent.end() - 1, recent.end());
    recent[0] = {std::exchange(dragged, {}), seconds};
  }
  // Whoever moves the content from outside has it to himself.
  if (Tell(Offset())) {
    Stop();
  } else if (!dragging) {
    Glide(seconds);
  }
}

void ScrollView::Glide(float seconds) {
  const Vector2 range = Range();
  const Vector2 present = Offset();
  Vector2 offset = present;
  float toEndX = -velocity.x;
  if (horizontal) GlideAlong(offset.x, toEndX, range.x, seconds);
  if (vertical) GlideAlong(offset.y, velocity.y, range.y, seconds);
  velocity.x = -toEndX;
  if (offset != present) Place(offset);
}

void ScrollView::OnPress(const PointerEvent&) { Stop(); }

bool ScrollView::TakesDrag(const PointerEvent& event) const {
  const Vector2 way = event.position - event.pressPosition;
  const Vector2 range = Range();
  return std::abs(way.x) > std::abs(way.y) ? horizontal && range.x > 0 : vertical && range.y > 0;
}

void ScrollView::OnBeginDrag(const PointerEvent&) {
  Stop();
  dragging = true;
  dragged = {};
  recent = {};
}

void ScrollView::OnDrag(const PointerEvent& event) {
  if (!dragging) return;
  const Vector2 range = Range();
  const Vector2 before = Offset();
  const Vector2 raw{Unpulled(before.x, range.x) - event.delta.x, Unpulled(before.y, range.y) + event.delta.y};
  dragged += event.delta;
  Place({Pulled(raw.x, range.x), Pulled(raw.y, range.y)});
}

// Looks back over some frames, because the last one before a release often holds no movement, or a jump.
void ScrollView::OnEndDrag(const PointerEvent&) {
  if (!std::exchange(dragging, false)) return;
  Movement sum{dragged, dragged == Vector2{} ? 0 : std::max(Time::Delta(), 0.01f)};
  for (const Movement& step : recent) {
    sum.way += step.way;
    sum.seconds += step.seconds;
  }
  if (sum.seconds > 0) velocity = sum.way * Vector2{horizontal ? 1.0f : 0.0f, vertical ? 1.0f : 0.0f} / sum.seconds;
}

void ScrollView::OnWheel(float lines) {
  const Vector2 range = Range();
  const Vector2 wanted = Offset() - Vector2{lines, lines} * wheelStep;
  SetOffset({std::clamp(wanted.x, 0.0f, range.x), std::clamp(wanted.y, 0.0f, range.y)});
}

}  // namespace engine
