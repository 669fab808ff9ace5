#pragma once

#include <memory>
#include <string>

#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "tables/Values.h"

namespace QuenmarkConfig {
struct ItemDefine;
}

// A cell that shows what somebody gets or pays: picture, count and name, each as its kind of item wants it.
class UIItem : public engine::Component {
 public:
  engine::Ref<engine::Image> itemIconImage;
  engine::Ref<engine::Label> numberTxt;
  engine::Ref<engine::Label> nameTxt;
  QuenmarkConfig::RewardItem Data;

  void SetItemRewards(const QuenmarkConfig::RewardItem& data);
  // Names what an income item brings instead of a count.
  virtual void ItemSetReward(const QuenmarkConfig::RewardItem& data);
  virtual void ItemSetReward(const QuenmarkConfig::RewardItem& data, const std::string& numberText);
  // Shows as gold what is worth minutes of production.
  void ItemSetRewardNoIncome(const QuenmarkConfig::RewardItem& data);
  // Shows the reward times a factor, and gives it to the player.
  void ItemSetRewardNoIncomeByMultie(const QuenmarkConfig::RewardItem& data, float multie);
  void SetLuckDrawItemRewards(const QuenmarkConfig::RewardItem& data);

 protected:
  using Sprite = std::shared_ptr<const engine::Sprite>;
  // A cell may do without texts.
  void SetNumberText(const std::string& str) {
    if (numberTxt) numberTxt->SetText(str);
  }
  void SetSprite(const Sprite& sp) { itemIconImage->SetSprite(sp); }
  void SetNameText(const std::string& name) {
    if (nameTxt) nameTxt->SetText(name);
  }
};

// Keeps the texts of its template.
class UIItem_Gift : public UIItem {
 public:
  using UIItem::ItemSetReward;
  void ItemSetReward(const QuenmarkConfig::RewardItem& data) override;
};
