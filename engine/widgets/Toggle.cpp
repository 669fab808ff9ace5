#include "engine/widgets/Toggle.h"

#include <algorithm>

#include "engine/scene/Type.h"

COMPONENT(engine::ToggleGroup, engine::Component, FIELD(allowAllOff))
COMPONENT(engine::Toggle, engine::Component, FIELD(isOn), FIELD(interactable), OPTIONAL_FIELD(group),
          OPTIONAL_FIELD(mark))

namespace engine {

void Toggle::Awake() {
  Join();
  if (mark) mark->SetActive(isOn);
}

// A toggle that has not woken yet may be set already, so whoever needs the group joins it first.
void Toggle::Join() {
  if (!group) return;
  auto& members = group->members;
  std::erase_if(members, [](const Ref<Toggle>& member) { return !member; });
  if (std::find(members.begin(), members.end(), this) != members.end()) return;
  members.push_back(this);
  if (isOn) group->SetOthersOff(this);
}

void Toggle::SetGroup(ToggleGroup* value) {
  if (group && group != value) std::erase(group->members, this);
  group = value;
  Join();
}

void Toggle::SetOnWithoutNotify(bool value) {
  isOn = value;
  if (mark) mark->SetActive(isOn);
}

void Toggle::SetOn(bool value) {
  Join();
  if (isOn == value) return;
  if (group && !value && !group->allowAllOff && group->On() == this) return;
  SetOnWithoutNotify(value);
  if (group && value) group->SetOthersOff(this);
  onChange(value);
}

void Toggle::OnPointerClick(const PointerEvent&) {
  if (interactable && ActiveAndEnabled()) SetOn(!isOn);
}

Toggle* ToggleGroup::On() const {
  for (const auto& member : members) {
    if (member && member->IsOn()) return member;
  }
  return nullptr;
}

void ToggleGroup::SetAllOff() { SetOthersOff(nullptr); }

void ToggleGroup::SetOthersOff(const Toggle* kept) {
  for (const auto& member : std::vector(members)) {
    if (!member || member == kept || !member->IsOn()) continue;
    member->SetOnWithoutNotify(false);
    member->onChange(false);
  }
}

}  // namespace engine
