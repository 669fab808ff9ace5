#pragma once

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"

// The connection is lost, and its one button tries again.
class UIReconnection : public UIBase {
 public:
  engine::Ref<MyButton> ReConnectBtn;

  void Refresh() override {}
  void Awake() override;

 private:
  void ClickReConnectBtn();
};
