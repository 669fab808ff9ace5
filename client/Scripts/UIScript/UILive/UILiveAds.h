#pragma once

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"

enum class AdsType : int32_t;

// Offers a show's one boost, for an advert or for diamonds. The show is paused while it is open.
class UILiveAds : public UIBase {
 public:
  engine::Ref<engine::Label> successRateTxt;
  engine::Ref<engine::Label> DiamondTxt;
  engine::Ref<engine::Label> descriptionTxt;
  engine::Ref<MyButton> adsBtn;
  engine::Ref<MyButton> diamondBtn;
  engine::Ref<MyButton> closeBtn;

  void Awake() override;
  void Refresh() override;
  void OnClosing() override;

 private:
  void SetChosen(bool value);
  void ClickAdsBtn();
  void ClickDiamondBtn();
  void AdsCallBack(AdsType adsType);  // an advert failed

  bool isChosen = false;
};
