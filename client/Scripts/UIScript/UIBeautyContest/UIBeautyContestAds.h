#pragma once

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "engine/draw/Label.h"

// Sells one boost for an advert or for diamonds. The match is paused while it is open; every way out resumes it.
class UIBeautyContestAds : public UIBase {
 public:
  engine::Ref<engine::Label> PopularityTxt;
  engine::Ref<engine::Label> DiamondTxt;
  engine::Ref<MyButton> adsBtn;
  engine::Ref<MyButton> diamondBtn;
  engine::Ref<MyButton> closeBtn;

  void Awake() override;
  void Refresh() override { AllowBoosts(true); }

 private:
  void ClickAdsBtn();
  void ClickDiamondBtn();
  void Boost();
  void Close();
  void AllowBoosts(bool allow);
  void OnBeautyContestAdsPlayFailed(AdsType adsType);

  int32_t consumeDiamond = 0;
};
