#pragma once

#include <functional>

#include "engine/widgets/Pool.h"
#include "engine/widgets/ScrollView.h"

// A short list: a copy of the first child of its content for each entry, all given back when it is hidden.
class LoopListView3 : public engine::ScrollView {
 public:
  engine::Ref<engine::Pool> spawnPool;

  // Shows `count` items in place of those that are shown: what a form's Refresh needs.
  void ReplaceItems(int count, const std::function<void(engine::Node* item, int index)>& action);
  // Adds `count` items behind those that are shown.
  void InitListView(int count, const std::function<void(engine::Node* item, int index)>& action);
  void OnDisable() override;

 private:
  engine::Ref<engine::Node> _cachePoolObj;
};
