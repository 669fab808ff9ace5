#pragma once

#include "client/Scripts/UIScript/UICommon/UIPurchase.h"
#include "tables/StoreTables.h"

// Chooses how many times an offer of the secret shop is bought. It is opened with the row's id; SecretShopController
// closes it when the answer arrives.
class UIShopItemPurchase : public UIPurchase {
 public:
  engine::Ref<engine::Label> itemName;

  void Refresh() override;

 private:
  void OnPurchaseBtnClicked() override;
  void Close() override;
  void OnSliderChanged(float value) override;
  void InitInfo();
  void InitSlider();
  void CalculateCostView();

  const QuenmarkConfig::SecretShopItemDefine* itemCfg = nullptr;
};
