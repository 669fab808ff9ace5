#pragma once

#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"

class MyButton;

// The dragon over the city. His controller keeps the time.
class UIDragonView : public UIBase {
 public:
  engine::Ref<MyButton> GetRewardsBtn;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;

 private:
  void AdsBtnClick();
};
