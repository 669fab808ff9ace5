#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/Scripts/UIScript/UIShowRewards/OneCloseButtonShowRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/TwoButtonShowRewards.h"

// What tasks, purchases, luck and friends bring.

// These show what their feature has given already.
using UITaskBoxShowRewards = OneCloseButtonShowRewards;
using RaffleShowRewards = OneCloseButtonShowRewards;
using ChiPaoRewrds = OneCloseButtonShowRewards;

// Gives its rewards when it is closed.
class NormalOneCloseBtnShowRewards : public OneCloseButtonShowRewards {
 public:
  explicit NormalOneCloseBtnShowRewards(RewardItemList rewardItems);
};
using UISignInShowRewards = NormalOneCloseBtnShowRewards;
using StoreShowRewards = NormalOneCloseBtnShowRewards;
using ExploreFireShowRewards = NormalOneCloseBtnShowRewards;
using AdsShowRewards = NormalOneCloseBtnShowRewards;
using EggShowRewards = NormalOneCloseBtnShowRewards;

// Ends with a green button of this name.
class HideTaskRewards : public OneCloseButtonShowRewards {
 public:
  HideTaskRewards(RewardItemList rewardItems, std::string btnName);
  void Show() override;
};

// All hidden tasks are done.
class HideTaskFinishRewrds : public OneCloseButtonShowRewards {
 public:
  explicit HideTaskFinishRewrds(RewardItemList rewardItems = {});
  void Show() override;
};

class GiftPacksRewards : public OneCloseButtonShowRewards {
 public:
  // `closed` is called when the player closes it.
  explicit GiftPacksRewards(RewardItemList rewardItems, std::function<void()> closed = {});

 protected:
  void CloseCallback() override;

 private:
  std::function<void()> closed;
};

class HelpFriendBuildTowerRewrds : public OneCloseButtonShowRewards {
 public:
  // The first reward shows this text in place of its count.
  HelpFriendBuildTowerRewrds(RewardItemList rewardItems, std::string goldStr);
  void Show() override;

 private:
  std::string goldStr;
};

// Gives each reward times its factor as soon as it is shown.
class ExploreShowRewards : public OneCloseButtonShowRewards {
 public:
  ExploreShowRewards(RewardItemList rewardItems, std::vector<float> multiples);
};

class LuckDrawShowRewards : public TwoButtonShowRewards {
 public:
  LuckDrawShowRewards(RewardItemList rewardItems, ShowRewardsItemType showRewardsItemType, ClaimButtons claimButtons);
  void Show() override;
};

class NormalTwoBtnShowRewards : public LuckDrawShowRewards {
 public:
  NormalTwoBtnShowRewards(RewardItemList rewardItems, ClaimButtons claimButtons);
};

class UITaskItemShowRewards : public LuckDrawShowRewards {
 public:
  UITaskItemShowRewards(std::string titleStr, RewardItemList rewardItems, ShowRewardsItemType showRewardsItemType,
                        ClaimButtons claimButtons);
  void Show() override;

 private:
  std::string titleStr;
};
