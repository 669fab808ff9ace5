#pragma once

#include "client/FrameWork/UIExtension/MyButton.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/motion/Figure.h"
#include "engine/motion/Tween.h"

// The egg as a part of the city, and the pig that hatches from it. It stays hidden until the model has its data.
class EggView : public engine::Component {
 public:
  engine::Ref<MyButton> MyBtn;
  engine::Ref<engine::Node> LockObj;    // shown until it has hatched
  engine::Ref<engine::Node> UnlockObj;  // and from then on
  engine::Ref<engine::Node> group;      // the progress, shown for a while after a tap
  engine::Ref<engine::Image> ProssImg;
  engine::Ref<engine::Label> ProssText;
  engine::Ref<engine::Label> dayTxt;
  engine::Ref<engine::Node> redDot;
  engine::Ref<engine::Figure> eggSkeleton;
  engine::Ref<engine::Figure> pigSpine;

  void Awake() override;
  void Start() override { ShowIfUnlocked(); }

  void ShowIfUnlocked();  // else hides it; by the player's GDP
  void ShowUnlockAni();   // shows it whatever the GDP is
  void UpdateUI();

 private:
  void OnBtnClick();
  void ClickEgg();
  void Wobble();
  void OnGetRewardBtnBtnClick();
  void PlayGoldOnce();
  void ShowProgress();
  void SliderFead();
  void ChangeSkins();

  engine::Tween tween;  // fades `group`
};
