#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"

#include <algorithm>
#include <stdexcept>

void RedDotController::Init() {
  Root = std::make_shared<TreeNode>("Root");
  AddUpdateEventListener();
}

RedDotController::Node RedDotController::GetTreeNode(const std::string& path) {
  if (path.empty()) throw std::invalid_argument("路径不合法，不能为空");
  if (const auto known = allNodes.find(path); known != allNodes.end()) return known->second;

  Node current = Root;
  size_t start = 0;
  for (size_t end; (end = path.find(SplitChar, start)) != std::string::npos; start = end + 1) {
    if (end == path.size() - 1) throw std::invalid_argument("路径不合法，不能以路径分隔符结尾：" + path);
    if (end == start) {
      throw std::invalid_argument("路径不合法，不能存在连续的路径分隔符或以路径分隔符开头：" + path);
    }
    current = current->GetOrAddChild(std::string_view(path).substr(start, end - start));
  }
  return allNodes[path] = current->GetOrAddChild(std::string_view(path).substr(start));
}

RedDotController::Node RedDotController::AddListener(const std::string& path, engine::Object* owner,
                                                     TreeNode::Callback callback) {
  if (!callback) return nullptr;
  const Node node = GetTreeNode(path);
  node->AddListener(owner, std::move(callback));
  return node;
}

void RedDotController::RemoveListener(const std::string& path, const engine::Object* owner) {
  if (owner) GetTreeNode(path)->RemoveListener(owner);
}

void RedDotController::AddValue(const std::string& path, bool add, int32_t number) {
  const Node node = GetTreeNode(path);
  const auto value = static_cast<uint32_t>(node->Value());  // wraps
  const auto step = static_cast<uint32_t>(number);
  if (add) return node->ChangeValue(static_cast<int32_t>(value + step));
  const auto less = static_cast<int32_t>(value - step);
  node->ChangeValue(less < 0 ? 0 : std::min(less, node->Value()));
}

bool RedDotController::RemoveTreeNode(const std::string& path) {
  const auto found = allNodes.find(path);
  if (found == allNodes.end()) return false;
  const Node node = found->second;
  std::erase_if(allNodes,
                [&](const auto& entry) { return entry.first == path || entry.first.starts_with(path + SplitChar); });
  const Node parent = node->Parent();
  return parent && parent->RemoveChild(node->Name);
}

void RedDotController::RemoveAllTreeNode() {
  Root->RemoveAllChild();
  allNodes.clear();
}

void RedDotController::ReportNodeNumChange() const {
  if (NodeNumChangeCallback) NodeNumChangeCallback();
}

void RedDotController::MarkDirtyNode(const Node& node) {
  if (node && node != Root && std::ranges::find(dirtyNodes, node) == dirtyNodes.end()) dirtyNodes.push_back(node);
}

void RedDotController::MyUpdate() {
  const auto nodes = std::exchange(dirtyNodes, {});
  for (const Node& node : nodes) node->ChangeValue();
}
