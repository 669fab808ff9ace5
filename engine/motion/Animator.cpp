#include "engine/motion/Animator.h"

#include "engine/motion/ClipProperty.h"
#include "engine/scene/Node.h"
#include "engine/scene/Type.h"

COMPONENT(engine::Animator, engine::ClipComponent, OPTIONAL_FIELD(start))

namespace engine {

void Animator::SetTrigger(const std::string& name) {
  if (!Play(name) && name.starts_with("On")) Play(name.substr(2));
}

void Animator::SetFlag(const std::string& name, bool value) {
  if (value != (Current() == name)) Play(value ? name : start);
}

bool Animator::Play(const std::string& name) {
  const Clip* clip = ActiveAndEnabled() ? FindClip(name) : nullptr;
  if (clip) Begin(clip, clip->loop);
  return clip;
}

void Animator::OnEnable() {
  rest.clear();
  if (!clips) return;
  for (const Clip& clip : *clips) {
    for (const Clip::Track& track : clip.tracks) {
      Node* target = track.path.empty() ? node : node->Find(track.path);
      // Its own activity is what hides it.
      if (!target || (target == node && track.property == Clip::Property::active)) continue;
      const auto keep = [&](Clip::Property property) {
        rest.push_back({target, property, GetProperty(*target, property)});
      };
      if (track.property == Clip::Property::scale) {
        keep(Clip::Property::scaleX);
        keep(Clip::Property::scaleY);
      } else {
        keep(track.property);
      }
    }
  }
  Play(start);
}

void Animator::OnDisable() {
  ClipComponent::OnDisable();
  for (const Value& value : rest) {
    if (value.node) SetProperty(*value.node, value.property, value.value);
  }
  rest.clear();
}

}  // namespace engine
