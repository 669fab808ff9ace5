#pragma once

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/motion/Tween.h"

namespace QuenmarkConfig {
struct PVETypeDefine;
}

// A chapter's card: passed, current or locked.
class TypePanelCell : public engine::Component {
 public:
  int32_t TypeID = 0;  // 0 until it has its data
  engine::Ref<engine::Image> SceneImg;
  engine::Ref<engine::Label> infoName;
  engine::Ref<engine::Node> passCustoms;
  engine::Ref<engine::Node> avater;
  engine::Ref<engine::Node> MaskImg;
  engine::Ref<engine::Node> FlagObj;
  engine::Ref<engine::Node> LockImg;
  engine::Ref<MyButton> closeBtn;
  bool isShowUnlockMode = false;  // keeps the template's look until ShowUnlockAnimation

  void Awake() override;
  void OnEnable() override { ShowState(); }
  void SetData(const QuenmarkConfig::PVETypeDefine& define);
  void ShowUnlockAnimation();

 private:
  void ShowState();
};

// The list of all chapters.
class UIPVETypePanelView : public UIBase {
 public:
  engine::Ref<MyButton> CloseBtn;
  engine::Ref<engine::Node> cellParent;
  engine::Ref<engine::Node> Cell;  // copied for each chapter

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void OnDragScrollView(int32_t index);  // scrolls to that card

 private:
  engine::Tween _tweener;
};
