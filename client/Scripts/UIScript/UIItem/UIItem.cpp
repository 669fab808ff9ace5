/*
 * Fills a reward cell with picture, count and name looked up from the item's table data. The
 * setters differ mainly in what stands in place of the count: a plain number, a percentage, a name
 * or an amount of gold. Several run SetItemRewards first and then overwrite its number, so that
 * order must stay. One setter also books the reward in the ledger, so it is more than a display
 * call.
 */
#include "client/Scripts/UIScript/UIItem/UIItem.h"

#include <cmath>

#include "client/FrameWork/Localization/Localization.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "engine/scene/Type.h"
#include "tables/CommonTables.h"
#include "tables/FloatTools.h"
#include "tables/ItemTables.h"

using QuenmarkConfig::ItemDefine;
using QuenmarkConfig::ItemType;
using QuenmarkConfig::RewardItem;

COMPONENT(UIItem, engine::Component, FIELD(itemIconImage), OPTIONAL_FIELD(numberTxt), OPTIONAL_FIELD(nameTxt))
COMPONENT(UIItem_Gift, UIItem)

namespace {

constexpr auto gold = static_cast<int32_t>(QuenmarkConfig::PropertyDefine::Gold);

const ItemTool& Tools() { return ConfigTool::Instance().ItemTools; }

// For an item mapped to gold, ItemSetRewardNoIncome and its multiplied form read the item's number
// as minutes of production.
bool IsMinutesOfGold(int32_t itemID) { return Tools().GetItemMapIDByItemID(itemID) == gold; }

std::string GoldOf(double seconds) { return Buildings().GetCurPBGold(FloatTools::ToInt32(seconds)).TokenCountText(); }

std::string CountText(const RewardItem& data) {
  switch (Tools().GetItemTypeByItemID(data.ItemID)) {
    case ItemType::Ratio: return std::to_string(data.ItemNumber) + "%";
    // A title's figure comes from its own table row and not from the item's number; a missing row
    // counts as 0.
    case ItemType::Title: {
      const auto* title = ConfigHelper::tableConfig->GetTitleConfigByid(Tools().GetItemMapIDByItemID(data.ItemID));
      return Localization::Get("TitleReward", FloatTools::PercentText(title ? title->additionalNum : 0));
    }
    default: return ConvertTokenTools::ConverToString(data.ItemNumber);
  }
}

// An income item shows what it pays out.
std::shared_ptr<const engine::Sprite> IconOf(int32_t itemID) {
  const bool isIncome = Tools().GetItemTypeByItemID(itemID) == ItemType::Income;
  return Tools().GetSpriteByItemID(isIncome ? Tools().GetItemMapIDByItemID(itemID) : itemID);
}

std::string NameOf(int32_t itemID) {
  const ItemDefine* row = Tools().GetItemDefineByItemID(itemID);
  return row ? row->Description : "";
}

}  // namespace

void UIItem::SetItemRewards(const RewardItem& data) {
  Data = data;
  SetNumberText(CountText(data));
  SetSprite(IconOf(data.ItemID));
  SetNameText(NameOf(data.ItemID));
}

void UIItem::ItemSetReward(const RewardItem& data) {
  SetItemRewards(data);
  if (Tools().GetItemTypeByItemID(data.ItemID) == ItemType::Income) SetNumberText(NameOf(data.ItemID));
}

void UIItem::ItemSetReward(const RewardItem& data, const std::string& numberText) {
  // This call is virtual, so a UIItem_Gift sets just its picture here and then still receives the
  // given text.
  ItemSetReward(data);
  SetNumberText(numberText);
}

void UIItem::ItemSetRewardNoIncome(const RewardItem& data) {
  SetItemRewards(data);
  if (IsMinutesOfGold(data.ItemID)) SetNumberText(GoldOf(data.ItemNumber * 60.0));
}

void UIItem::ItemSetRewardNoIncomeByMultie(const RewardItem& data, float multie) {
  Data = data;
  if (IsMinutesOfGold(data.ItemID)) {
    // Minutes become seconds before the factor applies: 5 minutes times 1.5 is 300 * 1.5 = 450
    // seconds. The 64-bit product keeps a large number from overflowing.
    SetNumberText(GoldOf(std::nearbyint(static_cast<float>(data.ItemNumber * int64_t{60}) * multie)));
  } else {
    SetNumberText(std::to_string(FloatTools::ToInt32(multie * static_cast<float>(data.ItemNumber))));
  }
  SetSprite(IconOf(data.ItemID));
  SetNameText(NameOf(data.ItemID));
  // Each call adds the reward again, so this method must not be used merely to redraw a cell.
  Ledger().AddItemMultiple(data, multie);
}

void UIItem::SetLuckDrawItemRewards(const RewardItem& data) {
  Data = data;
  const bool isIncome = Tools().GetItemTypeByItemID(data.ItemID) == ItemType::Income;
  SetNumberText(isIncome ? "" : ConvertTokenTools::ConverToString(data.ItemNumber));
  // Unlike IconOf, this shows an income item's own picture, and its count is left blank.
  SetSprite(Tools().GetSpriteByItemID(data.ItemID));
  SetNameText(NameOf(data.ItemID));
}

void UIItem_Gift::ItemSetReward(const RewardItem& data) {
  Data = data;
  SetSprite(Tools().GetSpriteByItemID(data.ItemID));
}
