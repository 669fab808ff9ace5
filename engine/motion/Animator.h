#pragma once

#include <string>
#include <vector>

#include "engine/motion/Clip.h"

namespace engine {

// Plays a clip when it is told of something: the trigger "OnEnter" plays the clip "OnEnter" or "Enter", and
// "UI_Btn_Press" the clip of that name. Hidden, it takes back what its clips have changed; shown, it begins anew.
//
//   "Animator": {"start": "Idle", "clips": [{"name": "Idle", …}, {"name": "Enter", …, "next": "Idle"}]}
class Animator : public ClipComponent {
 public:
  std::string start;  // the clip that plays when it is shown; may be empty

  // Does nothing on an inactive animator or for an unknown trigger.
  void SetTrigger(const std::string& name);
  // Plays the clip of this name while the flag is set, and the start clip again afterwards.
  void SetFlag(const std::string& name, bool value);
  bool Play(const std::string& clip);  // from the start; false when there is none or it is inactive

  // The clip that plays or has left its last pose. Both are known right after the node was activated.
  std::string Current() const { return current ? current->name : std::string(); }
  float CurrentLength() const { return current ? current->length : 0; }

  void OnEnable() override;
  void OnDisable() override;

 private:
  struct Value {
    Ref<Node> node;
    Clip::Property property;
    float value;
  };
  std::vector<Value> rest;
};

}  // namespace engine
