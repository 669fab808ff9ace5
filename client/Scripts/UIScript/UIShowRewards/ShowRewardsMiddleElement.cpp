#include <initializer_list>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsNode.h"
#include "engine/Figure.h"
#include "tables/BattleTables.h"
#include "tables/BuildingTables.h"

namespace UIShowRewardsNode {

static void Show(std::initializer_list<Node*> nodes) {
  for (Node* node : nodes) node->SetActive(true);
}

static void ShowText(Label* label, const std::string& text) {
  label->SetText(text);
  label->node->SetActive(true);
}

void ShowRewardsMiddleElement::ShowIslandRoot() const { Show({middleElementRoot, isLandRoot}); }

void ShowRewardsMiddleElement::ShowRoleSpineRoot(Node* role) const {
  UIUtils::ClearAllChildren(roleSpineRoot);
  Show({middleElementRoot, roleSpineRoot});
  UIUtils::TransSetParent(role, roleSpineRoot, false);
}

void ShowRewardsMiddleElement::ShowCharmCityPKSpineRoot(bool isVictory, Node* role) const {
  ShowRoleSpineRoot(role);
  engine::Figure* const figure = role ? role->GetInChildren<engine::Figure>() : nullptr;
  if (figure) figure->SetAnimation(0, isVictory ? "win" : "lose", true);
}

void ShowRewardsMiddleElement::ShowBuildingSpineRoot(const Sprite& sprite) const {
  Show({middleElementRoot, buildingSpineRoot});
  buildingImage->SetSprite(sprite);
  buildingImage->SetNativeSize();
}

void ShowRewardsMiddleElement::ShowProductBuildingPower(int32_t buildID) const {
  const auto* const row = ConfigHelper::tableConfig->GetBuildingById(buildID);
  if (!row) return;
  avater->SetSprite(AtlasMgr::Instance().LoadSpriteByAtlas(row->BookHeadAvater));
  powerTxt->SetText(std::to_string(row->Power));
  powerGo->SetActive(true);
}

void ShowRewardsMiddleElement::ShowProductBuildingAddation(const std::string& productionDes,
                                                           const Sprite& specialty) const {
  buildingAddationRoot->SetActive(true);
  buildingCreateTxt->SetText(productionDes);
  unlockSpecImage->SetSprite(specialty);
}

void ShowRewardsMiddleElement::SetPropertyInfo(const std::string& level, const std::string& production,
                                               const std::string& lessRisk) const {
  Show({middleElementRoot, propertyRoot});
  ShowText(levelText, level);
  ShowText(productionText, production);
  ShowText(lessRiskText, lessRisk);
}

void ShowRewardsMiddleElement::SetPlotsSuccess(const std::string& rewardText) const {
  Show({middleElementRoot, plotsRoot, RewardRoot, plotsSuccessImage});
  failureRewardText->SetText(rewardText);
}

void ShowRewardsMiddleElement::SetPlotFailure(const std::string& rewardText, const std::string& bottomText) const {
  Show({middleElementRoot, plotsRoot, RewardRoot, failurePlotsBtnRoot, plotsFailureImage, FaliureImage});
  failureRewardText->SetText(rewardText);
  failureBottomText->SetText(bottomText);
}

void ShowRewardsMiddleElement::SetLuckDraw(const std::string& gold) const {
  Show({middleElementRoot, luckDraw});
  ShowText(luckDrawGoldText, gold);
}

void ShowRewardsMiddleElement::SetCharmCityPKMsg(const std::string& name, int32_t rank, int32_t integral,
                                                 int32_t change) const {
  Show({middleElementRoot, charmCityRoot, charmCityPKMsg, change > 0 ? imgAddIcon : imgReduceIcon});
  nameText->SetText(name);
  intergalChangeText->SetColor(change > 0 ? engine::Color{0, 1, 0, 1} : engine::Color{1, 0, 0, 1});
  intergalChangeText->SetText(std::to_string(change));
  IntegralText->SetText(std::to_string(integral));
  rankPKText->SetText(std::to_string(rank));
}

// The first stage whose highest milestone is not below the integral, or else the last one.
static const QuenmarkConfig::CharmCityStageDataDefine* StageOf(int32_t integral) {
  const QuenmarkConfig::CharmCityStageDataDefine* stage = nullptr;
  for (const auto& row : ConfigHelper::tableConfig->CharmCityStageData) {
    stage = &row;
    if (!row.Integral.empty() && integral <= row.Integral.back()) break;
  }
  return stage;
}

void ShowRewardsMiddleElement::SetCharmCityRank(int32_t integral) const {
  Show({middleElementRoot, charmCityRoot, charmCityRewards, CharmCityRewardsEffect});
  const auto* const stage = StageOf(integral);
  CharmCityStageName->SetText(stage ? stage->stageTitleName + "，" + std::to_string(stage->StageID) + "阶" : "");
}

void ShowRewardsMiddleElement::SetTalk(const std::string& text) const {
  Show({middleElementRoot, talkRoot});
  talkText->SetText(text);
}

void ShowRewardsMiddleElement::SetHideTaskRootActive(bool isActive) const {
  middleElementRoot->SetActive(true);
  hideTaskRoot->SetActive(isActive);
}

void ShowRewardsMiddleElement::HideAll() const {
  for (Node* node : {middleElementRoot.get(),
                     roleSpineRoot.get(),
                     buildingSpineRoot.get(),
                     powerGo.get(),
                     propertyRoot.get(),
                     isLandRoot.get(),
                     levelText->node,
                     productionText->node,
                     lessRiskText->node,
                     plotsRoot.get(),
                     plotsSuccessImage.get(),
                     plotsFailureImage.get(),
                     RewardRoot.get(),
                     failurePlotsBtnRoot.get(),
                     buildingAddationRoot.get(),
                     luckDraw.get(),
                     luckDrawGoldText->node,
                     FaliureImage.get(),
                     charmCityRoot.get(),
                     charmCityPKMsg.get(),
                     charmCityRewards.get(),
                     talkRoot.get(),
                     imgAddIcon.get(),
                     imgReduceIcon.get(),
                     hideTaskRoot.get(),
                     CharmCityRewardsEffect.get()}) {
    node->SetActive(false);
  }
}

}  // namespace UIShowRewardsNode
