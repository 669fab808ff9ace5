#include "client/Scripts/UIScript/UIStore/StoreVIPView.h"

#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Scripts/UIScript/UIItem/UIItem.h"
#include "client/Scripts/UIScript/UIShowRewards/GiftRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UIStore/UIStoreController.h"
#include "client/Scripts/UIScript/UIStore/UIStoreView.h"
#include "engine/scene/Type.h"

COMPONENT(StoreVIPView, UIBase, FIELD(CloseBtn), FIELD(IsVIPPanel), FIELD(TimeRemaining), FIELD(RewardItem),
          FIELD(RewardParent), FIELD(GetRewardsBtn), FIELD(NOVIPPanel), FIELD(BuyVIPBtn), FIELD(VIPPrice),
          FIELD(NoVIPItem), FIELD(CurDayContent), FIELD(EveryDayContent), FIELD(SpvisorContent))

namespace {

const QuenmarkConfig::VIPRewardsDefine& VipDefine() { return ConfigHelper::tableConfig->VIPRewards.at(0); }
const VIPData& Vip() { return UIStoreController::Instance().model.vipData; }

const std::vector<QuenmarkConfig::RewardItem>& TodaysRewards() {
  const bool isFirstDay = int64_t{Vip().Remaining} == VipDefine().AllDay;
  return isFirstDay ? VipDefine().Day1RewardItem : VipDefine().Day2RewardItem;
}

void AddRewardCell(const engine::Node& cellTemplate, engine::Node* list, const QuenmarkConfig::RewardItem& reward) {
  engine::Node* cell = cellTemplate.Clone(list);
  cell->SetActive(true);
  cell->Get<UIItem>()->ItemSetRewardNoIncome(reward);
}

void GrantVipRewards(const std::vector<QuenmarkConfig::RewardItem>& rewards) {
  UIShowRewardsController::Instance().AddForm<StoreShowRewards>(rewards);
  UIManager::Instance().CloseUIForms("StoreVIPView");
  if (UIStoreView* store = UIStoreController::Instance().view) store->Refresh();
  UIShowRewardsController::Instance().ShowForm(false);
}

// At midnight the server would take a second tap for the next day's claim.
void GetRewardsBtnClick() {
  if (Vip().isGetRewards || NetWorkMgr::IsAwaiting(ProtoBufType::VipDailyReward)) return;
  UIStoreController::Instance().model.VipDailyReward([] { GrantVipRewards(TodaysRewards()); });
}

void OnBuyVIPBtnClick() {
  UIStoreController::Instance().model.VipBuy([] { GrantVipRewards(VipDefine().Day1RewardItem); });
}

}  // namespace

void StoreVIPView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(GetRewardsBtn, GetRewardsBtnClick);
  UIUtils::ButtonAddListener(CloseBtn, [this] { CloseUIBase(); });
  UIUtils::ButtonAddListener(BuyVIPBtn, OnBuyVIPBtnClick);
}

void StoreVIPView::SetViewToControl() { UIStoreController::Instance().vipView = this; }

void StoreVIPView::Refresh() {
  IsVIPPanel->SetActive(Vip().isVIP);
  NOVIPPanel->SetActive(!Vip().isVIP);
  Vip().isVIP ? ShowCard() : ShowOffer();
}

void StoreVIPView::ShowCard() {
  TimeRemaining->SetText(Localization::Get("VipDaysLeft", Vip().Remaining));
  RewardParent->ClearChildren();
  for (const auto& reward : TodaysRewards()) AddRewardCell(*RewardItem, RewardParent, reward);
  GetRewardsBtn->AllowClickIf(!Vip().isGetRewards);
}

void StoreVIPView::ShowOffer() {
  for (const auto& list : {CurDayContent, EveryDayContent, SpvisorContent}) list->ClearChildren();
  for (const auto& reward : VipDefine().Day1RewardItem) {
    const auto kind = ConfigTool::Instance().ItemTools.GetItemTypeByItemID(reward.ItemID);
    AddRewardCell(*NoVIPItem, kind == QuenmarkConfig::ItemType::Supervisor ? SpvisorContent : CurDayContent, reward);
  }
  for (const auto& reward : VipDefine().Day2RewardItem) AddRewardCell(*NoVIPItem, EveryDayContent, reward);
  VIPPrice->SetText(StorePriceText(*UIStoreController::Instance().model.VipItemDefine));
}
