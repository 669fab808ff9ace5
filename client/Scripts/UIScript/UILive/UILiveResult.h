#pragma once

#include "client/FrameWork/UIExtension/LoopListView3.h"
#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"

// What the last show has earned. It is paid already, so the form adds nothing; after a failure it offers the lost part
// for diamonds.
class UILiveResult : public UIBase {
 public:
  engine::Ref<engine::Label> lineTxt;
  engine::Ref<engine::Label> diamondTxt;
  engine::Ref<LoopListView3> scrollView;
  engine::Ref<MyButton> failureReceiveBtn;
  engine::Ref<MyButton> successReceiveBtn;
  engine::Ref<MyButton> diamondReceiveBtn;
  engine::Ref<engine::Node> successObj;
  engine::Ref<engine::Node> failureObj;  // holds the failure's picture and both of its buttons

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void OnClosed() override;

 private:
  void ReceiveAward();
  void OnDiamondReceiveBtnClicked();
};
