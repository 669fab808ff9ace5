#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsNode.h"

#include <initializer_list>
#include <utility>

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/UIScript/UIItem/UIItem.h"

namespace UIShowRewardsNode {

static void ShowText(Label* label, const std::string& text) {
  label->SetText(text);
  label->node->SetActive(true);
}

void ShowRewardsTitles::SetTitleText(const std::string& text) const { ShowText(titleText, text); }
void ShowRewardsTitles::SetBuildingTitleText(const std::string& text) const { ShowText(buildingTitleText, text); }
void ShowRewardsTitles::SetRoleName(const std::string& text) const { ShowText(roleNameText, text); }

void ShowRewardsTitles::ShowRedTitleBG() const {
  redTitleImageRoot->SetActive(true);
  UIUtils::SetActive(false, {roleUpgradeImage, unlockRoleImage});
}

void ShowRewardsTitles::ShowRoleUpgradeImage(bool visible) const {
  UIUtils::SetActive(visible, {redTitleImageRoot, roleUpgradeImage});
}
void ShowRewardsTitles::ShowUnlockImage(bool visible) const {
  UIUtils::SetActive(visible, {redTitleImageRoot, unlockRoleImage});
}
void ShowRewardsTitles::ShowPlotsFailureTitle(bool visible) const {
  UIUtils::SetActive(visible, {plotsTitleImageRoot, plotsFailureTitle});
}
void ShowRewardsTitles::ShowPlotsSuccessTitle(bool visible) const {
  UIUtils::SetActive(visible, {plotsTitleImageRoot, plotsSuccessTitle});
}
void ShowRewardsTitles::ShowCharmCitySuccessTitle(bool visible) const {
  UIUtils::SetActive(visible, {charmCityTitle, charmCitySuccessTitle});
}
void ShowRewardsTitles::ShowCharmCityFailureTitle(bool visible) const {
  UIUtils::SetActive(visible, {charmCityTitle, charmCityFailureTitle});
}
void ShowRewardsTitles::ShowIsLandGoldBarTitle(bool visible) const { isLandGoldBarTitle->SetActive(visible); }

void ShowRewardsTitles::HideAll() const {
  UIUtils::SetActive(false,
                     {titleText->node, buildingTitleText->node, roleNameText->node, redTitleImageRoot, roleUpgradeImage,
                      unlockRoleImage, plotsTitleImageRoot, plotsFailureTitle, plotsSuccessTitle, charmCityTitle,
                      charmCityFailureTitle, charmCitySuccessTitle, isLandGoldBarTitle});
}

static void FillList(LoopListView3* list, const RewardItemList& rewardItems) {
  list->InitListView(static_cast<int>(rewardItems.size()),
                     [&](Node* cell, int index) { cell->Get<UIItem>()->ItemSetRewardNoIncome(rewardItems[index]); });
}

void ShowRewardsScrollView::MiddleListViewInit(const RewardItemList& rewardItems) const {
  if (rewardItems.empty()) return;
  UIUtils::SetActive(true, {scrollViewRoot, middleOneRewardsView->node});
  FillList(middleOneRewardsView, rewardItems);
}

void ShowRewardsScrollView::MiddleListViewInit(const RewardItemList& rewardItems,
                                               const std::function<void(Node*, int)>& action) const {
  if (rewardItems.empty()) return;
  UIUtils::SetActive(true, {scrollViewRoot, middleOneRewardsView->node});
  middleOneRewardsView->InitListView(static_cast<int>(rewardItems.size()), action);
}

void ShowRewardsScrollView::MoreRewardsMiddleListViewInit(const RewardItemList& rewardItems) const {
  if (rewardItems.empty()) return;
  UIUtils::SetActive(true, {scrollViewRoot, middleMoreRewardsView->node});
  FillList(middleMoreRewardsView, rewardItems);
}

void ShowRewardsScrollView::MiddleListViewInitByMultiple(const RewardItemList& rewardItems,
                                                         const std::vector<float>& multiple) const {
  if (rewardItems.empty()) return;
  UIUtils::SetActive(true, {scrollViewRoot, middleMoreRewardsView->node});
  middleMoreRewardsView->InitListView(static_cast<int>(rewardItems.size()), [&](Node* cell, int index) {
    cell->Get<UIItem>()->ItemSetRewardNoIncomeByMultie(rewardItems[index], multiple.at(index));
  });
}

void ShowRewardsScrollView::BottomListViewInit(const RewardItemList& rewardItems, bool isCharmCity) const {
  BottomRewardBG->SetActive(!isCharmCity);
  UIUtils::SetActive(true, {scrollViewRoot, bottomRewardsView->node});
  FillList(bottomRewardsView, rewardItems);
}

void ShowRewardsScrollView::HideAll() const {
  UIUtils::SetActive(
      false, {scrollViewRoot, middleOneRewardsView->node, middleMoreRewardsView->node, bottomRewardsView->node});
}

void ShowRewardsButtons::SetNormalButtonClick(const std::string& buttonName, std::function<void()> action) const {
  UIUtils::SetActive(true, {buttonsRoot, normalBtn_Green->node});
  ShowText(normalBtnText, buttonName);
  UIUtils::ButtonAddListener(normalBtn_Green, std::move(action));
}

void ShowRewardsButtons::SetYellowButtonClick(const std::string& buttonName, std::function<void()> action) const {
  ShowSureButton();
  ShowText(normalBtnText, buttonName);
  UIUtils::ButtonAddListener(sureBtn, std::move(action));
}

void ShowRewardsButtons::SetNormalButtonClick_Gray(const std::string& buttonName, std::function<void()> action) const {
  UIUtils::SetActive(true, {buttonsRoot, normalBtn_Gray->node});
  ShowText(normalBtnText_Gray, buttonName);
  UIUtils::ButtonAddListener(normalBtn_Gray, std::move(action));
}

void ShowRewardsButtons::SetDoubleButtonClick(const std::string& buttonName, std::function<void()> action) const {
  UIUtils::SetActive(true, {buttonsRoot, doubleBtn->node});
  ShowText(doubleBtnText, buttonName);
  UIUtils::ButtonAddListener(doubleBtn, std::move(action));
}

void ShowRewardsButtons::ShowSureButton() const { UIUtils::SetActive(true, {buttonsRoot, sureBtn->node}); }

void ShowRewardsButtons::HideAll() const {
  UIUtils::SetActive(false, {buttonsRoot, doubleBtnText->node, doubleBtn->node, normalBtnText->node,
                             normalBtn_Green->node, normalBtn_Gray->node, sureBtn->node});
}

void ShowRewardsEffects::ShowWinEffect() const { UIUtils::SetActive(true, {effectsRoot, winEffect}); }
void ShowRewardsEffects::ShowFailureEffect() const { UIUtils::SetActive(true, {effectsRoot, failureEffect}); }
void ShowRewardsEffects::ShowCommitteeEffect() const { committeeEffect->SetActive(true); }
void ShowRewardsEffects::HideAll() const {
  UIUtils::SetActive(false, {effectsRoot, winEffect, failureEffect, committeeEffect});
}

}  // namespace UIShowRewardsNode
