#include "client/Screen.h"

#include <set>
#include <sstream>
#include <stdexcept>

#include "engine/app/App.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Pointer.h"
#include "engine/widgets/Toggle.h"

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

// The shortest end of its path by which FindPressable finds this node and no other.
std::string ShortPath(const engine::Node& node) {
  std::string path = node.name;
  for (const engine::Node* above = node.Parent(); above && above->Parent(); above = above->Parent()) {
    const auto isTwin = [&](const engine::Node& other) {
      return &other != &node && IsNamed(other, path) && engine::Pointer::CanReach(other);
    };
    if (!Find(engine::Scene::Root(), isTwin)) break;
    path = above->name + "/" + path;
  }
  return path;
}

engine::Vector2 MiddleOf(const engine::Node& node) { return engine::Pointer::WorldToScreen(node.WorldRect().Center()); }

engine::Job HoldAt(engine::Vector2 place, double seconds) {
  engine::Pointer::Press(place);
  co_await engine::Seconds(seconds);
  engine::Pointer::Release(place);
}

engine::Job DragFrom(engine::Vector2 place, engine::Vector2 way) {
  constexpr int frames = 8;
  engine::Pointer::Press(place);
  for (int frame = 1; frame <= frames; ++frame) {
    co_await engine::NextFrame();
    engine::Pointer::Move(place + way * (static_cast<float>(frame) / frames));
  }
  co_await engine::NextFrame();
  engine::Pointer::Release(place + way);
}

}  // namespace

engine::Node* Screen::Find(const std::string& name) {
  return ::Find(engine::Scene::Root(), [&](const engine::Node& node) { return IsNamed(node, name); });
}

engine::Node* Screen::FindPressable(const std::string& name) {
  return ::Find(engine::Scene::Root(),
                [&](const engine::Node& node) { return IsNamed(node, name) && engine::Pointer::CanReach(node); });
}

std::string Screen::ListPressable() {
  std::set<std::string> paths;
  for (const engine::Component* component : engine::Scene::Root().GetAllInChildren<engine::Component>()) {
    const engine::Node& node = *component->node;
    if (ControlOf(node) == &node && engine::Pointer::CanReach(node)) paths.insert(ShortPath(node));
  }
  std::string list;
  for (const std::string& path : paths) list += (list.empty() ? "" : ", ") + path;
  return list.empty() ? "none" : list;
}

const engine::Node* Screen::ControlOf(const engine::Node& touched) {
  for (const engine::Node* node = &touched; node; node = node->Parent()) {
    if (node->Get<engine::Button>() || node->Get<engine::Toggle>() || node->Get<engine::InputField>()) return node;
  }
  return nullptr;
}

engine::JobHandle Screen::Hold(const engine::Node& node, double seconds) {
  return engine::Job::Start(HoldAt(MiddleOf(node), seconds));
}

engine::JobHandle Screen::Drag(const engine::Node& node, engine::Vector2 way) {
  return engine::Job::Start(DragFrom(MiddleOf(node), way));
}

engine::Vector2 Screen::ReadSize(const std::string& text) {
  constexpr int largest = 8192;
  std::istringstream parts(text);
  int width = 0;
  int height = 0;
  char by = 0;
  parts >> width >> by >> height;
  if (!parts.eof() || by != 'x' || width < 1 || height < 1 || width > largest || height > largest) {
    throw std::invalid_argument("no size such as 360x640: " + text);
  }
  return {static_cast<float>(width), static_cast<float>(height)};
}
