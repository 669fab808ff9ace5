#pragma once

#include <functional>
#include <memory>
#include <string>

#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsDataBase.h"

class Timer;
namespace QuenmarkConfig {
struct AdvertiseDefine;
}

enum class ShowRewardsItemType : int32_t { MiddleReward, BottomReward };

// How a pop-up can be claimed: plainly, or times `ratio` after an advert. Any of the calls may be missing.
struct ClaimButtons {
  float ratio = 1;
  std::string normalName;
  std::function<void()> normalAction;
  std::string doubleName;
  std::function<void()> doubleAction;
  std::function<void()> adsBeginAction;

  // With the ratio and the names of an occasion for an advert, which may be null.
  static ClaimButtons Of(const QuenmarkConfig::AdvertiseDefine* advert);
};

// A pop-up that gives its rewards when they are claimed: by one of two buttons, or with `isNormalRewards` by a single
// yellow one.
class TwoButtonShowRewards : public UIShowRewardsDataBase, public ClaimButtons {
 public:
  TwoButtonShowRewards(RewardItemList rewardItems, ShowRewardsItemType showRewardsItemType, ClaimButtons claimButtons);

  ShowRewardsItemType showRewardsItemType;
  bool isCharmCity = false;  // the list at the bottom stands without its ground
  bool isNormalRewards = false;
  float NormalRatio = 1;  // of the counts, without its fraction

  void Show() override;

 protected:
  virtual void NormalClickAction();
  virtual void DoubleClickAction();
  void ClaimUnanswered() override;

 private:
  void GiveDoubled();
  void EndDoubled();
  RewardItemList tmpRewards;  // as shown and given; empty after the claim
  std::shared_ptr<Timer> doubleTimer;
};
