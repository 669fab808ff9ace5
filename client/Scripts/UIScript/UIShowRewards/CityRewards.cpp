/*
 * Fills the reward pop-ups for supervisors and the island. The constructors only store their data
 * and mark the form as normal; Show does the drawing later. Each Show runs its base first and then
 * adds its own titles, figure or effects to View.
 */
#include "client/Scripts/UIScript/UIShowRewards/CityRewards.h"

#include <utility>

#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsView.h"

UISpvsrUnlockRewards::UISpvsrUnlockRewards(engine::Node* role, std::string spvsrName, RewardItemList rewardItems,
                                           ShowRewardsItemType itemType, ClaimButtons claimButtons)
    : TwoButtonShowRewards(std::move(rewardItems), itemType, std::move(claimButtons)),
      role(role),
      spvsrName(std::move(spvsrName)) {
  isNormalRewards = true;
  // The figure exists before the pop-up is shown and would be visible too early. It may be null
  // here.
  if (role) role->SetActive(false);  // until its turn comes
}

void UISpvsrUnlockRewards::Show() {
  TwoButtonShowRewards::Show();
  View->middleElement.ShowRoleSpineRoot(role);
  View->titles.SetRoleName(spvsrName);
  // Both images are set, not just the visible one, so the result doesn't depend on what the view
  // showed before.
  View->titles.ShowRoleUpgradeImage(false);
  View->titles.ShowUnlockImage(true);
  View->effects.ShowWinEffect();
}

// The base constructor already hides the figure and marks the form as normal, so only the three
// texts are left to store.
UISpvsrUpgradeRewards::UISpvsrUpgradeRewards(engine::Node* role, std::string roleLevel, std::string addition,
                                             std::string risk, std::string spvsrName, RewardItemList rewardItems,
                                             ShowRewardsItemType itemType, ClaimButtons claimButtons)
    : UISpvsrUnlockRewards(role, std::move(spvsrName), std::move(rewardItems), itemType, std::move(claimButtons)),
      roleLevel(std::move(roleLevel)),
      addition(std::move(addition)),
      risk(std::move(risk)) {}

void UISpvsrUpgradeRewards::Show() {
  // The base shows the unlock image, so the swap to the upgrade image has to come after it. The
  // figure, the name and the win effect stay as the base set them.
  UISpvsrUnlockRewards::Show();
  View->titles.ShowUnlockImage(false);
  View->titles.ShowRoleUpgradeImage(true);
  View->middleElement.SetPropertyInfo(roleLevel, addition, risk);
}

IslandGoldBarShowReward::IslandGoldBarShowReward(RewardItemList rewardItems, ShowRewardsItemType itemType,
                                                 ClaimButtons claimButtons)
    : TwoButtonShowRewards(std::move(rewardItems), itemType, std::move(claimButtons)) {
  isNormalRewards = true;
}

void IslandGoldBarShowReward::Show() {
  PlayShortSound("tips");
  TwoButtonShowRewards::Show();
  // The island root takes the place of the win effect that the fragments' pop-up uses.
  View->middleElement.ShowIslandRoot();
}

IslandShowRewardProp::IslandShowRewardProp(RewardItemList rewardItems, ShowRewardsItemType itemType,
                                           ClaimButtons claimButtons)
    : TwoButtonShowRewards(std::move(rewardItems), itemType, std::move(claimButtons)) {
  isNormalRewards = true;
}

void IslandShowRewardProp::Show() {
  PlayShortSound("tips");
  TwoButtonShowRewards::Show();
  View->effects.ShowWinEffect();
}
