#pragma once

#include <cstdint>
#include <string>

#include "client/Scripts/UIScript/UIShowRewards/GiftRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/OneCloseButtonShowRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/TwoButtonShowRewards.h"

namespace engine {
class Node;
}

// How challenges and fights ended, and what they bring.

class UIPlotsSuccessShowRewards : public TwoButtonShowRewards {
 public:
  UIPlotsSuccessShowRewards(std::string linesStr, RewardItemList rewardItems, ShowRewardsItemType showRewardsItemType,
                            ClaimButtons claimButtons);
  void Show() override;

 private:
  std::string linesStr;
};

using UIPVEPlotsSuccessShowRewards = UIPlotsSuccessShowRewards;

// Of the arena, which gives its rewards elsewhere.
class UIPlotsSuccessShowRewardsOneBtn : public OneCloseButtonShowRewards {
 public:
  UIPlotsSuccessShowRewardsOneBtn(std::string linesStr, RewardItemList rewardItems = {});
  void Show() override;

 private:
  std::string linesStr;
};

class UIPlotsFailuerShowRewards : public OneCloseButtonShowRewards {
 public:
  UIPlotsFailuerShowRewards(RewardItemList rewardItems, std::string failureStr, std::string linesStr);
  void Show() override;

 private:
  std::string failureStr;  // stands below the other
  std::string linesStr;
};

// The player after a fight of the ladder, and how the fight has changed the integral.
struct CharmCityPKResult {
  bool isVictory = false;
  std::string name;
  int32_t rank = 0;
  int32_t integral = 0;
  int32_t change = 0;
};

class CharmCityPKShowRewards : public OneCloseButtonShowRewards {
 public:
  // The figure is made for the pop-up, which takes it over.
  CharmCityPKShowRewards(RewardItemList rewardItems, CharmCityPKResult result, engine::Node* role);
  void Show() override;

 private:
  CharmCityPKResult result;
  engine::Ref<engine::Node> role;
};

class CharmCityIntegralShowRewards : public TwoButtonShowRewards {
 public:
  CharmCityIntegralShowRewards(RewardItemList rewardItems, ShowRewardsItemType showRewardsItemType,
                               ClaimButtons claimButtons);
  void Show() override;
};

class PVPEndShowRewards : public TwoButtonShowRewards {
 public:
  // The integral that the season ended with.
  PVPEndShowRewards(int32_t integral, RewardItemList rewardItems, ShowRewardsItemType showRewardsItemType,
                    ClaimButtons claimButtons);
  void Show() override;

 private:
  int32_t integral;
};

// The prize is told as a text, as that of a long run is more than a count can hold.
using ArenaShowRewards = HelpFriendBuildTowerRewrds;
