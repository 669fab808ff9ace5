#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/Event.h"
#include "engine/Graphic.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/Pointer.h"

namespace engine {

// Something to press. `onClick` is called when it is active and interactable; it looks pressed meanwhile.
class Button : public Component, public PointerDown, public PointerUp, public PointerExit, public PointerClick {
 public:
  Event<> onClick;
  bool Interactable() const { return interactable; }
  virtual void SetInteractable(bool value);
  Ref<Image> image;  // shows the state; the node's own unless the template names another
  // Looks untouched at once, also while a finger rests on it.
  void ShowReleased();

  void Awake() override;
  void OnDisable() override;
  void OnPointerDown(const PointerEvent&) override;
  void OnPointerUp(const PointerEvent&) override;
  void OnPointerExit(const PointerEvent&) override;
  // Reaches the button also when it is not interactable.
  void OnPointerClick(const PointerEvent&) override;

 protected:
  template <class>
  friend struct Fields;
  bool interactable = true;
  bool sinks = true;   // shrinks a little while it is pressed
  bool shades = true;  // its image is darker while it is pressed, and more so while it is not interactable

 private:
  void ShowShade();
  bool pressed = false;
  Vector2 restScale;
  Vector2 pressedScale;
};

class ToggleGroup;

// Something that is on or off.
class Toggle : public Component, public PointerClick {
 public:
  Event<bool> onChange;
  bool IsOn() const { return isOn; }
  // Notifies when that is a change. The one that is on stays on while its group forbids that all are off.
  void SetOn(bool value);
  void SetOnWithoutNotify(bool value);  // the others of the group keep what they are
  bool Interactable() const { return interactable; }
  virtual void SetInteractable(bool value) { interactable = value; }
  ToggleGroup* Group() const { return group; }
  void SetGroup(ToggleGroup* value);
  Ref<Node> mark;  // shown while it is on; may be missing

  void Awake() override;
  void OnPointerClick(const PointerEvent&) override;

 protected:
  template <class>
  friend struct Fields;
  bool isOn = false;
  bool interactable = true;
  Ref<ToggleGroup> group;

 private:
  friend class ToggleGroup;
  void Join();
};

// At most one of its toggles is on. Switching one on first switches the others off, each notifying.
class ToggleGroup : public Component {
 public:
  bool allowAllOff = false;
  Toggle* On() const;  // null when all are off
  void SetAllOff();    // with notification
  const std::vector<Ref<Toggle>>& Members() const { return members; }

 private:
  friend class Toggle;
  void SetOthersOff(const Toggle* kept);
  std::vector<Ref<Toggle>> members;
};

// A bar whose handle can be dragged. The value stays between min and max; NaN counts as min.
class Slider : public Component, public PointerDrag {
 public:
  Event<float> onChange;
  float Value() const { return value; }
  void SetValue(float value);  // notifies when that is a change
  float Min() const { return min; }
  float Max() const { return max; }
  void SetMin(float value);
  void SetMax(float value);  // holds the value to the new range, which notifies
  bool Interactable() const { return interactable; }
  void SetInteractable(bool value) { interactable = value; }

  void Awake() override;
  void OnPress(const PointerEvent&) override;
  bool TakesDrag(const PointerEvent&) const override { return interactable; }
  void OnDrag(const PointerEvent&) override;

 private:
  template <class>
  friend struct Fields;
  void Show();
  float value = 0;
  float min = 0;
  float max = 1;
  bool whole = false;  // steps of one
  bool interactable = true;
  Ref<Image> fill;
  Ref<Node> handle;
};

// A line of text that the player writes through the system's text input. Its label has to be rich.
class InputField : public Component, public PointerClick {
 public:
  Event<const std::string&> onChange;
  Event<const std::string&> onEnd;
  const std::string& Text() const { return text; }
  void SetText(std::string value);                    // shown at once, read back unchanged
  void OnPointerClick(const PointerEvent&) override;  // takes the keyboard
  void Awake() override;
  void OnDisable() override;

  // The field that has the keyboard; null when none has. The system's events end here.
  static InputField* Focused();
  void Insert(const std::string& typed);        // in place of what is selected; what the field doesn't take is left out
  void Compose(const std::string& unfinished);  // shown at the cursor until it is inserted
  void Backspace();
  void Delete();
  void MoveCursor(int characters, bool select = false);
  void SelectAll();
  std::string Selected() const;
  void End();

 private:
  template <class>
  friend struct Fields;
  void Show();
  void Erase();  // what is selected
  std::string text;
  Ref<Label> label;
  Ref<Label> placeholder;  // shown while it is empty; may be missing
  int characterLimit = 0;  // 0: none
  bool digitsOnly = false;
  std::string composing;
  size_t cursor = 0;  // both in bytes; what lies between them is selected
  size_t anchor = 0;
};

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
  bool TakesDrag(const PointerEvent&) const override;  // along its axes only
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

// Puts the active children side by side, one below the other, or in rows; in the frame after that in which they came
// or changed their size.
class Layout : public Component {
 public:
  enum class Direction { Horizontal, Vertical, Grid };
  Direction direction = Direction::Horizontal;
  Vector2 spacing;
  Vector2 cellSize;  // of a grid; 0: children keep their own size
  int columns = 0;   // of a grid; 0: as many as fit
  Align align = Align::Center;
  bool fitSize = false;  // makes its own rectangle as long as the children need: as wide in a row, else as high
  float padding = 0;
  void Place();  // at once
  void LateUpdate() override;

 private:
  struct Child {
    Ref<const Node> node;
    Vector2 size;
  };
  bool Unchanged() const;
  size_t ChildrenInRow(const std::vector<Node*>& children) const;
  void Arrange(const std::vector<Node*>& children);
  std::vector<Child> placed;
  Vector2 placedSize;
};
const char* const* EnumNames(Layout::Direction);

}  // namespace engine
