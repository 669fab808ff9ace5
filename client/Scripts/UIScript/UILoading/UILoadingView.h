#pragma once

#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"

// Takes all touches while an answer is awaited; shows that only when it takes long.
class UILoadingView : public UIBase {
 public:
  engine::Ref<engine::Node> mask;

  void Refresh() override {}
  void OnEnable() override;
};
