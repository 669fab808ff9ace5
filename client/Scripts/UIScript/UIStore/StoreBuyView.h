#pragma once

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "engine/draw/Label.h"
#include "tables/StoreTables.h"

// Confirms the purchase of the store row that it is opened with, a `const StoreDefine*`.
class StoreBuyView : public UIBase {
 public:
  const QuenmarkConfig::StoreDefine* storeDefine = nullptr;
  engine::Ref<MyButton> SureBtn;
  engine::Ref<MyButton> EscBtn;
  engine::Ref<engine::Image> Icon;
  engine::Ref<engine::Label> Name;
  engine::Ref<engine::Label> Number;
  engine::Ref<engine::Label> Price;
  engine::Ref<engine::Image> PriceIcon;
  engine::Ref<engine::Label> DiamNumber;  // the player's GDP; its parent shows only for rows of diamonds

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;
  void RefreshSureBtn();  // off while a purchase waits for its answer, and for what is sold out

 private:
  void SureBtnClick();
  void Buy(const QuenmarkConfig::StoreDefine& row);
};
