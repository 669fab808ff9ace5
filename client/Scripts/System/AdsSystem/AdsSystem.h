#pragma once

#include <cstdint>
#include <functional>

#include "tables/Record.h"

namespace QuenmarkConfig {
enum class AdsInfoType : int32_t;
struct AdvertiseDefine;
}  // namespace QuenmarkConfig

// What a rewarded advert is asked for.
RECORD_ENUM(AdsType, ShowRewardsButtonReset, BeautyContest, MerchantsRefreshEnterpriseData, MerchantsEnterpriseSpeedUp,
            MerchantsRecoverDamage, BeautyAddCount, BeautyContestResult, GiftPacks, CharmCityAddCount, LiveCommerce,
            EcomRecoverDamage, EcomAddCount, EcomIncreaseWarehouseCapacity, EcomRefreshSpecialty, LuckDrawGetRaffle,
            OfflineRevenue, FlashingAds, DragonIconAds, SuperAds, Exploration, EmployeeUpgrade, StoreAD);

// Rewarded adverts. No advertising service is attached: the reward comes at once.
class AdsSystem {
 public:
  static void InitSDK();

  // Calls back before it returns.
  void ShowAds(AdsType callBackAdsType, const std::function<void()>& callback);
  void ShowRewardAd() {}
  void DoCallBack();  // the last request's once more, and then forgets it

  // The settings of an occasion for an advert; null when it has none.
  const QuenmarkConfig::AdvertiseDefine* GetAdsConfigByAdsInfoType(QuenmarkConfig::AdsInfoType infoType) const;

  void SwitchToggle();  // whether requests are logged

 private:
  bool toggle = false;
  AdsType adsType{};
  std::function<void()> rewardCallBack;
};

// The diamonds that a paid action costs; 0 without a row.
int32_t DiamondPrice(QuenmarkConfig::AdsInfoType action);
