#include "engine/widgets/Pointer.h"

#include <algorithm>
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Type.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/ScrollView.h"

COMPONENT(engine::PressArea, engine::Component)
COMPONENT(engine::PressThrough, engine::Component)
COMPONENT(engine::PressBlocker, engine::Component, FIELD(seconds))
COMPONENT(engine::DoubleTapGuard, engine::Component)

namespace engine {

namespace {

constexpr float dragThreshold = 16;  // as on phones, a good millimetre
constexpr float longestSlip = 30;    // of a click, where nothing takes the drag
constexpr double doubleTap = 0.8;    // seconds from its first tap to its last press, at the most
constexpr float doubleTapSlip = 40;  // from the one to the other

using Receivers = std::vector<Ref<Component>>;

// One finger, from its press to its release.
struct Touch {
  int finger;
  PointerEvent event;
  double since = Time::Now();
  Ref<Node> pressed;
  Receivers up;
  Receivers exit;
  Receivers click;
  Receivers drag;
  Ref<PressArea> area;
  bool inside = true;
  bool hasTravelled = false;  // further than a finger slips, be it there and back
};

struct Tap {
  Ref<Node> node;
  Vector2 place;
  double time;
};

std::vector<std::shared_ptr<Touch>> touches;
std::optional<Tap> lastTap;
std::vector<PressArea*> areas;
Vector2 lastPosition;
bool multiTouch = false;
bool pressedSinceFrame = false;
bool wentDown = false;

std::shared_ptr<Touch> FindTouch(int finger) {
  const auto found = std::find_if(touches.begin(), touches.end(), [&](const auto& t) { return t->finger == finger; });
  return found == touches.end() ? nullptr : *found;
}

bool AcceptAll(const Component&) { return true; }

// Those on the nearest node that has any, from `node` upwards.
template <class Handler, class Accept = bool(const Component&)>
Receivers NearestAbove(Node* node, Accept accept = AcceptAll) {
  Receivers found;
  for (; node && found.empty(); node = node->Parent()) {
    for (const auto& component : node->Components()) {
      if (component->ActiveAndEnabled() && dynamic_cast<Handler*>(component.get()) && accept(*component)) {
        found.push_back(component.get());
      }
    }
  }
  return found;
}

Node* NodeOf(const Receivers& receivers) {
  const Component* first = receivers.empty() ? nullptr : receivers.front().get();
  return first ? first->node : nullptr;
}

template <class Handler>
void Send(const Receivers& receivers, void (Handler::*moment)(const PointerEvent&), Touch& touch) {
  for (const auto& receiver : Receivers(receivers)) {
    if (!receiver) continue;
    touch.event.pressed = touch.pressed;
    Guard("touch", [&] { (dynamic_cast<Handler*>(receiver.get())->*moment)(touch.event); });
  }
}

void Send(const std::function<void(const PointerEvent&)> PressArea::*moment, Touch& touch) {
  if (!touch.area) return;
  touch.event.pressed = touch.pressed;
  const auto call = touch.area->*moment;
  if (call) Guard("touch", [&] { call(touch.event); });
}

bool Covers(const Node& node, Vector2 world) {
  return node.WorldRect().Contains(world) && node.LocalRect().Contains(node.World().Inverse() * world);
}

bool Hits(const Renderer::Visible& visible, Vector2 world) {
  const Graphic& graphic = *visible.graphic;
  return graphic.TakesTouches() && visible.clip.Contains(world) && Covers(*graphic.node, world) && graphic.Hit(world);
}

bool OnSwitchedOffCanvas(const Node* node) {
  for (; node; node = node->Parent()) {
    const Canvas* canvas = node->Get<Canvas>();
    if (canvas && !canvas->Enabled()) return true;
  }
  return false;
}

bool LetsThrough(const Node& node) { return node.GetInParents<PressThrough>() || node.GetInParents<PressArea>(); }

PressArea* AreaAt(Vector2 world) {
  const auto covers = [&](PressArea* area) { return Covers(*area->node, world) && !OnSwitchedOffCanvas(area->node); };
  const auto area = std::find_if(areas.rbegin(), areas.rend(), covers);
  if (area == areas.rend()) return nullptr;
  const auto& visible = Renderer::VisibleGraphics();
  const bool blocked = std::any_of(visible.begin(), visible.end(), [&](const Renderer::Visible& one) {
    return Hits(one, world) && !LetsThrough(*one.graphic->node);
  });
  return blocked ? nullptr : *area;
}

void TellPossibleDrags(Touch& touch) {
  for (Node* node = touch.pressed; node; node = node->Parent()) {
    const Receivers here = NearestAbove<PointerDrag>(node);
    if (here.empty()) return;
    Send(here, &PointerDrag::OnPress, touch);
    node = NodeOf(here);
    if (!node) return;
  }
}

// Tried again at each movement until somebody takes it: a pull may find its direction late.
void BeginDrag(Touch& touch) {
  touch.drag = NearestAbove<PointerDrag>(touch.pressed, [&](const Component& component) {
    return dynamic_cast<const PointerDrag&>(component).TakesDrag(touch.event);
  });
  if (touch.drag.empty()) return;
  if (NodeOf(touch.drag) != NodeOf(touch.up)) Send(std::exchange(touch.up, {}), &PointerUp::OnPointerUp, touch);
  Send(touch.drag, &PointerDrag::OnBeginDrag, touch);
}

void CheckExit(Touch& touch) {
  const Node* node = NodeOf(touch.exit);
  if (!node || !touch.hasTravelled) return;
  const Node* under = Pointer::At(touch.event.position);
  const bool inside = under && under->IsBelow(node);
  if (touch.inside && !inside) Send(touch.exit, &PointerExit::OnPointerExit, touch);
  touch.inside = inside;
}

void MoveTouch(Touch& touch, Vector2 screen) {
  touch.event.delta = screen - touch.event.position;
  touch.event.position = screen;
  if (touch.event.delta == Vector2{}) return;
  const float distance = (screen - touch.event.pressPosition).Length();
  if (distance > dragThreshold) touch.event.dragging = true;
  if (distance > longestSlip) touch.hasTravelled = true;
  CheckExit(touch);
  if (!touch.event.dragging) return;
  if (touch.drag.empty()) BeginDrag(touch);
  Send(touch.drag, &PointerDrag::OnDrag, touch);
}

// Also when the finger has slipped off its edge meanwhile.
bool IsStillTouched(const Node& node, const Touch& touch) {
  const auto isAt = [&](Vector2 place) { return NodeOf(NearestAbove<PointerClick>(Pointer::At(place))) == &node; };
  return isAt(touch.event.position) || isAt(touch.event.pressPosition);
}

bool IsMeantForAnother(const Node* node, const Touch& touch) {
  return node && node->Get<DoubleTapGuard>() && lastTap && lastTap->node != node &&
         touch.since - lastTap->time < doubleTap &&
         (touch.event.pressPosition - lastTap->place).Length() < doubleTapSlip;
}

void EndTouch(const std::shared_ptr<Touch>& touch, bool mayClick) {
  std::erase(touches, touch);
  Send(touch->up, &PointerUp::OnPointerUp, *touch);  // a button that has sunk from under the finger rises again
  Node* clicked = NodeOf(touch->click);
  const bool isTap = mayClick && touch->drag.empty() && !touch->hasTravelled && touch->event.button == 0 &&
                     !IsMeantForAnother(clicked, *touch);
  const bool clicks = isTap && clicked && IsStillTouched(*clicked, *touch);
  if (isTap && clicked) lastTap = {clicked, touch->event.pressPosition, Time::Now()};
  Send(touch->drag, &PointerDrag::OnEndDrag, *touch);
  Send(&PressArea::onRelease, *touch);
  if (!clicks) return;
  std::erase_if(touch->click, [](const Ref<Component>& one) { return !one || !one->ActiveAndEnabled(); });
  Send(touch->click, &PointerClick::OnPointerClick, *touch);
}

Rect Overlap(Rect a, Rect b) {
  const Vector2 min{std::max(a.x, b.x), std::max(a.y, b.y)};
  const Vector2 max{std::min(a.Max().x, b.Max().x), std::min(a.Max().y, b.Max().y)};
  return {min.x, min.y, std::max(0.0f, max.x - min.x), std::max(0.0f, max.y - min.y)};
}

// Where on the screen a press reaches this node: in its middle, or else in the middle of what shows of a part of it.
std::optional<Vector2> PlaceToPress(const Node& node) {
  const auto reaches = [&](Vector2 screen) {
    const Node* hit = Pointer::At(screen);
    return hit && hit->IsBelow(&node);
  };
  const Vector2 middle = Pointer::WorldToScreen(node.WorldRect().Center());
  if (reaches(middle)) return middle;
  const Vector2 size = Renderer::CanvasSize();
  const Rect screen{-size.x / 2, -size.y / 2, size.x, size.y};
  const auto& visible = Renderer::VisibleGraphics();
  for (auto one = visible.rbegin(); one != visible.rend(); ++one) {
    const Node& part = *one->graphic->node;
    if (!part.IsBelow(&node)) continue;
    const Vector2 place = Pointer::WorldToScreen(Overlap(Overlap(part.WorldRect(), one->clip), screen).Center());
    if (reaches(place)) return place;
  }
  return std::nullopt;
}

}  // namespace

void PressArea::OnEnable() { areas.push_back(this); }
void PressArea::OnDisable() { std::erase(areas, this); }

void PressBlocker::OnEnable() { since = Time::Now(); }
bool PressBlocker::Blocks() const { return seconds == 0 || Time::Now() - since < seconds; }

Vector2 Pointer::Position() { return lastPosition; }
bool Pointer::WentDown() { return wentDown; }
int Pointer::TouchCount() { return static_cast<int>(touches.size()); }
void Pointer::SetMultiTouch(bool on) { multiTouch = on; }
bool Pointer::IsMultiTouch() { return multiTouch; }

Node* Pointer::At(Vector2 screen) {
  const Vector2 size = Renderer::CanvasSize();
  if (!Rect{0, 0, size.x, size.y}.Contains(screen)) return nullptr;
  const Vector2 world = ScreenToWorld(screen);
  const auto& visible = Renderer::VisibleGraphics();
  const auto hit =
      std::find_if(visible.rbegin(), visible.rend(), [&](const Renderer::Visible& one) { return Hits(one, world); });
  if (hit == visible.rend()) return nullptr;
  const auto blocks = [](const Component& one) { return dynamic_cast<const PressBlocker&>(one).Blocks(); };
  return NearestAbove<PressBlocker>(hit->graphic->node, blocks).empty() ? hit->graphic->node : nullptr;
}

Vector2 Pointer::ScreenToWorld(Vector2 screen) { return screen - Renderer::CanvasSize() / 2; }
Vector2 Pointer::WorldToScreen(Vector2 world) { return world + Renderer::CanvasSize() / 2; }

void Pointer::Press(Vector2 screen, int finger, int button) {
  if (FindTouch(finger) || (!multiTouch && !touches.empty())) return;
  if (touches.empty()) {
    lastPosition = screen;
    pressedSinceFrame = true;
  }
  const auto touch = std::make_shared<Touch>();
  touches.push_back(touch);
  touch->finger = finger;
  touch->event.button = button;
  touch->event.position = touch->event.pressPosition = screen;
  touch->pressed = At(screen);
  touch->area = AreaAt(ScreenToWorld(screen));
  touch->up = NearestAbove<PointerUp>(touch->pressed);
  touch->exit = NearestAbove<PointerExit>(touch->pressed);
  touch->click = NearestAbove<PointerClick>(touch->pressed);

  InputField* field = InputField::Focused();
  if (field && !(touch->pressed && touch->pressed->IsBelow(field->node))) field->End();
  Send(NearestAbove<PointerDown>(touch->pressed), &PointerDown::OnPointerDown, *touch);
  TellPossibleDrags(*touch);
  Send(&PressArea::onPress, *touch);
}

void Pointer::Move(Vector2 screen, int finger) {
  const auto touch = FindTouch(finger);
  if (touches.empty() || touch == touches.front()) lastPosition = screen;
  if (touch) MoveTouch(*touch, screen);
}

void Pointer::Release(Vector2 screen, int finger, int button) {
  Move(screen, finger);
  const auto touch = FindTouch(finger);
  if (touch && touch->event.button == button) EndTouch(touch, true);
}

void Pointer::Cancel() {
  const auto present = touches;
  for (const auto& touch : present) {
    if (FindTouch(touch->finger) == touch) EndTouch(touch, false);
  }
}

void Pointer::Wheel(float lines) {
  const Node* node = At(lastPosition);
  ScrollView* view = node ? node->GetInParents<ScrollView>() : nullptr;
  if (view) Guard("wheel", [&] { view->OnWheel(lines); });
}

void Pointer::BeginFrame() {
  wentDown = std::exchange(pressedSinceFrame, false);
  const auto present = touches;
  for (const auto& touch : present) {
    if (!touch->area) continue;
    if (touch->area->ActiveAndEnabled() && !OnSwitchedOffCanvas(touch->area->node)) {
      Send(&PressArea::onHold, *touch);
    } else {
      Send(&PressArea::onRelease, *touch);
      touch->area = nullptr;
    }
  }
}

bool Pointer::CanReach(const Node& node) { return node.ActiveInHierarchy() && PlaceToPress(node).has_value(); }

void Pointer::Tap(const Node& node) {
  const Vector2 place = PlaceToPress(node).value_or(WorldToScreen(node.WorldRect().Center()));
  lastTap.reset();
  Press(place);
  Release(place);
}

}  // namespace engine
