#include "client/Scripts/RedDotOptimized/Runtime/TreeNode.h"

#include <algorithm>
#include <stdexcept>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "engine/base/Log.h"

TreeNode::TreeNode(std::string name, const std::shared_ptr<TreeNode>& parent)
    : Name(name),
      FullPath(parent->Parent() ? parent->FullPath + RedDotController::SplitChar + name : name),
      parent(parent) {}

int32_t TreeNode::ChildrenCount() const {
  int32_t count = 0;
  for (const auto& [name, child] : children) count += 1 + child->ChildrenCount();
  return count;
}

std::shared_ptr<TreeNode> TreeNode::GetOrAddChild(std::string_view name) {
  const auto known = GetChild(name);
  return known ? known : AddChild(name);
}

std::shared_ptr<TreeNode> TreeNode::GetChild(std::string_view name) const {
  const auto found = children.find(name);
  return found == children.end() ? nullptr : found->second;
}

std::shared_ptr<TreeNode> TreeNode::AddChild(std::string_view name) {
  if (GetChild(name)) throw std::logic_error("子节点添加失败，不允许重复添加：" + FullPath);
  const auto child = std::make_shared<TreeNode>(std::string(name), shared_from_this());
  children.emplace(name, child);
  RedDotController::Instance().ReportNodeNumChange();
  return child;
}

bool TreeNode::RemoveChild(std::string_view name) {
  const auto found = children.find(name);
  if (found == children.end()) return false;
  children.erase(found);
  RedDotController::Instance().MarkDirtyNode(shared_from_this());
  RedDotController::Instance().ReportNodeNumChange();
  return true;
}

void TreeNode::RemoveAllChild() {
  if (children.empty()) return;
  children.clear();
  RedDotController::Instance().MarkDirtyNode(shared_from_this());
  RedDotController::Instance().ReportNodeNumChange();
}

void TreeNode::AddListener(engine::Object* owner, Callback callback) {
  std::erase_if(listeners, [](const Listener& listener) { return !listener.owner; });
  listeners.push_back({owner, std::move(callback)});
}

void TreeNode::RemoveListener(const engine::Object* owner) {
  const auto last = std::find_if(listeners.rbegin(), listeners.rend(),
                                 [&](const Listener& listener) { return listener.owner.get() == owner; });
  if (last != listeners.rend()) listeners.erase(std::next(last).base());
}

void TreeNode::ChangeValue(int32_t newValue) {
  if (!children.empty()) MyLog::LogWarning("不允许直接改变非叶子节点的值：" + FullPath);
  InternalChangeValue(newValue);
}

void TreeNode::ChangeValue() {
  uint32_t sum = 0;  // wraps
  for (const auto& [name, child] : children) sum += static_cast<uint32_t>(child->value);
  InternalChangeValue(static_cast<int32_t>(sum));
}

void TreeNode::InternalChangeValue(int32_t newValue) {
  if (value == newValue) return;
  value = newValue;
  const auto present = listeners;
  for (const Listener& listener : present) {
    if (listener.owner) engine::Guard("red dot " + FullPath, [&] { listener.call(newValue); });
  }
  RedDotController& controller = RedDotController::Instance();
  if (controller.NodeValueChangeCallback) controller.NodeValueChangeCallback(*this, newValue);
  controller.MarkDirtyNode(Parent());
}
