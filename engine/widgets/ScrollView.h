#pragma once

#include <array>

#include "engine/base/Event.h"
#include "engine/widgets/Pointer.h"

namespace engine {

// A window onto a larger content, moved by dragging and the wheel, with momentum and soft ends. The content is a
// child of the window.
class ScrollView : public Component, public PointerDrag {
 public:
  Event<> onMove;  // on every movement of the content, also by code
  Ref<Node> content;
  bool horizontal = false;
  bool vertical = true;

  Node* Viewport() const;  // the content's parent; null without a content
  // How far it is scrolled from the start, in units; grows towards the end. Setting it stops the momentum.
  Vector2 Offset() const;
  void SetOffset(Vector2 value);
  // The largest offset that keeps the window filled.
  Vector2 Range() const;
  // 1 at the top, 0 at the bottom; with content shorter than the window setting it changes nothing.
  float VerticalPosition() const;
  void SetVerticalPosition(float value);
  Vector2 Velocity() const { return velocity; }  // of the content, units a second; over the last frames
  virtual void Stop();
  bool Dragging() const { return dragging; }

  void OnDisable() override;
  void LateUpdate() override;
  void OnPress(const PointerEvent&) override;
  bool TakesDrag(const PointerEvent&) const override;  // where there is more to see along the way
  void OnBeginDrag(const PointerEvent&) override;
  void OnDrag(const PointerEvent&) override;
  void OnEndDrag(const PointerEvent&) override;
  virtual void OnWheel(float lines);

 protected:
  template <class>
  friend struct Fields;
  // After each movement, whoever made it.
  virtual void Moved() { onMove(); }
  // Moves the content without touching the momentum.
  void Place(Vector2 offset);
  // One step of momentum, or of the way back from beyond an end.
  virtual void Glide(float seconds);
  Vector2 velocity;
  bool dragging = false;

 private:
  bool Tell(Vector2 before);
  struct Movement {
    Vector2 way;
    float seconds = 0;
  };
  Vector2 known;  // the offset after the last movement that was told
  bool knows = false;
  Vector2 dragged;                 // since the last frame
  std::array<Movement, 3> recent;  // of the drag, the latest first
};

}  // namespace engine
