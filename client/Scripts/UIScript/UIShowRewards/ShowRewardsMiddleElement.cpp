/*
 * Switches the middle of the pop-up between its layouts, such as a figure, a building, a contest
 * result or a talk. A layout method turns on its nodes, mostly together with middleElementRoot,
 * and writes their texts and sprites. Apart from SetHideTaskRootActive none of them turns a node
 * off, so HideAll has to run between two pop-ups or their layouts would overlap.
 */
#include <initializer_list>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/UIScript/UIPVP/PVPController.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsNode.h"
#include "engine/motion/Figure.h"
#include "tables/BattleTables.h"
#include "tables/BuildingTables.h"

namespace UIShowRewardsNode {

void ShowRewardsMiddleElement::ShowIslandRoot() const { UIUtils::SetActive(true, {middleElementRoot, isLandRoot}); }

void ShowRewardsMiddleElement::ShowRoleSpineRoot(Node* role) const {
  // The root keeps the figure of an earlier pop-up, which would otherwise stand beside the new
  // one.
  UIUtils::ClearAllChildren(roleSpineRoot);
  UIUtils::SetActive(true, {middleElementRoot, roleSpineRoot});
  UIUtils::TransSetParent(role, roleSpineRoot, false);
  if (role) role->SetActive(true);
}

void ShowRewardsMiddleElement::ShowCharmCityPKSpineRoot(bool isVictory, Node* role) const {
  ShowRoleSpineRoot(role);
  // Without a role, or with one that has no Figure below it, no animation starts, and the rest of
  // the result can still be shown.
  engine::Figure* figure = role ? role->GetInChildren<engine::Figure>() : nullptr;
  if (figure) figure->SetAnimation(0, isVictory ? "win" : "lose", true);
}

void ShowRewardsMiddleElement::ShowBuildingSpineRoot(const Sprite& sprite) const {
  UIUtils::SetActive(true, {middleElementRoot, buildingSpineRoot});
  buildingImage->SetSprite(sprite);
  // The native size comes from the sprite, so the sprite must be set first; in the other order the
  // image would take the size of the one before.
  buildingImage->SetNativeSize();
}

void ShowRewardsMiddleElement::ShowProductBuildingPower(int32_t buildID) const {
  const auto* row = ConfigHelper::tableConfig->GetBuildingById(buildID);
  // An unknown building leaves powerGo off, as HideAll left it, so no portrait or number of an
  // earlier building comes up.
  if (!row) return;
  avater->SetSprite(AtlasMgr::Instance().LoadSpriteByAtlas(row->BookHeadAvater));
  powerTxt->SetText(std::to_string(row->Power));
  powerGo->SetActive(true);
}

// Like ShowProductBuildingPower, this turns on its own node but not middleElementRoot. It is meant
// to follow ShowBuildingSpineRoot, which does that.
void ShowRewardsMiddleElement::ShowProductBuildingAddation(const std::string& productionDes,
                                                           const Sprite& specialty) const {
  buildingAddationRoot->SetActive(true);
  buildingCreateTxt->SetText(productionDes);
  unlockSpecImage->SetSprite(specialty);
}

void ShowRewardsMiddleElement::SetPropertyInfo(const std::string& level, const std::string& production,
                                               const std::string& lessRisk) const {
  // The three labels are listed beside their root because HideAll turns each of them off by
  // itself; with the root alone the panel would come up without its texts.
  UIUtils::SetActive(true,
                     {middleElementRoot, propertyRoot, levelText->node, productionText->node, lessRiskText->node});
  levelText->SetText(level);
  productionText->SetText(production);
  lessRiskText->SetText(lessRisk);
}

void ShowRewardsMiddleElement::SetPlotsSuccess(const std::string& rewardText) const {
  UIUtils::SetActive(true, {middleElementRoot, plotsRoot, RewardRoot, plotsSuccessImage});
  // Whatever its name says, this label carries the reward text of a success as well as of a
  // failure. The two layouts differ in their images and in the text at the bottom.
  failureRewardText->SetText(rewardText);
}

void ShowRewardsMiddleElement::SetPlotFailure(const std::string& rewardText, const std::string& bottomText) const {
  UIUtils::SetActive(true,
                     {middleElementRoot, plotsRoot, RewardRoot, failurePlotsBtnRoot, plotsFailureImage, FaliureImage});
  failureRewardText->SetText(rewardText);
  failureBottomText->SetText(bottomText);
}

void ShowRewardsMiddleElement::SetLuckDraw(const std::string& gold) const {
  UIUtils::SetActive(true, {middleElementRoot, luckDraw, luckDrawGoldText->node});
  luckDrawGoldText->SetText(gold);
}

void ShowRewardsMiddleElement::SetCharmCityPKMsg(const std::string& name, int32_t rank, int32_t integral,
                                                 int32_t change) const {
  // A change of 12 shows the add icon and "12" in the gain colour; -8 shows the reduce icon and
  // "-8" in the loss colour. A change of 0 counts as a loss here. The minus comes from the number
  // itself, and no plus is written.
  UIUtils::SetActive(true, {middleElementRoot, charmCityRoot, charmCityPKMsg, change > 0 ? imgAddIcon : imgReduceIcon});
  nameText->SetText(name);
  intergalChangeText->SetColor(change > 0 ? UIUtils::gainColor : UIUtils::lossColor);
  intergalChangeText->SetText(std::to_string(change));
  IntegralText->SetText(std::to_string(integral));
  rankPKText->SetText(std::to_string(rank));
}

void ShowRewardsMiddleElement::SetCharmCityRank(int32_t integral) const {
  UIUtils::SetActive(true, {middleElementRoot, charmCityRoot, charmCityRewards, CharmCityRewardsEffect});
  // Goes from the integral to a stage ID and from there to the table row. If there is no row, the
  // name is emptied so that the one of an earlier pop-up doesn't stay.
  const auto* stage =
      ConfigHelper::tableConfig->GetCharmCityStageDataByStageID(PVPModel::GetStageIDByIntegral(integral));
  CharmCityStageName->SetText(stage ? Localization::Get("LadderStage", stage->stageTitleName, stage->StageID) : "");
}

void ShowRewardsMiddleElement::SetTalk(const std::string& text) const {
  UIUtils::SetActive(true, {middleElementRoot, talkRoot});
  talkText->SetText(text);
}

void ShowRewardsMiddleElement::SetHideTaskRootActive(bool isActive) const {
  // The shared root is turned on even when isActive is false; just the hidden task part follows
  // the argument.
  middleElementRoot->SetActive(true);
  hideTaskRoot->SetActive(isActive);
}

void ShowRewardsMiddleElement::HideAll() const {
  // Has to name each node that a method above turns on, those inside another listed root included.
  // One that is added to a layout but not here would show up again in a later pop-up. Texts,
  // sprites and the figure stay in place until the next layout writes over them.
  UIUtils::SetActive(false, {middleElementRoot,
                             roleSpineRoot,
                             buildingSpineRoot,
                             powerGo,
                             propertyRoot,
                             isLandRoot,
                             levelText->node,
                             productionText->node,
                             lessRiskText->node,
                             plotsRoot,
                             plotsSuccessImage,
                             plotsFailureImage,
                             RewardRoot,
                             failurePlotsBtnRoot,
                             buildingAddationRoot,
                             luckDraw,
                             luckDrawGoldText->node,
                             FaliureImage,
                             charmCityRoot,
                             charmCityPKMsg,
                             charmCityRewards,
                             talkRoot,
                             imgAddIcon,
                             imgReduceIcon,
                             hideTaskRoot,
                             CharmCityRewardsEffect});
}

}  // namespace UIShowRewardsNode
