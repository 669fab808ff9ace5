#include "engine/widgets/Pool.h"

#include <algorithm>

#include "engine/scene/Type.h"
#include "engine/widgets/Layout.h"

COMPONENT(engine::Pool, engine::Component, FIELD(poolName), FIELD(templates), OPTIONAL_FIELD(parent))

namespace engine {

namespace {

std::vector<Pool*>& Named() {
  static auto& pools = *new std::vector<Pool*>;
  return pools;
}

}  // namespace

Pool* Pool::Find(const std::string& poolName) {
  const auto found =
      std::find_if(Named().begin(), Named().end(), [&](const Pool* pool) { return pool->poolName == poolName; });
  return found == Named().end() ? nullptr : *found;
}

void Pool::Awake() {
  if (!poolName.empty()) Named().push_back(this);
  for (const auto& one : templates) {
    if (one) one->SetActive(false);
  }
}

void Pool::OnDestroy() { std::erase(Named(), this); }

Node* Pool::Spawn(Node* under) {
  return templates.empty() || !templates[0] ? nullptr : SpawnLike(*templates[0], under);
}

Node* Pool::Spawn(const std::string& templateName, Node* under) {
  for (const auto& one : templates) {
    if (one && one->name == templateName) return SpawnLike(*one, under);
  }
  return nullptr;
}

Node* Pool::SpawnLike(Node& original, Node* under) {
  if (!under) under = parent ? parent.get() : node;
  std::erase_if(copies, [](const Copy& copy) { return !copy.node; });
  auto found = std::find_if(copies.begin(), copies.end(),
                            [&](const Copy& copy) { return !copy.out && copy.original == &original; });
  if (found == copies.end()) {
    Node* made = original.Clone(under);
    found = copies.insert(copies.end(), {made, &original, false, 0});
  }
  found->out = true;
  ++found->uses;
  const Ref<Node> copy = found->node;
  copy->SetParent(under);
  copy->SetAnchoredPosition(original.AnchoredPosition());
  copy->SetRotation(original.Rotation());
  copy->SetScale(original.Scale());
  copy->SetOpacity(original.Opacity());
  copy->SetActive(true);
  // A layout doesn't notice by itself who left and came back within a frame.
  if (auto* layout = under->Get<Layout>()) layout->PlaceLater();
  return copy;
}

Pool::Copy* Pool::FindCopy(const Node* wanted) {
  const auto found =
      std::find_if(copies.begin(), copies.end(), [&](const Copy& copy) { return wanted && copy.node.get() == wanted; });
  return found == copies.end() ? nullptr : &*found;
}

void Pool::Despawn(Node* wanted) {
  Copy* copy = FindCopy(wanted);
  if (!copy || !copy->out) return;
  copy->out = false;
  wanted->SetActive(false);
  wanted->SetParent(node);
}

void Pool::Despawn(Node* wanted, float seconds) {
  const Copy* copy = FindCopy(wanted);
  if (!copy || !copy->out) return;
  Invoke(seconds, [this, late = copy->node, uses = copy->uses] {
    const Copy* present = FindCopy(late);
    if (present && present->uses == uses) Despawn(late);
  });
}

void Pool::DespawnAll() {
  for (const Copy& copy : std::vector(copies)) Despawn(copy.node);
}

int Pool::SpawnedCount() const {
  return static_cast<int>(
      std::count_if(copies.begin(), copies.end(), [](const Copy& copy) { return copy.node && copy.out; }));
}

}  // namespace engine
