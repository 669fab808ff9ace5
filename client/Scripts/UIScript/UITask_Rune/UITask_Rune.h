#pragma once

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"

class MyButton;

// The window with the task page and the rune page. It always opens on the tasks; each page draws itself when it is
// shown.
class UITask_Rune : public UIBase {
 public:
  engine::Ref<MyButton> RuneBtn;
  engine::Ref<MyButton> TaskBtn;
  engine::Ref<engine::Node> RunePanel;
  engine::Ref<engine::Node> TaskPanel;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override { OnTaskBtnClick(); }

  void OnTaskBtnClick();
  void OnRuneBtnClick();
};

class UITask_RuneController : public BaseController<UITask_RuneController> {
 public:
  engine::Ref<UITask_Rune> view;
};
