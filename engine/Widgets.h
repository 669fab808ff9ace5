#pragma once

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
  bool sinks = true;  // shrinks a little while it is pressed

 private:
  void Show(bool pressed);
  bool down = false;
  Vector2 restScale;
};

class ToggleGroup;

// Something that is on or off.
class Toggle : public Component, public PointerClick {
 public:
  Event<bool> onChange;
  bool IsOn() const { return isOn; }
  void SetOn(bool value);               // notifies when that is a change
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
  std::vector<Ref<Toggle>> members;
};

// A bar whose handle can be dragged. The value stays between min and max; NaN counts as min.
class Slider : public Component, public PointerDown, public PointerDrag {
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
  void OnPointerDown(const PointerEvent&) override;
  void OnDrag(const PointerEvent&) override;

 private:
  template <class>
  friend struct Fields;
  void Follow(const PointerEvent&);
  void Show();
  float value = 0;
  float min = 0;
  float max = 1;
  bool whole = false;  // steps of one
  bool interactable = true;
  Ref<Image> fill;
  Ref<Node> handle;
};

// A line of text that the player writes through the system's text input.
class InputField : public Component, public PointerClick {
 public:
  Event<const std::string&> onChange;
  Event<const std::string&> onEnd;
  const std::string& Text() const { return text; }
  void SetText(std::string value);  // shown at once, read back unchanged
  void OnPointerClick(const PointerEvent&) override;  // takes the keyboard
  void OnDisable() override;

  // The field that has the keyboard; null when none has. The system's events end here.
  static InputField* Focused();
  void Insert(const std::string& typed);
  void Backspace();
  void End();

 private:
  template <class>
  friend struct Fields;
  void Show();
  std::string text;
  Ref<Label> label;
  Ref<Label> placeholder;  // shown while it is empty; may be missing
  int characterLimit = 0;  // 0: none
  bool digitsOnly = false;
};

// A window onto a larger content, moved by dragging and the wheel, with momentum and soft ends.
class ScrollView : public Component, public PointerDown, public PointerDrag {
 public:
  Event<> onMove;  // on every movement of the content, also by code
  Ref<Node> content;
  Ref<Node> viewport;  // its own node unless the template names one
  bool horizontal = false;
  bool vertical = true;

  // How far it is scrolled from the start, in units; grows towards the end. Setting it stops the momentum.
  Vector2 Offset() const;
  void SetOffset(Vector2 value);
  // 1 at the top, 0 at the bottom; with content shorter than the window setting it changes nothing.
  float VerticalPosition() const;
  void SetVerticalPosition(float value);
  Vector2 Velocity() const { return velocity; }  // units a second, to the right and up; over the last frames
  void Stop();
  bool Dragging() const { return dragging; }

  void Awake() override;
  void LateUpdate() override;
  void OnPointerDown(const PointerEvent&) override;
  void OnBeginDrag(const PointerEvent&) override;
  void OnDrag(const PointerEvent&) override;
  void OnEndDrag(const PointerEvent&) override;

 protected:
  template <class>
  friend struct Fields;
  Vector2 velocity;
  bool dragging = false;
};

// Puts the active children one after the other, after the next layout of the frame in which they changed.
class Layout : public Component {
 public:
  enum class Direction { Horizontal, Vertical, Grid };
  Direction direction = Direction::Horizontal;
  Vector2 spacing;
  Vector2 cellSize;     // of a grid; 0: children keep their own size
  int columns = 0;      // of a grid; 0: as many as fit
  Align align = Align::Center;
  bool fitSize = false;  // makes its own rectangle as large as the children need
  float padding = 0;
  void Place();  // at once
  void LateUpdate() override;
};
const char* const* EnumNames(Layout::Direction);

}  // namespace engine
