/*
 * Shapes the one-button and two-button pop-ups for single occasions. The constructors set flags
 * that the base Show reads later, so the flags decide which list is filled, which button appears
 * and whether pressing it gives anything. Where a variant adds an effect, a title or a text, its
 * Show calls the base Show first, because that opens the view and fills the list the additions
 * work on.
 */
#include "client/Scripts/UIScript/UIShowRewards/GiftRewards.h"

#include <utility>

#include "client/Scripts/UIScript/UIItem/UIItem.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsView.h"

NormalOneCloseBtnShowRewards::NormalOneCloseBtnShowRewards(RewardItemList rewardItems)
    : OneCloseButtonShowRewards(std::move(rewardItems)) {
  // Binds the close button to ButtonClickAction instead of CloseButtonClick. ClaimUnanswered reads
  // the same flag, so the rewards are also given when the pop-up goes without a press.
  isAddItem = true;
}

HideTaskRewards::HideTaskRewards(RewardItemList rewardItems, std::string btnName)
    : OneCloseButtonShowRewards(std::move(rewardItems)) {
  // BindButtons then binds the green button and returns before it reaches the close button and the
  // win effect, so Show has to start that effect itself.
  isOnlyCloseBtn = false;
  this->btnName = std::move(btnName);
}

void HideTaskRewards::Show() {
  OneCloseButtonShowRewards::Show();
  View->effects.ShowWinEffect();
}

HideTaskFinishRewrds::HideTaskFinishRewrds(RewardItemList rewardItems)
    : OneCloseButtonShowRewards(std::move(rewardItems)) {}

void HideTaskFinishRewrds::Show() {
  OneCloseButtonShowRewards::Show();
  View->effects.ShowCommitteeEffect();
  View->middleElement.SetHideTaskRootActive(true);
}

GiftPacksRewards::GiftPacksRewards(RewardItemList rewardItems, std::function<void()> closed)
    : OneCloseButtonShowRewards(std::move(rewardItems)), closed(std::move(closed)) {
  isMoreRewards = true;
}

void GiftPacksRewards::CloseCallback() {
  // Reached from CloseButtonClick or, when no button was pressed, from ClaimUnanswered. The check
  // is needed because the default is an empty function, and calling one throws.
  if (closed) closed();
}

HelpFriendBuildTowerRewrds::HelpFriendBuildTowerRewrds(RewardItemList rewardItems, std::string goldStr)
    : OneCloseButtonShowRewards(std::move(rewardItems)), goldStr(std::move(goldStr)) {}

void HelpFriendBuildTowerRewrds::Show() {
  OneCloseButtonShowRewards::Show();
  // The item exists only after the base Show has filled the list. Without an item or its number
  // label the text is left out and the pop-up stands as it is.
  const UIItem* first = View->scrollView.middleOneRewardsView->node->GetInChildren<UIItem>();
  if (first && first->numberTxt) first->numberTxt->SetText(goldStr);
}

ExploreShowRewards::ExploreShowRewards(RewardItemList rewardItems, std::vector<float> multiples)
    : OneCloseButtonShowRewards(std::move(rewardItems), std::move(multiples)) {
  // isAddItem stays false, so the close button gives nothing on top of what filling the list has
  // given.
  isMultiple = true;
}

LuckDrawShowRewards::LuckDrawShowRewards(RewardItemList rewardItems, ShowRewardsItemType showRewardsItemType,
                                         ClaimButtons claimButtons)
    : TwoButtonShowRewards(std::move(rewardItems), showRewardsItemType, std::move(claimButtons)) {
  // Leaves one yellow button bound to NormalClickAction, so no button here leads to the ratio, the
  // double name or the advert.
  isNormalRewards = true;
}

void LuckDrawShowRewards::Show() {
  TwoButtonShowRewards::Show();
  View->effects.ShowWinEffect();
}

NormalTwoBtnShowRewards::NormalTwoBtnShowRewards(RewardItemList rewardItems, ClaimButtons claimButtons)
    : LuckDrawShowRewards(std::move(rewardItems), ShowRewardsItemType::MiddleReward, std::move(claimButtons)) {}

UITaskItemShowRewards::UITaskItemShowRewards(std::string titleStr, RewardItemList rewardItems,
                                             ShowRewardsItemType showRewardsItemType, ClaimButtons claimButtons)
    : LuckDrawShowRewards(std::move(rewardItems), showRewardsItemType, std::move(claimButtons)),
      titleStr(std::move(titleStr)) {}

void UITaskItemShowRewards::Show() {
  LuckDrawShowRewards::Show();
  View->titles.SetTitleText(titleStr);
  View->titles.ShowRedTitleBG();
}
