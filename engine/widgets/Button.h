#pragma once

#include "engine/base/Event.h"
#include "engine/draw/Image.h"
#include "engine/widgets/Pointer.h"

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

}  // namespace engine
