#pragma once

#include <memory>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"
#include "tables/StoreTables.h"

class StoreScrollView;

class UIStoreView : public UIBase {
 public:
  using Sprite = std::shared_ptr<const engine::Sprite>;

  engine::Ref<MyButton> VIPBtn;     // with a card
  engine::Ref<MyButton> BuyVIPBtn;  // without one
  engine::Ref<StoreScrollView> storeScrollView;
  engine::Ref<MyButton> CloseBtn;
  engine::Ref<engine::Label> diamondTxt;
  Sprite moneyIcon;
  Sprite diamIcon;
  Sprite Ad;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void RefreshVIPButtons();

  const Sprite& IconOf(QuenmarkConfig::CostType costType) const;

 private:
  void RefreshDiamond();
};

// A price without the noise of a float's last digits: "6", "0.99".
std::string StorePriceText(const QuenmarkConfig::StoreDefine& row);
