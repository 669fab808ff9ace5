#pragma once

#include "engine/base/Event.h"
#include "engine/draw/Image.h"
#include "engine/widgets/Pointer.h"

namespace engine {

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

}  // namespace engine
