/*
 * Declares pop-ups that keep their data from construction until Show draws it. Rewards and claim
 * buttons go to the two-button base, and the classes here add only what is special to them. An
 * upgrade builds on an unlock, so changes to the unlock's Show reach both.
 */
#pragma once

#include <string>

#include "client/Scripts/UIScript/UIShowRewards/OneCloseButtonShowRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/TwoButtonShowRewards.h"

namespace engine {
class Node;
}

// What supervisors and the island bring.

// The figure is made for the pop-up, which takes it over.
class UISpvsrUnlockRewards : public TwoButtonShowRewards {
 public:
  UISpvsrUnlockRewards(engine::Node* role, std::string spvsrName, RewardItemList rewardItems,
                       ShowRewardsItemType itemType, ClaimButtons claimButtons);
  void Show() override;

 private:
  // Hidden from construction until Show hands it to the view.
  engine::Ref<engine::Node> role;
  std::string spvsrName;
};

class UISpvsrUpgradeRewards : public UISpvsrUnlockRewards {
 public:
  // Four strings stand in a row, and the compiler won't notice if two are swapped: level,
  // addition, risk, then the name.
  UISpvsrUpgradeRewards(engine::Node* role, std::string roleLevel, std::string addition, std::string risk,
                        std::string spvsrName, RewardItemList rewardItems, ShowRewardsItemType itemType,
                        ClaimButtons claimButtons);
  void Show() override;

 private:
  // Finished texts, passed to the view unchanged.
  std::string roleLevel;
  std::string addition;
  std::string risk;
};

// Pieces that the roster has taken already.
using UIGetSpvsrRewards = OneCloseButtonShowRewards;

class IslandGoldBarShowReward : public TwoButtonShowRewards {
 public:
  IslandGoldBarShowReward(RewardItemList rewardItems, ShowRewardsItemType itemType, ClaimButtons claimButtons);
  void Show() override;
};

// The island's daily skin fragments.
class IslandShowRewardProp : public TwoButtonShowRewards {
 public:
  IslandShowRewardProp(RewardItemList rewardItems, ShowRewardsItemType itemType, ClaimButtons claimButtons);
  void Show() override;
};
