#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/FrameWork/UIExtension/LoopListView3.h"
#include "client/FrameWork/UIExtension/MyButton.h"
#include "engine/draw/Label.h"
#include "tables/Values.h"

// The parts of the reward pop-up. Each reward switches on what it needs; all is hidden again when it closes.
namespace UIShowRewardsNode {

using engine::Image;
using engine::Label;
using engine::Node;
using engine::Ref;
using Sprite = std::shared_ptr<const engine::Sprite>;
using RewardItemList = std::vector<QuenmarkConfig::RewardItem>;

struct ShowRewardsTitles {
  Ref<Node> titleRoot;
  Ref<Label> titleText;
  Ref<Label> buildingTitleText;
  Ref<Label> roleNameText;
  Ref<Node> redTitleImageRoot;
  Ref<Node> roleUpgradeImage;
  Ref<Node> unlockRoleImage;
  Ref<Node> plotsTitleImageRoot;
  Ref<Node> plotsFailureTitle;
  Ref<Node> plotsSuccessTitle;
  Ref<Node> charmCityTitle;
  Ref<Node> charmCitySuccessTitle;
  Ref<Node> charmCityFailureTitle;
  Ref<Node> isLandGoldBarTitle;

  void SetTitleText(const std::string& text) const;
  void SetBuildingTitleText(const std::string& text) const;
  void SetRoleName(const std::string& text) const;
  void ShowRedTitleBG() const;
  // Each of these switches the root of its heading too, so the last call decides.
  void ShowRoleUpgradeImage(bool visible) const;
  void ShowUnlockImage(bool visible) const;
  void ShowPlotsFailureTitle(bool visible) const;
  void ShowPlotsSuccessTitle(bool visible) const;
  void ShowCharmCitySuccessTitle(bool visible) const;
  void ShowCharmCityFailureTitle(bool visible) const;
  void ShowIsLandGoldBarTitle(bool visible) const;
  void HideAll() const;
};

struct ShowRewardsScrollView {
  Ref<Node> scrollViewRoot;
  Ref<LoopListView3> middleOneRewardsView;
  Ref<LoopListView3> middleMoreRewardsView;
  Ref<LoopListView3> bottomRewardsView;
  Ref<Node> BottomRewardBG;

  void MiddleListViewInit(const RewardItemList& rewardItems) const;
  void MiddleListViewInit(const RewardItemList& rewardItems, const std::function<void(Node*, int)>& action) const;
  void MoreRewardsMiddleListViewInit(const RewardItemList& rewardItems) const;
  // Gives each reward times its factor while it fills the list.
  void MiddleListViewInitByMultiple(const RewardItemList& rewardItems, const std::vector<float>& multiple) const;
  void BottomListViewInit(const RewardItemList& rewardItems, bool isCharmCity) const;
  void HideAll() const;
};

struct ShowRewardsButtons {
  Ref<Node> buttonsRoot;
  Ref<MyButton> normalBtn_Green;
  Ref<Label> normalBtnText;  // lies over the green and the yellow button
  Ref<MyButton> normalBtn_Gray;
  Ref<Label> normalBtnText_Gray;
  Ref<MyButton> doubleBtn;
  Ref<Label> doubleBtnText;
  Ref<MyButton> sureBtn;

  void SetNormalButtonClick(const std::string& buttonName, std::function<void()> action) const;
  void SetYellowButtonClick(const std::string& buttonName, std::function<void()> action) const;
  void SetNormalButtonClick_Gray(const std::string& buttonName, std::function<void()> action) const;
  void SetDoubleButtonClick(const std::string& buttonName, std::function<void()> action) const;
  void ShowSureButton() const;
  void HideAll() const;
};

struct ShowRewardsEffects {
  Ref<Node> effectsRoot;
  Ref<Node> winEffect;
  Ref<Node> failureEffect;
  Ref<Node> committeeEffect;

  void ShowWinEffect() const;
  void ShowFailureEffect() const;
  void ShowCommitteeEffect() const;
  void HideAll() const;
};

struct ShowRewardsDoubleImage {
  Ref<Node> doubleRoot;

  void SetDoubleRootActive(bool isActive) const { doubleRoot->SetActive(isActive); }
  void HideAll() const { SetDoubleRootActive(false); }
};

struct ShowRewardsMiddleElement {
  Ref<Node> middleElementRoot;
  Ref<Node> roleSpineRoot;  // holds the figure that is shown
  Ref<Node> buildingSpineRoot;
  Ref<Node> propertyRoot;
  Ref<Label> levelText;
  Ref<Label> productionText;
  Ref<Label> lessRiskText;
  Ref<Node> buildingAddationRoot;
  Ref<Label> buildingCreateTxt;
  Ref<Image> unlockSpecImage;
  Ref<Image> buildingImage;
  Ref<Node> powerGo;
  Ref<Image> avater;
  Ref<Label> powerTxt;
  Ref<Node> plotsRoot;
  Ref<Node> plotsSuccessImage;
  Ref<Node> plotsFailureImage;
  Ref<Node> FaliureImage;
  Ref<Node> RewardRoot;
  Ref<Label> failureRewardText;  // of a success, too
  Ref<Node> failurePlotsBtnRoot;
  Ref<Label> failureBottomText;
  Ref<Node> luckDraw;
  Ref<Label> luckDrawGoldText;
  Ref<Node> charmCityRoot;
  Ref<Node> charmCityPKMsg;
  Ref<Node> charmCityRewards;
  Ref<Label> nameText;
  Ref<Label> IntegralText;
  Ref<Label> rankPKText;
  Ref<Node> imgAddIcon;
  Ref<Node> imgReduceIcon;
  Ref<Label> intergalChangeText;
  Ref<Label> CharmCityStageName;
  Ref<Node> CharmCityRewardsEffect;
  Ref<Node> talkRoot;
  Ref<Label> talkText;
  Ref<Node> hideTaskRoot;
  Ref<Node> isLandRoot;

  void ShowIslandRoot() const;
  // Take over a figure that was made for this pop-up.
  void ShowRoleSpineRoot(Node* role) const;
  void ShowCharmCityPKSpineRoot(bool isVictory, Node* role) const;
  void ShowBuildingSpineRoot(const Sprite& sprite) const;
  void ShowProductBuildingPower(int32_t buildID) const;
  void ShowProductBuildingAddation(const std::string& productionDes, const Sprite& specialty) const;
  void SetPropertyInfo(const std::string& level, const std::string& production, const std::string& lessRisk) const;
  void SetPlotsSuccess(const std::string& rewardText) const;
  void SetPlotFailure(const std::string& rewardText, const std::string& bottomText) const;
  void SetLuckDraw(const std::string& gold) const;
  void SetCharmCityPKMsg(const std::string& name, int32_t rank, int32_t integral, int32_t change) const;
  void SetCharmCityRank(int32_t integral) const;
  void SetTalk(const std::string& text) const;
  void SetHideTaskRootActive(bool isActive) const;
  void HideAll() const;
};

}  // namespace UIShowRewardsNode
