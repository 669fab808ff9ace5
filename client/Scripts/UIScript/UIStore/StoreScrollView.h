#pragma once

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Scripts/Tools/MyScrollViewBase.h"
#include "engine/draw/Label.h"
#include "tables/StoreTables.h"

// A cell of the store's list. Its button opens the purchase dialog.
class StoreItem : public engine::Component {
 public:
  engine::Ref<engine::Image> Icon;
  engine::Ref<engine::Label> Number;
  engine::Ref<engine::Label> Name;
  engine::Ref<engine::Node> TagObj;
  engine::Ref<engine::Label> TagText;
  engine::Ref<MyButton> BuyButton;
  engine::Ref<engine::Image> CostTypeIcon;
  engine::Ref<engine::Label> Price;
  const QuenmarkConfig::StoreDefine* define = nullptr;

  void Awake() override;
  void SetData(const QuenmarkConfig::StoreDefine* row);  // null hides the cell
  void RefreshButton();                                  // grey while the row is sold out
};

// All that the store sells but the VIP card, in sections: diamonds, production, props.
class StoreScrollView : public MyScrollViewBase<const QuenmarkConfig::StoreDefine*> {
 public:
  void Awake() override;
  void RefreshButtons() const;
};
