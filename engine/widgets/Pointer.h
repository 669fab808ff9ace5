#pragma once

#include <functional>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {

// Positions are those of the screen in canvas units (720 wide), the origin at the bottom left.
struct PointerEvent {
  int button = 0;  // 0: left, or a finger
  Vector2 position;
  Vector2 pressPosition;
  Vector2 delta;  // since the last event of this press
  Node* pressed = nullptr;
  bool dragging = false;  // moved past the threshold since the press
};

// A component that wants touches implements what it needs. The touched graphic's node is asked first, then its
// ancestors: each of these goes to the nearest node that has it, whatever a button on it thinks of being
// interactable. A finger may slip by 30 units, also off the edge of what it touches, and still clicks; a press that has
// travelled further, or that something has taken for a drag, doesn't.
struct PointerDown {
  virtual ~PointerDown() = default;
  virtual void OnPointerDown(const PointerEvent&) = 0;
};
// Goes to where the press began, wherever it is released; before the click. Every press gets it, also when the
// touch is cancelled, the window loses the focus, or the canvas is switched off; and at once when an ancestor, such
// as a scroll view, takes the press over as a drag.
struct PointerUp {
  virtual ~PointerUp() = default;
  virtual void OnPointerUp(const PointerEvent&) = 0;
};
// The finger has left by more than a slip.
struct PointerExit {
  virtual ~PointerExit() = default;
  virtual void OnPointerExit(const PointerEvent&) = 0;
};
struct PointerClick {
  virtual ~PointerClick() = default;
  virtual void OnPointerClick(const PointerEvent&) = 0;
};
struct PointerDrag {
  virtual ~PointerDrag() = default;
  // A press on this or on anything below it, which may become a drag.
  virtual void OnPress(const PointerEvent&) {}
  // False leaves the drag to the next one above.
  virtual bool TakesDrag(const PointerEvent&) const { return true; }
  virtual void OnBeginDrag(const PointerEvent&) {}
  virtual void OnDrag(const PointerEvent&) {}
  virtual void OnEndDrag(const PointerEvent&) {}
};

// A press that began within the node's rectangle and on nothing else that takes touches, but for what carries a
// PressThrough: press, one call in each frame of it, release. It is released also when it is hidden or its canvas is
// switched off.
class PressArea : public Component {
 public:
  std::function<void(const PointerEvent&)> onPress;
  std::function<void(const PointerEvent&)> onHold;
  std::function<void(const PointerEvent&)> onRelease;

  void OnEnable() override;
  void OnDisable() override;
};
// Touches on this node and below reach a press area that lies behind, too.
class PressThrough : public Component {};
// While it is enabled, touches on this node and below reach nobody, not even what lies behind. With `seconds` it lets
// go so long after the node has come: for what spends something where a finger may be tapping already.
class PressBlocker : public Component {
 public:
  float seconds = 0;

  bool Blocks() const;
  void OnEnable() override;

 private:
  double since = 0;
};
// Belongs on a button that spends or gives up something at once: the further taps of a double tap don't click it when
// the first one hit something else there, such as the button that opened its form.
class DoubleTapGuard : public Component {};

class Pointer {
 public:
  static Vector2 Position();
  static bool WentDown();              // the first finger or the mouse, in this frame, over whatever lies there
  static int TouchCount();             // fingers and pressed buttons now
  static void SetMultiTouch(bool on);  // off at the start: one finger is followed, others are ignored
  static bool IsMultiTouch();

  // The topmost node at a place that takes touches; null when there is none.
  static Node* At(Vector2 screen);
  static Vector2 ScreenToWorld(Vector2 screen);
  static Vector2 WorldToScreen(Vector2 world);

  static void BeginFrame();  // internal: the frame loop calls it after the system's events

  // What the system reports, and what tests do by hand.
  static void Press(Vector2 screen, int finger = 0, int button = 0);
  static void Move(Vector2 screen, int finger = 0);
  static void Release(Vector2 screen, int finger = 0, int button = 0);
  static void Wheel(float lines);  // scrolls what lies under the mouse; upwards is positive
  static void Cancel();            // all presses end without a click

  // Whether a finger could press this node now: active, drawn, within the screen and covered by nothing.
  static bool CanReach(const Node& node);
  // Presses and releases in the middle of what can be reached of a node, or else in its own. Never counts as part of a
  // double tap.
  static void Tap(const Node& node);
};

}  // namespace engine
