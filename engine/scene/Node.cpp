/*
 * Holds the scene tree: each node owns its children and components, and its place is worked out
 * from anchors, pivot, rotation and scale. Changes of place only mark cached matrices as stale,
 * and World rebuilds them when asked. Changes of activity run in two passes, first the flags of
 * the whole subtree, then the moments of its components. Those moments may change the tree again,
 * so the loops that call them use indices and look afresh after each call.
 */
#include "engine/scene/Node.h"

#include <deque>
#include <numbers>
#include <stdexcept>

#include "engine/scene/JobRunner.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Type.h"

namespace engine {

Node::Node(std::string name) : name(std::move(name)) {}

Node::~Node() { EndLife(); }

Node* Node::Make(std::string name, Node* parent) {
  auto made = std::make_unique<Node>(std::move(name));
  Node* node = made.get();
  (parent ? *parent : Scene::Root()).Adopt(std::move(made));
  node->RefreshActive();
  return node;
}

// Works in two passes, so that the map from originals to copies is complete before the first field
// is copied. Activation comes last, when the copies have their values and their parent.
Node* Node::Clone(Node* parent) const {
  Copies copies;
  auto made = CopyTree(copies);
  CopyFields(copies);
  Node* node = made.get();
  (parent ? *parent : Scene::Root()).Adopt(std::move(made));
  node->RefreshActive();
  return node;
}

std::unique_ptr<Node> Node::CopyTree(Copies& copies) const {
  auto copy = std::make_unique<Node>(name);
  copy->activeSelf = activeSelf;
  copy->anchorMin = anchorMin;
  copy->anchorMax = anchorMax;
  copy->pivot = pivot;
  copy->anchoredPosition = anchoredPosition;
  copy->sizeDelta = sizeDelta;
  copy->rotation = rotation;
  copy->scale = scale;
  copy->opacity = opacity;
  copy->z = z;
  copies.copies[this] = copy.get();
  for (const auto& component : components) {
    const Type& type = TypeOf(*component);
    if (!component->Alive() || !type.make) continue;
    auto made = type.make();
    made->node = copy.get();
    made->enabled = component->enabled;
    copies.copies[component.get()] = made.get();
    // Put in directly and not through Attach, which would call Refresh before the fields are
    // copied.
    copy->components.push_back(std::move(made));
  }
  for (const auto& child : children) {
    if (child->Alive()) copy->Adopt(child->CopyTree(copies));
  }
  return copy;
}

void Node::CopyFields(Copies& copies) const {
  for (const auto& component : components) {
    const auto copy = copies.copies.find(component.get());
    // CopyTree left out components that are dead or whose type can't be made; they have no entry.
    if (copy == copies.copies.end()) continue;
    for (const Type* type = &TypeOf(*component); type; type = type->base) {
      for (const Field& field : type->fields) field.copy(*component, static_cast<Component&>(*copy->second), copies);
    }
  }
  for (const auto& child : children) {
    if (child->Alive()) child->CopyFields(copies);
  }
}

Node* Node::Child(int index) const { return index >= 0 && index < ChildCount() ? children[index].get() : nullptr; }

// The first living child with the right name decides, without going back: for "a/b" with two
// children "a", only the first is searched for "b".
Node* Node::Find(std::string_view path) const {
  const size_t slash = path.find('/');
  const std::string_view first = path.substr(0, slash);
  for (const auto& child : children) {
    if (child->name != first || !child->Alive()) continue;
    return slash == std::string_view::npos ? child.get() : child->Find(path.substr(slash + 1));
  }
  return nullptr;
}

// Searches level by level, so the match nearest to this node wins. The node itself is not tested.
Node* Node::FindDeep(std::string_view wanted) const {
  std::deque<const Node*> waiting{this};
  while (!waiting.empty()) {
    const Node* node = waiting.front();
    waiting.pop_front();
    for (const auto& child : node->children) {
      if (!child->Alive()) continue;
      if (child->name == wanted) return child.get();
      waiting.push_back(child.get());
    }
  }
  return nullptr;
}

// The topmost node is left out unless it is asked itself: for "b" in "a" below the top this gives
// "a/b".
std::string Node::Path() const { return parent && parent->parent ? parent->Path() + "/" + name : name; }

void Node::SetParent(Node* newParent, bool keepWorldPlace) {
  if (!newParent) newParent = &Scene::Root();
  // IsBelow counts the node itself, so making a node its own parent throws too.
  if (newParent->IsBelow(this)) throw std::logic_error("\"" + Path() + "\" can't be put below itself");
  // Both are read before Detach, which cuts the node off from the parent they depend on.
  const Vector2 place = WorldPosition();
  const Matrix before = World();
  newParent->Adopt(Detach());
  if (keepWorldPlace) {
    const Matrix inParent = newParent->World().Inverse() * before;
    // The matrix columns are the node's axes seen from the new parent: their lengths give the
    // scale, the direction of the first gives the rotation. A first column of (0, 2) means scale 2
    // and 90 degrees.
    SetScale(Vector2{std::hypot(inParent.a, inParent.b), std::hypot(inParent.c, inParent.d)});
    SetRotation(std::atan2(inParent.b, inParent.a) * 180 / std::numbers::pi_v<float>);
    SetWorldPosition(place);
  }
  RefreshActive();
}

int Node::SiblingIndex() const {
  if (!parent) return 0;
  const auto& siblings = parent->children;
  return static_cast<int>(
      std::find_if(siblings.begin(), siblings.end(), [&](const auto& one) { return one.get() == this; }) -
      siblings.begin());
}

void Node::SetSiblingIndex(int index) {
  if (!parent) return;
  auto& siblings = parent->children;
  const int from = SiblingIndex();
  // This is the index after the move. Taking "a" from a, b, c, d to 2 leaves b, c, d, and
  // inserting at 2 gives b, c, a, d.
  const int to = std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
  if (from == to) return;
  auto self = std::move(siblings[from]);
  siblings.erase(siblings.begin() + from);
  siblings.insert(siblings.begin() + to, std::move(self));
  Scene::MarkTreeChanged();
}

void Node::SetAsLastSibling() {
  if (parent) SetSiblingIndex(parent->ChildCount() - 1);
}

bool Node::IsBelow(const Node* ancestor) const {
  for (const Node* node = this; node; node = node->parent) {
    if (node == ancestor) return true;
  }
  return false;
}

// Hands ownership to the caller. The active flags stay as they were until RefreshActive runs under
// a new parent.
std::unique_ptr<Node> Node::Detach() {
  if (!parent) return nullptr;
  auto& siblings = parent->children;
  const int index = SiblingIndex();
  auto self = std::move(siblings[index]);
  siblings.erase(siblings.begin() + index);
  parent = nullptr;
  Scene::MarkTreeChanged();
  return self;
}

void Node::Adopt(std::unique_ptr<Node> child) {
  child->parent = this;
  child->PlaceChanged();
  children.push_back(std::move(child));
}

void Node::SetActive(bool value) {
  if (value == activeSelf) return;
  activeSelf = value;
  RefreshActive();
}

namespace {

// Children may come and go meanwhile; then it begins again, for the call does nothing to those that had theirs.
template <class Call>
void ForEachChild(const std::vector<std::unique_ptr<Node>>& children, Call call) {
  for (size_t i = 0; i < children.size();) {
    const Node* child = children[i].get();
    call(*children[i]);
    // The old pointer is only compared, as the child may be gone. If the call on b in a, b, c
    // removes a, slot 1 holds c, and the walk starts again at 0.
    i = i < children.size() && children[i].get() == child ? i + 1 : 0;
  }
}

}  // namespace

// What is called from here may change any node's state again; every step therefore looks afresh at what
// is wanted now.
void Node::RefreshActive() {
  if (!UpdateActive()) return;
  Scene::MarkTreeChanged();
  TellComponents();
}

bool Node::UpdateActive() {
  // Without a parent the present state stands in for it: such a node can become inactive here, but
  // not active.
  const bool within = parent ? parent->activeInHierarchy : activeInHierarchy;
  const bool wanted = !ending && activeSelf && within;
  if (wanted == activeInHierarchy) return false;
  activeInHierarchy = wanted;
  // Children are visited only when this node changed, as their state depends on it. One that is
  // switched off itself stays inactive, and the walk ends there.
  for (const auto& child : children) child->UpdateActive();
  return true;
}

void Node::TellComponents() {
  for (size_t i = 0; i < components.size(); ++i) {
    // Jobs end before OnDisable when the node goes inactive. Disabling just the component leaves
    // them running.
    if (!activeInHierarchy && components[i]->hasJobs) JobRunner::StopAll(*components[i]);
    components[i]->Refresh();
  }
  ForEachChild(children, [](Node& child) { child.TellComponents(); });
}

void Node::Destroy() {
  if (!Alive() || ending) return;
  // Set first, so that RefreshActive finds the subtree inactive and its OnDisable calls come
  // before the first OnDestroy. It also turns away a second Destroy from inside those moments.
  ending = true;
  RefreshActive();
  End();
  Scene::Bury(*this);
}

void Node::End() {
  if (!Alive()) return;
  ending = true;
  for (size_t i = 0; i < components.size(); ++i) components[i]->End();
  // Children end after this node's components and before EndLife, so this node still counts as
  // alive during their last moments.
  ForEachChild(children, [](Node& child) { child.End(); });
  EndLife();
}

void Node::ClearChildren() {
  while (!children.empty()) {
    Node* last = children.back().get();
    last->Destroy();
    // Detached at once, so the loop comes to an end. Detach looks up the position anew, in case a
    // moment added siblings.
    Scene::Bury(last->Detach());
  }
}

Component* Node::Attach(std::unique_ptr<Component> component) {
  Component* added = component.get();
  // Must be set before Refresh, which does nothing without a node and may call Awake and OnEnable
  // right here.
  added->node = this;
  components.push_back(std::move(component));
  added->Refresh();
  return added;
}

Component* Node::Add(const std::string& className) {
  const Type* type = FindType(className);
  if (!type || !type->make) throw std::runtime_error("there is no component class \"" + className + "\"");
  return Attach(type->make());
}

void Node::SetAnchors(Vector2 min, Vector2 max) {
  if (anchorMin == min && anchorMax == max) return;
  anchorMin = min;
  anchorMax = max;
  PlaceChanged();
}

void Node::SetPivot(Vector2 value) {
  if (pivot == value) return;
  pivot = value;
  PlaceChanged();
}

void Node::SetAnchoredPosition(Vector2 value) {
  if (anchoredPosition == value) return;
  anchoredPosition = value;
  PlaceChanged();
}

void Node::SetSizeDelta(Vector2 value) {
  if (sizeDelta == value) return;
  sizeDelta = value;
  PlaceChanged();
}

Vector2 Node::OffsetMin() const { return anchoredPosition - sizeDelta * pivot; }
Vector2 Node::OffsetMax() const { return anchoredPosition + sizeDelta * (Vector2{1, 1} - pivot); }

void Node::SetOffsets(Vector2 min, Vector2 max) {
  // The size goes first, because the next line reads it. Offsets (-40, -25) and (60, 25) give size
  // (100, 50) and, with the pivot in the middle, position (10, 0).
  SetSizeDelta(max - min);
  SetAnchoredPosition(min + sizeDelta * pivot);
}

Vector2 Node::Size() const {
  if (!parent || anchorMin == anchorMax) return sizeDelta;
  // With anchors apart, sizeDelta is added to the stretch between them: a parent 200 wide and
  // anchors at 0.25 and 0.75 make 100, and a sizeDelta of 10 makes 110.
  return parent->Size() * (anchorMax - anchorMin) + sizeDelta;
}

void Node::SetSize(Vector2 size) { SetSizeDelta(parent ? size - parent->Size() * (anchorMax - anchorMin) : size); }

Rect Node::LocalRect() const {
  const Vector2 size = Size();
  const Vector2 corner = size * pivot;
  return {-corner.x, -corner.y, size.x, size.y};
}

namespace {

// Where the anchors put the pivot, relative to the parent's pivot.
Vector2 AnchorPoint(const Node& node) {
  const Node* parent = node.Parent();
  if (!parent) return {};
  // The pivot picks a point between the anchors. With anchors at 0.25 and 0.75 and pivot 0 it is
  // 0.25; in a parent 200 wide with pivot 0.5 that lies at -50.
  const Vector2 anchor = node.AnchorMin() + (node.AnchorMax() - node.AnchorMin()) * node.Pivot();
  return parent->Size() * (anchor - parent->Pivot());
}

}  // namespace

Vector2 Node::LocalPosition() const { return AnchorPoint(*this) + anchoredPosition; }
void Node::SetLocalPosition(Vector2 value) { SetAnchoredPosition(value - AnchorPoint(*this)); }

void Node::SetRotation(float degrees) {
  if (rotation == degrees) return;
  rotation = degrees;
  PlaceChanged();
}

void Node::SetScale(Vector2 value) {
  if (scale == value) return;
  scale = value;
  PlaceChanged();
}

const Matrix& Node::World() const {
  if (!worldStale) return world;
  const Vector2 place = LocalPosition();
  Matrix local{scale.x, 0, 0, scale.y, place.x, place.y};
  if (rotation != 0) {
    const float angle = rotation * std::numbers::pi_v<float> / 180;
    const float c = std::cos(angle);
    const float s = std::sin(angle);
    local = {c * scale.x, s * scale.x, -s * scale.y, c * scale.y, place.x, place.y};
  }
  // Asking the parent refreshes all ancestors first, so a node is never fresh below a stale one.
  // PlaceChanged relies on this when it stops early.
  world = parent ? parent->World() * local : local;
  worldStale = false;
  return world;
}

Vector2 Node::WorldPosition() const { return World() * Vector2{}; }

void Node::SetWorldPosition(Vector2 value) { SetLocalPosition(parent ? parent->World().Inverse() * value : value); }

std::array<Vector2, 4> Node::WorldCorners() const {
  const Rect rect = LocalRect();
  const Matrix& matrix = World();
  // The corners go round the rectangle, so neighbours in the array share an edge.
  return {matrix * rect.Min(), matrix * Vector2{rect.x, rect.y + rect.height}, matrix * rect.Max(),
          matrix * Vector2{rect.x + rect.width, rect.y}};
}

Rect Node::WorldRect() const {
  const auto corners = WorldCorners();
  Vector2 min = corners[0];
  Vector2 max = corners[0];
  for (const Vector2 corner : corners) {
    min = {std::min(min.x, corner.x), std::min(min.y, corner.y)};
    max = {std::max(max.x, corner.x), std::max(max.y, corner.y)};
  }
  return {min.x, min.y, max.x - min.x, max.y - min.y};
}

void Node::SetOpacity(float value) {
  if (opacity == value) return;
  opacity = value;
  if (activeInHierarchy) Scene::MarkTreeChanged();
}

// What lies below a stale node is stale itself, so the walk ends there.
void Node::PlaceChanged() {
  // Stands before the early return, since a node whose matrix is already stale can still have
  // moved again.
  if (activeInHierarchy) Scene::MarkDirty();
  if (worldStale) return;
  worldStale = true;
  for (const auto& child : children) child->PlaceChanged();
}

}  // namespace engine
