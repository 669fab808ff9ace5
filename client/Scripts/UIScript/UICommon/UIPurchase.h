#pragma once

#include <cstdint>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Slider.h"

// What all dialogs have in common that buy a number of things. It covers the top bar's currencies with its own.
//
// A dialog fills picture, price and slider in its Refresh after the base's, and closes itself in its Close.
class UIPurchase : public UIBase {
 public:
  engine::Ref<engine::Image> itemImage;
  engine::Ref<engine::Label> priceTxt;
  engine::Ref<engine::Label> purchaseNumTxt;
  int32_t PurchaseNum = 0;
  engine::Ref<MyButton> purchaseBtn;
  engine::Ref<engine::Label> purchaseCostTxt;
  engine::Ref<engine::Slider> purchaseSlider;
  engine::Ref<MyButton> closeBtn;
  engine::Ref<engine::Label> GoldText;
  engine::Ref<engine::Label> GDPText;
  engine::Ref<engine::Label> DiamText;

  void Awake() override;
  void Refresh() override;
  void OnClosed() override;

 protected:
  virtual void OnPurchaseBtnClicked() = 0;
  virtual void Close();
  virtual void OnSliderChanged(float value) = 0;

 private:
  void TitleRefresh();
};
