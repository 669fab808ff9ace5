#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "engine/widgets/Pointer.h"

namespace engine {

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

 private:
  friend class Toggle;
  void SetOthersOff(const Toggle* kept);
  std::vector<Ref<Toggle>> members;
};

}  // namespace engine
