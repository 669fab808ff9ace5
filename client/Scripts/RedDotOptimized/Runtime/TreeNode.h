#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Object.h"

// A counter of the red-dot tree. Its value is the sum of its children's, unless it has none.
class TreeNode : public std::enable_shared_from_this<TreeNode> {
 public:
  using Callback = std::function<void(int32_t value)>;
  using Nodes = std::map<std::string, std::shared_ptr<TreeNode>, std::less<>>;  // by name

  explicit TreeNode(std::string name) : Name(name), FullPath(std::move(name)) {}
  TreeNode(std::string name, const std::shared_ptr<TreeNode>& parent);

  const std::string Name;
  const std::string FullPath;
  int32_t Value() const { return value; }
  std::shared_ptr<TreeNode> Parent() const { return parent.lock(); }
  const Nodes& Children() const { return children; }
  int32_t ChildrenCount() const;  // of the whole subtree

  std::shared_ptr<TreeNode> GetOrAddChild(std::string_view name);
  std::shared_ptr<TreeNode> GetChild(std::string_view name) const;  // null when there is none
  std::shared_ptr<TreeNode> AddChild(std::string_view name);        // throws std::logic_error for a second of the name
  bool RemoveChild(std::string_view name);
  void RemoveAllChild();

  // A listener is skipped once its owner is destroyed.
  void AddListener(engine::Object* owner, Callback callback);
  void RemoveListener(const engine::Object* owner);  // the one that this owner added last
  void RemoveAllListener() { listeners.clear(); }

  void ChangeValue(int32_t newValue);
  void ChangeValue();  // to the sum of the children

 private:
  struct Listener {
    engine::Ref<engine::Object> owner;
    Callback call;
  };
  void InternalChangeValue(int32_t newValue);

  std::weak_ptr<TreeNode> parent;
  Nodes children;
  std::vector<Listener> listeners;
  int32_t value = 0;
};
