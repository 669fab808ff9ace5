#pragma once

#include <cstdint>
#include <vector>

#include "client/Scripts/UIScript/UIPolicy/SelectableItem.h"

// A cell of the secret shop: a supervisor's piece and rank.
class UISecretItem : public SelectableItem {
 public:
  engine::Ref<engine::Image> RankImage;
  int32_t secretShopItemID = -1;

  using UIItem::ItemSetReward;
  void ItemSetReward(const QuenmarkConfig::RewardItem& goods, int32_t id);

 private:
  void OnToggled(bool isOn) override { OnItemSelected(isOn); }
  void OnItemSelected(bool isOn);
};

// A page of cells.
class ListShopItem : public engine::Component {
 public:
  std::vector<engine::Ref<UISecretItem>> itemList;
};
