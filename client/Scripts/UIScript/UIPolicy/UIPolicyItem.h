#pragma once

#include "client/Scripts/UIScript/UIPolicy/SelectableItem.h"
#include "tables/StoreTables.h"

// A policy's card.
class UIPolicyItem : public SelectableItem {
 public:
  const QuenmarkConfig::PolicyDefine* RewardConfig = nullptr;

  using UIItem::ItemSetReward;
  void ItemSetReward(const QuenmarkConfig::PolicyDefine& policy);
  void OnPolicySelected(bool isOn);

 private:
  void OnToggled(bool isOn) override { OnPolicySelected(isOn); }
};
