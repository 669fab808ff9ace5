#pragma once

#include <unordered_map>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/Manager/GameMgr.h"
#include "client/Scripts/RedDotOptimized/Runtime/TreeNode.h"

// The counters behind all badges, in one tree. Features set the leaves by path; parents sum up their children, one
// level a frame.
//
//   RedDotController::Instance().ChangeValue("Explore/Finished", 2);
//
// A path that is new makes its nodes. One that is empty, or has an empty part, throws std::invalid_argument.
class RedDotController : public BaseController<RedDotController>, public IOnUpdate {
 public:
  using Node = std::shared_ptr<TreeNode>;
  static constexpr char SplitChar = '/';

  Node Root;  // in no path, and never summed up
  std::function<void()> NodeNumChangeCallback;
  std::function<void(const TreeNode& node, int32_t value)> NodeValueChangeCallback;

  void Init();

  Node GetTreeNode(const std::string& path);
  Node AddListener(const std::string& path, engine::Object* owner, TreeNode::Callback callback);
  void RemoveListener(const std::string& path, const engine::Object* owner);
  void RemoveAllListener(const std::string& path) { GetTreeNode(path)->RemoveAllListener(); }

  void ChangeValue(const std::string& path, int32_t newValue) { GetTreeNode(path)->ChangeValue(newValue); }
  void AddValue(const std::string& path, bool add, int32_t number);  // taking away ends at 0
  int32_t GetValue(const std::string& path) { return GetTreeNode(path)->Value(); }

  bool RemoveTreeNode(const std::string& path);  // false for a path that nobody asked for yet
  void RemoveAllTreeNode();

  void MarkDirtyNode(const Node& node);
  void ReportNodeNumChange() const;
  void MyUpdate() override;

 private:
  std::unordered_map<std::string, Node> allNodes;  // by the paths that were asked for
  std::vector<Node> dirtyNodes;
};
