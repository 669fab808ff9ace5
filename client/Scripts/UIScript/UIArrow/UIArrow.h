#pragma once

#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/scene/Node.h"

class BackGroundMove;
class MyButton;

// An arrow at the side where the city goes on.
class UIArrow : public UIBase {
 public:
  engine::Ref<MyButton> rightBtn;
  engine::Ref<MyButton> liftBtn;
  engine::Ref<BackGroundMove> backGroundMove;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
};
