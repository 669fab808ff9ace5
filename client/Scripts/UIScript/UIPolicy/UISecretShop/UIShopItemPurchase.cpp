/*
 * Runs the purchase form for one offer. Refresh looks up the row, then resets the count, the cost
 * and the slider. Slider changes set PurchaseNum and redraw the cost, and the buy button turns
 * that count into a request.
 */
#include "client/Scripts/UIScript/UIPolicy/UISecretShop/UIShopItemPurchase.h"

#include <cmath>

#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/Network/Request/UIPolicy.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/UIPolicy/UISecretShop/SecretShopController.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "engine/scene/Type.h"
#include "tables/FloatTools.h"

COMPONENT(UIShopItemPurchase, UIPurchase, FIELD(itemName))

void UIShopItemPurchase::Refresh() {
  UIPurchase::Refresh();
  const auto* itemID = Data<int32_t>();
  const bool isChosen = itemID && *itemID != SecretShopController::noItem;
  itemCfg = isChosen ? SecretShopController::Instance().GetItemInfoByID(*itemID) : nullptr;
  // Missing data, noItem and a lookup that finds nothing all end here, because the steps below
  // read itemCfg without a check.
  if (!itemCfg) {
    MyLog::Log("没有购买的商品信息！");
    return Close();
  }
  InitInfo();
  CalculateCostView();
  InitSlider();
}

void UIShopItemPurchase::InitInfo() {
  PurchaseNum = 0;
  itemName->SetText(itemCfg->name);
  priceTxt->SetText(std::to_string(itemCfg->Cost));
  itemImage->SetSprite(ConfigTool::Instance().ItemTools.GetSpriteByItemID(itemCfg->RewardItem.ItemID));
}

void UIShopItemPurchase::InitSlider() {
  const int32_t affordable = Ledger().CalculateAvailableNum(QuenmarkConfig::PropertyDefine::Diamond, itemCfg->Cost);
  // The value goes to 0 before the maximum changes, so a count left from an earlier offer never
  // meets a smaller limit.
  purchaseSlider->SetValue(0);
  purchaseSlider->SetMax(static_cast<float>(affordable));
}

void UIShopItemPurchase::CalculateCostView() {
  // Multiplied as double, so a large count can't overflow 32 bits before the conversion. 3
  // purchases at a cost of 20 give 60.
  const int32_t total = FloatTools::ToInt32(static_cast<double>(PurchaseNum) * itemCfg->Cost);
  purchaseNumTxt->SetText(std::to_string(PurchaseNum));
  purchaseCostTxt->SetText(Localization::Get("ShopItemPurchaseCost", ConvertTokenTools::ConverToString(total)));
  purchaseBtn->AllowClickIf(PurchaseNum > 0);
}

void UIShopItemPurchase::OnSliderChanged(float value) {
  // Rounded up, so the smallest drag already counts as one purchase: 0.2 gives 1 and 2.1 gives 3.
  PurchaseNum = FloatTools::ToInt32(std::ceil(value));
  MyLog::LogColor(FormatText("商店Slider的数值{0} PurchaseNum {1}", value, PurchaseNum), DebugColorType::Yellow);
  CalculateCostView();
}

void UIShopItemPurchase::OnPurchaseBtnClicked() {
  const SupervisorController& roster = SupervisorController::Instance();
  const QuenmarkConfig::RewardItem& pieces = itemCfg->RewardItem;
  // Pieces of a supervisor at the top level bring a notice instead of a request, and the form
  // stays open.
  if (roster.IsSupervisorMaxLevel(roster.GetSupervisorIDByPieceID(pieces.ItemID))) return Message::PushKey("LevelMax");
  // The request counts pieces, not purchases: 3 purchases of an offer with 10 pieces send 30.
  NetWorkRequest::SecretShopBuy(itemCfg->ID, static_cast<uint32_t>(PurchaseNum) * pieces.ItemNumber);
}

void UIShopItemPurchase::Close() {
  UIPurchase::Close();
  CloseUIBase();
}
