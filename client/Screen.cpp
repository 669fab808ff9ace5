#include "client/Screen.h"

#include "engine/app/App.h"
#include "engine/widgets/Pointer.h"

namespace {

bool IsNamed(const engine::Node& node, const std::string& name) {
  if (node.name == name) return true;
  return name.find('/') != std::string::npos && ("/" + node.Path()).ends_with("/" + name);
}

template <class Condition>
engine::Node* Find(const engine::Node& below, const Condition& isWanted) {
  for (int i = below.ChildCount(); i-- > 0;) {
    engine::Node* child = below.Child(i);
    if (!child->ActiveSelf() || !child->Alive()) continue;
    if (engine::Node* found = Find(*child, isWanted)) return found;
    if (isWanted(*child)) return child;
  }
  return nullptr;
}

}  // namespace

engine::Node* Screen::Find(const std::string& name) {
  return ::Find(engine::Scene::Root(), [&](const engine::Node& node) { return IsNamed(node, name); });
}

engine::Node* Screen::FindPressable(const std::string& name) {
  return ::Find(engine::Scene::Root(),
                [&](const engine::Node& node) { return IsNamed(node, name) && engine::Pointer::CanReach(node); });
}
