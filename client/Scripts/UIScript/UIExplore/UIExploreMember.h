#pragma once

#include <memory>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Scripts/Tools/MyScrollViewBase.h"
#include "engine/draw/Label.h"

struct Explorer;

// The cards of the free explorers, and below them those of the working ones.
class ExplorerScrollView : public MyScrollViewBase<std::shared_ptr<Explorer>> {
 public:
  void Awake() override;

 private:
  void FillCell(engine::Node* cell, int section, int index);
};

// The roster window, where explorers are hired.
class UIExploreMember : public UIBase {
 public:
  engine::Ref<MyButton> CloseBtn;
  engine::Ref<MyButton> HireBtn;
  engine::Ref<engine::Label> hireText;
  engine::Ref<ExplorerScrollView> explorerScrollView;
  engine::Ref<engine::Node> Camp;  // a picture on the ground that the cards leave free

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;

 private:
  void ShowHireNum();
  void ClickHireBtn();
};
