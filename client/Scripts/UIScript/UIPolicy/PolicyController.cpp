/*
 * Handles the buying of policies, from filling the cards to paying out the reward. BuyPolicy keeps
 * the view's callback and sends the request; OnRspPolicyBuySuccess then charges the diamonds,
 * records the policy and grants a ratio or an income by the reward's item type. The view may be
 * gone when the answer comes, so the steps that touch it check policyView first, while the ledger
 * is changed regardless.
 */
#include "client/Scripts/UIScript/UIPolicy/PolicyController.h"

#include <algorithm>

#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/FXManager/FXManager.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/Network/Request/UIPolicy.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIPolicy/UIConfirm.h"
#include "client/Scripts/UIScript/UIPolicy/UIPolicyItem.h"
#include "client/Scripts/UIScript/UIPolicy/UIPolicyView.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "tables/FloatTools.h"

void PolicyController::RefreshDisplay(int32_t id) {
  if (policyView) policyView->RefreshDisplay(id);
}

void PolicyController::ShowPolicies() {
  const auto& rows = policyModel->PolicyCfgList();
  const auto& cards = policyView->policyItems;
  // Rows beyond the cards aren't shown: with 6 rows and 4 cards, rows 0 to 3 are shown and card 3
  // is chosen.
  const size_t count = std::min(rows.size(), cards.size());
  for (size_t i = 0; i < count; ++i) cards[i]->ItemSetReward(rows[i]);
  if (count == 0) return;
  cards[count - 1]->selfToggle->SetOn(true);
  cards[count - 1]->OnPolicySelected(true);  // the card doesn't listen to its toggle yet
}

// Tells whether a policy is chosen and, if not, shows the message itself, so BuyPolicy can simply
// return.
bool PolicyController::OnBuyBtnClicked() const {
  if (policyID == noPolicy) Message::PushKey("NoPolicy");
  return policyID != noPolicy;
}

void PolicyController::BuyPolicy(BannerCallback callback) {
  if (!OnBuyBtnClicked()) return;
  _viewCallback = std::move(callback);
  NetWorkRequest::PolicyBuy(policyID);
}

void PolicyController::OnRspPolicyBuySuccess(int32_t boughtID) {
  const UIPolicyModel::Row* policy = GetPolicyByID(boughtID);
  if (!policy) return MyLog::LogError("no policy {0}", boughtID);
  // The purchase has already gone through by now, so a ledger that refuses the cost doesn't stop
  // it; the balance is asked of the server instead.
  if (const int32_t cost = policyModel->GetDiamondCostByID(boughtID); Ledger().ConsumeDiamond(cost, true)) {
    MyLog::Log("购买政策花费钻石{0}", cost);
  } else {
    NetWorkRequest::GetPlayerDiamond();
  }
  SetPoliocyPlayerPrefs(boughtID);
  // The first reward alone decides how the whole list is handled.
  switch (ConfigTool::Instance().ItemTools.GetItemTypeByItemID(policy->RewardList.at(0).ItemID)) {
    case QuenmarkConfig::ItemType::Ratio: DoRatio(policyModel->GetRadioByID(boughtID)); break;
    case QuenmarkConfig::ItemType::Income: DoIncome(policy->RewardList); break;
    default: MyLog::LogError("未知的道具类型 请检查Item表的");
  }
  if (policyView) policyView->CancelBtnClicked();
}

void PolicyController::SetPoliocyPlayerPrefs(int32_t boughtID) {
  policyModel->RecordPolicy(boughtID);
  if (policyView) policyView->RefreshPolicyIcon();
}

void PolicyController::DoRatio(int32_t ratio) {
  Ledger().AddBaseIncomeRatio(ratio);
  if (_viewCallback) _viewCallback(Localization::Get("PolicyRatioBought", ratio));
}

void PolicyController::DoIncome(const std::vector<QuenmarkConfig::RewardItem>& items) {
  Ledger().AddItem(items);
  if (!policyView) return;
  if (FXManager* effects = FXManager::Instance()) {
    effects->ShowRewardEffect(items, policyView->uiConfirm->node->WorldPosition());
  }
  // ItemNumber counts minutes here: 30 gives 1800 seconds of income.
  const int32_t seconds = FloatTools::ToInt32(items.front().ItemNumber * 60.0);
  policyView->FlyIncome("+" + Buildings().GetCurPBGold(seconds).TokenCountText());
}
