#include "client/Scripts/UIScript/UIStore/UIStoreModel.h"

#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/RunOnce.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Request/UIStore.h"
#include "client/Scripts/System/TimeSystem/DateTime.h"
#include "client/Scripts/UIScript/UIStore/StoreBuyView.h"
#include "client/Scripts/UIScript/UIStore/StoreScrollView.h"
#include "client/Scripts/UIScript/UIStore/StoreVIPView.h"
#include "client/Scripts/UIScript/UIStore/UIStoreController.h"
#include "client/Scripts/UIScript/UIStore/UIStoreView.h"
#include "engine/app/Settings.h"
#include "protocol/store.pb.h"
#include "tables/StoreSection.h"

// The device keeps the date on which a row was sold, as the server doesn't tell.
static std::string SoldSetting(const QuenmarkConfig::StoreDefine& row) { return "StoreSold" + std::to_string(row.ID); }
static std::string DateOfToday() { return DateTime::Now().ToString().substr(0, 10); }

void UIStoreModel::Init() {
  EventCenter::AddListener<EventMsgType::NextDayNotify, &UIStoreModel::RefreshData>(this);
  EventCenter::AddListener<EventMsgType::ServerDataStale, NetWorkRequest::GetVIPInfo>();
  GetVIPInfo();
  GroupRows();
}

void UIStoreModel::GroupRows() {
  using enum QuenmarkConfig::StoreSection;
  for (const QuenmarkConfig::StoreDefine& row : ConfigHelper::tableConfig->Store) {
    switch (SectionOf(row)) {
      case Vip: VipItemDefine = &row; break;
      case Diamonds: DiamondList.push_back(&row); break;
      case Immediate: ImmediateList.push_back(&row); break;
      case Props: PorpList.push_back(&row); break;
    }
  }
}

void UIStoreModel::RefreshData() {
  vipData.isGetRewards = false;
  // The server's day may begin at another hour than the device's.
  for (const auto& row : ConfigHelper::tableConfig->Store) engine::Settings::Delete(SoldSetting(row));
  RefreshButtons();
}

void UIStoreModel::StoreBuy(uint32_t itemID, uint32_t number, Callback callBack) {
  StoreBuyCallBack = std::move(callBack);
  lastBought = static_cast<int32_t>(itemID);
  NetWorkRequest::StoreBuy(itemID, number);
}

void UIStoreModel::ResStoreBuy() {
  MarkSoldOut();
  RunOnce(StoreBuyCallBack);
}

bool UIStoreModel::IsSoldOut(const QuenmarkConfig::StoreDefine& row) {
  return engine::Settings::GetString(SoldSetting(row)) == DateOfToday();
}

void UIStoreModel::MarkSoldOut() {
  const auto* row = ConfigHelper::tableConfig->GetStoreByID(lastBought);
  if (!row || row->CostType == QuenmarkConfig::CostType::Diamond) return;
  engine::Settings::SetString(SoldSetting(*row), DateOfToday());
  RefreshButtons();
}

void UIStoreModel::RefreshButtons() const {
  const UIStoreController& store = UIStoreController::Instance();
  if (store.view) store.view->storeScrollView->RefreshButtons();
  if (store.buyView) store.buyView->RefreshSureBtn();
}

void UIStoreModel::StoreBuyFailed() {
  StoreBuyCallBack = nullptr;
  if (StoreBuyView* dialog = UIStoreController::Instance().buyView) dialog->RefreshSureBtn();
}

void UIStoreModel::GetVIPInfo(Callback callBack) {
  if (callBack) GetVIPInfoCallBack = std::move(callBack);
  NetWorkRequest::GetVIPInfo();
}

void UIStoreModel::ResGetVipInfo(const protoDef::resGetVipInfo& answer) {
  vipData = {.isVIP = answer.isvip(),
             .Remaining = answer.remaining(),
             .isFrist = answer.first(),
             .isGetRewards = answer.today()};
  const UIStoreController& store = UIStoreController::Instance();
  if (store.view) store.view->RefreshVIPButtons();
  if (store.vipView && store.vipView->ActiveAndEnabled()) store.vipView->Refresh();
  FinishVIPInfo();
}

void UIStoreModel::FinishVIPInfo() {
  firstDayReward.reset();
  RunOnce(GetVIPInfoCallBack);
}

void UIStoreModel::VipBuy(Callback callBack) {
  VipBuyCallBack = std::move(callBack);
  NetWorkRequest::VipBuy();
}

void UIStoreModel::ResVipBuy() {
  firstDayReward.emplace();
  GetVIPInfo(std::exchange(VipBuyCallBack, nullptr));
}

void UIStoreModel::VipDailyReward(Callback callBack) {
  VipDailyRewardCallBack = std::move(callBack);
  NetWorkRequest::VipDailyReward();
}

void UIStoreModel::ResVipDailyReward() {
  vipData.isGetRewards = true;
  RunOnce(VipDailyRewardCallBack);
}
