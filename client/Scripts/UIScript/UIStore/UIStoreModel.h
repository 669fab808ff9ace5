#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"
#include "client/Scripts/Network/Balances.h"
#include "tables/StoreTables.h"

namespace protoDef {
class resGetVipInfo;
}

// The VIP card as the server last reported it.
struct VIPData {
  bool isVIP = false;
  uint32_t Remaining = 0;  // days, today included
  bool isFrist = false;
  bool isGetRewards = false;  // today's reward is claimed
};

// The store's rows by section, the VIP state, and the requests. Each kind of request keeps one callback, which runs
// once, with the answer.
class UIStoreModel : public BaseModel {
 public:
  using Rows = std::vector<const QuenmarkConfig::StoreDefine*>;
  using Callback = std::function<void()>;

  Rows DiamondList;
  Rows PorpList;
  Rows ImmediateList;
  const QuenmarkConfig::StoreDefine* VipItemDefine = nullptr;
  VIPData vipData;

  void Init();

  void StoreBuy(uint32_t itemID, uint32_t number, Callback callBack);
  bool IsBuying() const { return StoreBuyCallBack != nullptr; }
  void ResStoreBuy();
  void StoreBuyFailed();
  // A row that costs no diamonds is sold once a day. It counts as sold from its purchase or its refusal on.
  static bool IsSoldOut(const QuenmarkConfig::StoreDefine& row);
  void MarkSoldOut();  // the row of the last purchase

  void GetVIPInfo(Callback callBack = {});  // without a callback, one that is waiting stays
  void ResGetVipInfo(const protoDef::resGetVipInfo& answer);
  void FinishVIPInfo();  // also after a refusal: a bought card's reward must not wait for ever

  void VipBuy(Callback callBack);  // calls back when `vipData` shows the new card
  void ResVipBuy();
  void VipDailyReward(Callback callBack);
  void ResVipDailyReward();

 private:
  void GroupRows();
  void RefreshData();
  void RefreshButtons() const;

  int32_t lastBought = 0;
  Callback GetVIPInfoCallBack;
  Callback StoreBuyCallBack;
  Callback VipBuyCallBack;
  Callback VipDailyRewardCallBack;
  std::optional<PendingReward> firstDayReward;
};
