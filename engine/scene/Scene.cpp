/*
 * Runs the scene's components and puts off the freeing of what is destroyed. Watch enters an
 * active component into up to three lists, which StartNew, UpdateAll and LateUpdateAll walk;
 * Unwatch leaves nulls in them, so indices stay good while callbacks change the lists. The Bury
 * overloads collect dead nodes and components until FreeBuried deletes them.
 */
#include "engine/scene/Scene.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

// Lists that may grow and lose members while they are walked: what leaves is a gap until the next frame.
struct Lists {
  std::vector<Component*> starting;
  std::vector<Component*> updating;
  std::vector<Component*> lateUpdating;
  std::vector<Node*> buried;
  std::vector<std::unique_ptr<Node>> graves;
  // Refs, because a node may itself be dead by the time its components are erased; it then reads
  // as null.
  std::vector<Ref<Node>> nodesWithBuried;
};

Lists& All() {
  static auto& lists = *new Lists;
  return lists;
}

void Enter(std::vector<Component*>& list, Component& component, int Component::*slot) {
  component.*slot = static_cast<int>(list.size());
  list.push_back(&component);
}

// The slot is the component's index in the list and -1 while it isn't there, so leaving needs no
// search and a second call does nothing.
void Leave(std::vector<Component*>& list, Component& component, int Component::*slot) {
  if (component.*slot >= 0) list[component.*slot] = nullptr;
  component.*slot = -1;
}

// Moves entries down over the gaps and renumbers them: [A, null, C] becomes [A, C], and C's slot
// goes from 2 to 1. Must not run while the list is being walked.
void CloseGaps(std::vector<Component*>& list, int Component::*slot) {
  size_t kept = 0;
  for (Component* component : list) {
    if (!component) continue;
    component->*slot = static_cast<int>(kept);
    list[kept++] = component;
  }
  list.resize(kept);
}

}  // namespace

Node& Scene::Root() {
  static Node& root = *[] {
    Node* made = new Node("Scene");
    made->activeInHierarchy = true;
    return made;
  }();
  return root;
}

void Scene::Clear() {
  Node& root = Root();
  for (int i = root.ChildCount(); i-- > 0;) {
    if (!root.Child(i)->keptAlive) root.Child(i)->Destroy();
  }
}

void Scene::KeepAlive(Node* node) { node->keptAlive = true; }

void Scene::Watch(Component& component) {
  if (!component.started) All().starting.push_back(&component);
  if (component.updates) Enter(All().updating, component, &Component::updateSlot);
  if (component.lateUpdates) Enter(All().lateUpdating, component, &Component::lateUpdateSlot);
}

void Scene::Unwatch(Component& component) {
  std::replace(All().starting.begin(), All().starting.end(), &component, static_cast<Component*>(nullptr));
  Leave(All().updating, component, &Component::updateSlot);
  Leave(All().lateUpdating, component, &Component::lateUpdateSlot);
}

void Scene::StartNew() {
  auto& starting = All().starting;
  // Components queued by a Start lie past this count and wait for the next call. Indices, unlike
  // iterators, survive the vector's growth.
  const size_t count = starting.size();
  for (size_t i = 0; i < count; ++i) {
    Component* component = starting[i];
    if (!component) continue;
    starting[i] = nullptr;
    // Set before Start runs, so that a Watch from within it doesn't queue the component again.
    component->started = true;
    component->Run("Start", [&] { component->Start(); });
  }
  starting.erase(starting.begin(), starting.begin() + static_cast<std::ptrdiff_t>(count));
}

void Scene::UpdateAll() {
  auto& updating = All().updating;
  CloseGaps(updating, &Component::updateSlot);
  for (size_t i = 0, count = updating.size(); i < count; ++i) {
    Component* component = updating[i];
    // A component that became active after the last StartNew is passed over until its Start has
    // run.
    if (component && component->started) component->Run("Update", [&] { component->Update(); });
  }
}

void Scene::LateUpdateAll() {
  auto& updating = All().lateUpdating;
  CloseGaps(updating, &Component::lateUpdateSlot);
  for (size_t i = 0, count = updating.size(); i < count; ++i) {
    Component* component = updating[i];
    if (component && component->started) component->Run("LateUpdate", [&] { component->LateUpdate(); });
  }
}

void Scene::Bury(Node& node) { All().buried.push_back(&node); }
void Scene::Bury(std::unique_ptr<Node> node) { All().graves.push_back(std::move(node)); }
void Scene::Bury(Component& component) { All().nodesWithBuried.emplace_back(component.node); }

// Nodes leave the tree first and are freed together, because one may lie below another.
void Scene::FreeBuried() {
  Lists& all = All();
  // A node that lost two components is listed twice; the second pass finds nothing left to erase.
  for (const auto& node : std::exchange(all.nodesWithBuried, {})) {
    if (node) std::erase_if(node->components, [](const auto& component) { return !component->Alive(); });
  }
  for (Node* node : std::exchange(all.buried, {})) {
    if (auto grave = node->Detach()) all.graves.push_back(std::move(grave));
  }
  all.graves.clear();
}

}  // namespace engine
