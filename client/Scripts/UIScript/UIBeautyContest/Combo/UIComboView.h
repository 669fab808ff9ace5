#pragma once

#include <functional>
#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"
#include "engine/motion/Clip.h"

class TargetController;

// The part of the match screen with the combo counter, the guns and the firing panel. Nobody opens it by name.
class UIComboView : public UIBase {
 public:
  engine::Ref<engine::Label> comboCount;
  engine::Ref<engine::ClipPlayer> comboAni;
  engine::Ref<engine::ClipPlayer> banner;

  // By gun.
  std::vector<engine::Ref<MyButton>> guns;
  std::vector<engine::Ref<engine::Node>> btnLight;
  std::vector<engine::Ref<engine::Label>> targetCombos;

  // While a gun fires, `gunPanel` takes the place of `bottomPanel`.
  engine::Ref<engine::Node> bottomPanel;
  engine::Vector2 callMoveStart;  // in place
  engine::Vector2 callMoveEnd;
  engine::Ref<engine::Node> gunPanel;
  engine::Vector2 fireMoveStart;
  engine::Vector2 fireMoveEnd;  // in place
  engine::Ref<MyButton> leftBtn;
  engine::Ref<MyButton> fireBtn;
  engine::Ref<MyButton> rightBtn;
  engine::Ref<engine::Label> gunCountDownTime;
  engine::Ref<engine::Node> spineRoot;  // holds a copy of the gun's template

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override {}

  void SetComboTargetDisplay();
  void RefreshComboCount(int32_t strike, bool endGame);
  void SetGunBtnState(int32_t gun, bool state);
  void SetAllGunBtnFalse();
  void SetAllInteractBtnState(bool state);
  void SetBanner(bool state);
  void SetGunFire(bool state);
  void ResetGunFire();
  void PlayEmpty();

 private:
  struct Slide {
    engine::Ref<engine::Node> panel;
    engine::Vector2 to;
    engine::Ease ease;
  };
  void SwapPanels(const Slide& out, const Slide& in, std::function<void()> done);
  void OnFiringPanelInPlace();
  void OnGunClicked(int32_t gun);
  void OnFireBtnClicked();
  void MoveCrosshair(int32_t steps);

  engine::Ref<TargetController> targetController;
  int32_t currentBeautyIndex = 0;  // the slot under the crosshair; stays from one gun to the next
  engine::Tween _tweener;
};
