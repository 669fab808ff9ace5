/*
 * Fills the result pop-ups of plots, Charm City and PVP. The constructors store the texts and set
 * the flags of the form. Each Show runs its base first and then puts titles, effects and texts on
 * View. The one-button classes that set isSureBtn also show the sure button at the end of their
 * Show.
 */
#include "client/Scripts/UIScript/UIShowRewards/ContestRewards.h"

#include <utility>

#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsView.h"

UIPlotsSuccessShowRewards::UIPlotsSuccessShowRewards(std::string linesStr, RewardItemList rewardItems,
                                                     ShowRewardsItemType showRewardsItemType, ClaimButtons claimButtons)
    : TwoButtonShowRewards(std::move(rewardItems), showRewardsItemType, std::move(claimButtons)),
      linesStr(std::move(linesStr)) {
  IsChallenge = true;
  isNormalRewards = true;
}

// A free function, because the two success pop-ups have different bases: one offers two claim
// buttons, the other a single close button.
static void ShowSuccess(const UIShowRewardsView& view, const std::string& lines) {
  view.titles.ShowPlotsSuccessTitle(true);
  view.effects.ShowWinEffect();
  view.middleElement.SetPlotsSuccess(lines);
}

void UIPlotsSuccessShowRewards::Show() {
  TwoButtonShowRewards::Show();
  ShowSuccess(*View, linesStr);
}

UIPlotsSuccessShowRewardsOneBtn::UIPlotsSuccessShowRewardsOneBtn(std::string linesStr, RewardItemList rewardItems)
    : OneCloseButtonShowRewards(std::move(rewardItems)), linesStr(std::move(linesStr)) {
  // Unlike the two-button version, this one leaves isNormalRewards alone, since it has no pair of
  // claims to choose from.
  IsChallenge = true;
}

void UIPlotsSuccessShowRewardsOneBtn::Show() {
  OneCloseButtonShowRewards::Show();
  ShowSuccess(*View, linesStr);
  // There are no items, so the cross goes to the corner of the text.
  View->closeButton->node->SetWorldPosition(View->middleElement.RewardRoot->WorldRect().Max());
}

// The failure text comes before the lines here, but SetPlotFailure takes them the other way round.
// Both are strings, so a mix-up would still compile.
UIPlotsFailuerShowRewards::UIPlotsFailuerShowRewards(RewardItemList rewardItems, std::string failureStr,
                                                     std::string linesStr)
    : OneCloseButtonShowRewards(std::move(rewardItems)),
      failureStr(std::move(failureStr)),
      linesStr(std::move(linesStr)) {
  IsChallenge = true;
  isSureBtn = true;
}

void UIPlotsFailuerShowRewards::Show() {
  OneCloseButtonShowRewards::Show();
  View->effects.ShowFailureEffect();
  View->middleElement.SetPlotFailure(linesStr, failureStr);
  View->buttons.ShowSureButton();
}

// The parameter result is moved into the member of the same name and is spent afterwards, so the
// body must not read it. The pointer role is only copied and stays usable.
CharmCityPKShowRewards::CharmCityPKShowRewards(RewardItemList rewardItems, CharmCityPKResult result, engine::Node* role)
    : OneCloseButtonShowRewards(std::move(rewardItems)), result(std::move(result)), role(role) {
  isSureBtn = true;
  if (role) role->SetActive(false);  // until its turn comes
}

void CharmCityPKShowRewards::Show() {
  OneCloseButtonShowRewards::Show();
  // Only the effect and the title depend on the outcome. The message, the figure and the sure
  // button follow for a win and a defeat alike, and the figure's root is told which it was.
  if (result.isVictory) {
    View->effects.ShowWinEffect();
    View->titles.ShowCharmCitySuccessTitle(true);
  } else {
    View->effects.ShowFailureEffect();
    View->titles.ShowCharmCityFailureTitle(true);
  }
  View->middleElement.SetCharmCityPKMsg(result.name, result.rank, result.integral, result.change);
  View->middleElement.ShowCharmCityPKSpineRoot(result.isVictory, role);
  View->buttons.ShowSureButton();
}

CharmCityIntegralShowRewards::CharmCityIntegralShowRewards(RewardItemList rewardItems,
                                                           ShowRewardsItemType showRewardsItemType,
                                                           ClaimButtons claimButtons)
    : TwoButtonShowRewards(std::move(rewardItems), showRewardsItemType, std::move(claimButtons)) {
  isNormalRewards = true;
}

void CharmCityIntegralShowRewards::Show() {
  TwoButtonShowRewards::Show();
  // Two effects are shown together here, and no text is added to the rewards.
  View->effects.ShowWinEffect();
  View->effects.ShowCommitteeEffect();
}

PVPEndShowRewards::PVPEndShowRewards(int32_t integral, RewardItemList rewardItems,
                                     ShowRewardsItemType showRewardsItemType, ClaimButtons claimButtons)
    : TwoButtonShowRewards(std::move(rewardItems), showRewardsItemType, std::move(claimButtons)), integral(integral) {
  isNormalRewards = true;
  // Set by this class alone among the contest pop-ups, the Charm City ones included.
  isCharmCity = true;
}

void PVPEndShowRewards::Show() {
  TwoButtonShowRewards::Show();
  View->effects.ShowWinEffect();
  // The integral is the only value this pop-up adds to the rewards, so it is kept from
  // construction until now.
  View->middleElement.SetCharmCityRank(integral);
}
