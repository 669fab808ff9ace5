#include "client/Scripts/UIScript/UIPolicy/UISecretShop/SecretShopController.h"

#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/UIPolicy/UISecretShop/UISecretShopView.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "tables/FloatTools.h"

static void ReportPiecePurchase(const QuenmarkConfig::RewardItem& pieces, int32_t price, int32_t total) {
  const std::string kind(QuenmarkConfig::NameOf(ConfigTool::Instance().ItemTools.GetItemTypeByItemID(pieces.ItemID)));
  SDKTool::OnCurrencyConsumeEvent(std::to_string(total), "隐藏商店购买", "", kind, pieces.ItemNumber,
                                  std::to_string(price), std::to_string(ConstDefine::Diamond));
}

void SecretShopController::RefreshDisplay(int32_t id) {
  if (secretView) secretView->RefreshDisplay(id);
}

bool SecretShopController::OnBuyBtnClicked() const {
  if (curSelectedItemID == noItem) Message::PushKey("NoSelectedItem");
  return curSelectedItemID != noItem;
}

void SecretShopController::OnRspShopItemBuySuccess(int32_t secretItemID, int32_t purchases) {
  const auto* row = GetItemInfoByID(secretItemID);
  if (!row) return MyLog::LogError("no goods {0} in the secret shop", secretItemID);
  const auto timesPurchases = [=](double each) { return FloatTools::ToInt32(each * purchases); };
  const QuenmarkConfig::RewardItem pieces{row->RewardItem.ItemID, timesPurchases(row->RewardItem.ItemNumber)};
  const int32_t total = timesPurchases(row->Cost);

  if (Ledger().ConsumeDiamond(total, true)) {
    MyLog::Log("购买皮肤碎片成功");
  } else {
    MyLog::LogError("确认购买时,前端显示钻石不足，重新获取钻石");
    NetWorkRequest::GetPlayerDiamond();
  }
  Ledger().AddItem(pieces);  // redraws the roster too
  MyLog::Log("商品" + row->name + "已购买！");
  RefreshDisplay(secretItemID);
  ReportPiecePurchase(pieces, row->Cost, total);
  UIManager::Instance().CloseUIForms("UIShopItemPurchase");
}
