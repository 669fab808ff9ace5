#pragma once

#include <cstdint>
#include <memory>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "engine/base/Object.h"

class Timer;
class UIDragonView;

// The dragon's round: he rests, flies over the city with a reward for an advert, waits in the top bar if he is ignored,
// and rests again.
class UIDragonController : public BaseController<UIDragonController> {
 public:
  engine::Ref<UIDragonView> DragonView;

  void Init();
  void RefreshTimer();  // he leaves, wherever he is, and his rest begins
  void RequestRewardAd(AdsType adsType);

  void SetRequestIndex(uint32_t index) { RequestIndex = index; }
  void OnRewardsConfirmed(uint32_t index);
  void OnClaimFailed();

 private:
  void Schedule(int32_t seconds, void (UIDragonController::*next)());
  void OnIntervalEnded();
  void SetDragonIconStarted();
  void OnDragonIconClicked() { RequestRewardAd(AdsType::DragonIconAds); }
  void OnAdsPlayFailed(AdsType adsType);

  std::shared_ptr<Timer> timer;  // ends the present phase; there is only one, so rounds can't overlap
  bool isInTopBar = false;
  uint32_t RequestIndex = 0;                 // the reward on offer
  AdsType claimedBy = AdsType::FlashingAds;  // the advert of the last claim
};
