#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Object.h"
#include "engine/scene/Component.h"

namespace engine {

class Canvas;
class Graphic;
struct Copies;

// A rectangle in the tree of everything that is shown. It owns its children and its components.
//
// Its place: `anchorMin` and `anchorMax` are fractions of the parent's rectangle; `sizeDelta` is what its size
// has beyond the anchors; `anchoredPosition` leads from the anchors to its own `pivot`. Units are those of a
// canvas 720 wide, y grows upwards, and the world's origin is the middle of the screen.
class Node final : public Object {
 public:
  explicit Node(std::string name = "Node");
  ~Node() override;

  std::string name;

  // A new node as the last child of `parent`.
  static Node* Make(std::string name, Node* parent);
  // A copy of this node and all below it, with the same names, as the last child of `parent` (null: at the top
  // of the scene). References between the copied objects lead to the copies.
  Node* Clone(Node* parent) const;

  // The tree. Later children are drawn above earlier ones and get touches first. The top of the scene is itself a
  // node, the size of the screen.
  Node* Parent() const { return parent; }
  int ChildCount() const { return static_cast<int>(children.size()); }
  Node* Child(int index) const;  // null outside the range
  // A descendant by "a/b/c", a direct child at each step; null when there is none.
  Node* Find(std::string_view path) const;
  // The first descendant of this name, nearest to the root first; null when there is none.
  Node* FindDeep(std::string_view name) const;
  // "Canvas/Menu/Button", for log lines.
  std::string Path() const;
  // Becomes the last child of another node, null standing for the top of the scene.
  void SetParent(Node* parent, bool keepWorldPlace = false);
  int SiblingIndex() const;
  void SetSiblingIndex(int index);  // held to the range
  void SetAsFirstSibling() { SetSiblingIndex(0); }
  void SetAsLastSibling();
  bool IsBelow(const Node* ancestor) const;  // or that node itself

  // Setting the present value does nothing.
  void SetActive(bool value);
  bool ActiveSelf() const { return activeSelf; }
  bool ActiveInHierarchy() const { return activeInHierarchy; }

  // The components of the whole subtree get their last calls and all Refs read as null at once; the node
  // counts as a child until the end of the frame. A second call does nothing.
  void Destroy();
  // Destroys all children, the last one first; they are gone from the tree at once.
  void ClearChildren();

  // Components.
  template <class T>
  T* Add();
  // The first component of this class on this node; null when there is none.
  template <class T>
  T* Get() const;
  // The first one on this node or below, depth first, over children that are active in themselves.
  template <class T>
  T* GetInChildren() const;
  template <class T>
  std::vector<T*> GetAllInChildren(bool inactiveToo = false) const;
  // The nearest one on this node or above.
  template <class T>
  T* GetInParents() const;
  const std::vector<std::unique_ptr<Component>>& Components() const { return components; }
  // By the name that templates use; throws std::runtime_error when no class has it.
  Component* Add(const std::string& className);

  // The rectangle.
  Vector2 AnchorMin() const { return anchorMin; }
  Vector2 AnchorMax() const { return anchorMax; }
  Vector2 Pivot() const { return pivot; }
  Vector2 AnchoredPosition() const { return anchoredPosition; }
  Vector2 SizeDelta() const { return sizeDelta; }
  void SetAnchors(Vector2 min, Vector2 max);
  void SetPivot(Vector2 value);
  void SetAnchoredPosition(Vector2 value);
  void SetSizeDelta(Vector2 value);
  // The corners' distance from the anchors' corners; setting them keeps anchors and pivot.
  Vector2 OffsetMin() const;
  Vector2 OffsetMax() const;
  void SetOffsets(Vector2 min, Vector2 max);
  Vector2 Size() const;
  void SetSize(Vector2 size);  // whatever the anchors are
  // In its own space, whose origin is the pivot.
  Rect LocalRect() const;

  // The place of the pivot, turn in degrees against the clock and scale, relative to the parent's pivot.
  Vector2 LocalPosition() const;
  void SetLocalPosition(Vector2 value);
  float Rotation() const { return rotation; }
  void SetRotation(float degrees);
  Vector2 Scale() const { return scale; }
  void SetScale(Vector2 value);
  void SetScale(float value) { SetScale(Vector2{value, value}); }
  Vector2 WorldPosition() const;
  void SetWorldPosition(Vector2 value);
  const Matrix& World() const;  // from its own space to the world's
  // Bottom left, top left, top right, bottom right.
  std::array<Vector2, 4> WorldCorners() const;
  Rect WorldRect() const;  // the upright rectangle around the corners
  // Depth is kept for those who sort by it; it moves nothing on the screen.
  float z = 0;

  // Opacity of this node and all below it; 0 still takes part in layout and touches.
  float Opacity() const { return opacity; }
  void SetOpacity(float value);

 private:
  friend class Component;
  friend class Renderer;
  friend class Scene;
  friend class TemplateLoader;

  Component* Attach(std::unique_ptr<Component> component);
  std::unique_ptr<Node> Detach();
  void Adopt(std::unique_ptr<Node> child);  // at the end, without waking it
  void RefreshActive();                     // after a change of this node's or an ancestor's state
  bool UpdateActive();  // of the whole subtree, before any component hears of it; whether it has changed
  void TellComponents();
  void PlaceChanged();  // its world matrix and those below are stale, and the screen has to be drawn again
  std::unique_ptr<Node> CopyTree(Copies& copies) const;
  void CopyFields(Copies& copies) const;
  void End();

  Node* parent = nullptr;
  std::vector<std::unique_ptr<Node>> children;
  std::vector<std::unique_ptr<Component>> components;
  bool activeSelf = true;
  bool activeInHierarchy = false;
  bool ending = false;
  bool keptAlive = false;

  Vector2 anchorMin{0.5f, 0.5f};
  Vector2 anchorMax{0.5f, 0.5f};
  Vector2 pivot{0.5f, 0.5f};
  Vector2 anchoredPosition;
  Vector2 sizeDelta{100, 100};
  float rotation = 0;
  Vector2 scale{1, 1};
  float opacity = 1;
  mutable Matrix world;
  mutable bool worldStale = true;
};

template <class T>
T* Node::Add() {
  auto component = MakeComponent<T>();
  T* added = component.get();
  Attach(std::move(component));
  return added;
}

template <class T>
T* Node::Get() const {
  for (const auto& component : components) {
    if (T* found = dynamic_cast<T*>(component.get()); found && component->Alive()) return found;
  }
  return nullptr;
}

template <class T>
T* Node::GetInChildren() const {
  if (!Alive()) return nullptr;
  if (T* found = Get<T>()) return found;
  for (const auto& child : children) {
    if (!child->activeSelf) continue;
    if (T* found = child->GetInChildren<T>()) return found;
  }
  return nullptr;
}

template <class T>
std::vector<T*> Node::GetAllInChildren(bool inactiveToo) const {
  std::vector<T*> found;
  if (!Alive()) return found;
  for (const auto& component : components) {
    if (T* one = dynamic_cast<T*>(component.get()); one && component->Alive()) found.push_back(one);
  }
  for (const auto& child : children) {
    if (!inactiveToo && !child->activeSelf) continue;
    const auto below = child->GetAllInChildren<T>(inactiveToo);
    found.insert(found.end(), below.begin(), below.end());
  }
  return found;
}

template <class T>
T* Node::GetInParents() const {
  for (const Node* node = this; node; node = node->parent) {
    if (T* found = node->Get<T>()) return found;
  }
  return nullptr;
}

}  // namespace engine
