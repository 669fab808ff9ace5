/*
 * Draws a row of the ladder: the stage's titles, its season rewards, its milestones and a progress
 * bar for the given integral. PVPStageItem::Init hands each milestone to PVPIntegralItem::SetData,
 * which takes the player's points and claims from Season() and not from that argument, so both
 * should stem from the same standing. The state nodes are switched on or off at each filling,
 * which lets a row be filled again for another stage. Taps only send requests to the server.
 */
#include "client/Scripts/UIScript/UIPVP/PVPStageItem.h"

#include <algorithm>

#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/Network/Request/UIPVP.h"
#include "client/Scripts/UIScript/Rune/UIRuneController.h"
#include "client/Scripts/UIScript/UIPVP/PVPController.h"
#include "engine/scene/Type.h"
#include "tables/TokenNum.h"

COMPONENT(PVPIntegralItem, engine::Component, FIELD(btnProgressReward), FIELD(imgIntegralReward), FIELD(txtItemNumber),
          FIELD(txtIntegral), FIELD(imgPoint), FIELD(imgCheck), FIELD(getRewardGo), FIELD(boxEffectObj))
COMPONENT(PVPStageItem, engine::Component, FIELD(txtStageTitle), FIELD(txtStageTitleName), FIELD(txtStageNumber),
          FIELD(trophyAnim), FIELD(lightGo), FIELD(btnChallage), FIELD(imgStageRewardLst), FIELD(txtStageRewardLst),
          FIELD(milestones), FIELD(imgProgress))

static engine::Color MilestoneColor(bool isReached, const char* lit) {
  engine::Color color;
  engine::ParseColor(isReached ? lit : "#2a4563", color);
  return color;
}

void PVPIntegralItem::SetData(int32_t integral, int32_t integralID, const QuenmarkConfig::RewardItem& rewardItem) {
  imgIntegralReward->SetSprite(ConfigTool::Instance().ItemTools.GetSpriteByItemID(rewardItem.ItemID));
  // A box's ItemNumber is a stage ID, so a count of 1 is shown in its place.
  txtItemNumber->SetText(ToText(rewardItem.ItemID == QuenmarkConfig::ladderBoxItem ? 1 : rewardItem.ItemNumber));
  txtIntegral->SetText(ToText(integral));

  // Widened to a signed 64-bit number, so that the comparison with the signed milestone isn't done
  // in unsigned arithmetic.
  const bool isReached = int64_t{Season().PVPInfo.integral()} >= integral;
  const bool isClaimed = Season().IsClaimed(integralID);
  txtIntegral->SetColor(MilestoneColor(isReached, "#ffc000"));
  imgPoint->SetEnabled(isReached);
  imgPoint->node->Child(0)->Get<engine::Image>()->SetColor(MilestoneColor(isReached, "#FDFF42"));
  // A milestone out of reach has only the box effect, one that is ready adds the check and a live
  // button, and a claimed one shows getRewardGo alone.
  imgCheck->SetActive(isReached && !isClaimed);
  getRewardGo->SetActive(isClaimed);
  boxEffectObj->SetActive(!isClaimed);
  btnProgressReward->SetInteractable(isReached && !isClaimed);
  UIUtils::ButtonAddListener(btnProgressReward, [integralID] { NetWorkRequest::PVPIntegralReward(integralID); });
}

// Bound once, as the request is the same for every stage; a milestone's button is bound at each
// filling because it carries the ID.
void PVPStageItem::Awake() { UIUtils::ButtonAddListener(btnChallage, NetWorkRequest::PVPGetTarget); }

void PVPStageItem::Init(const QuenmarkConfig::CharmCityStageDataDefine& stage, int64_t integral) {
  const int32_t lowest = stage.StageIntegral.at(0);
  const int32_t highest = stage.StageIntegral.at(1);
  txtStageTitle->SetText(Localization::Get("PVPStageRange", stage.stageTitle, lowest, highest));
  txtStageTitleName->SetText(stage.stageTitleName);
  txtStageNumber->SetText(ToText(stage.StageID));
  trophyAnim->node->Get<engine::Image>()->SetSprite(AtlasMgr::Instance().LoadSpriteByAtlas(stage.iconTrophy));
  ShowSeasonRewards(UIRuneController::Instance().Raised(stage.StageRewardList, QuenmarkConfig::RuneType::PVP));
  for (size_t i = 0; i < milestones.size(); ++i) {
    // The stage's three lists need an entry for each milestone of the row, or at() throws.
    milestones[i]->SetData(stage.Integral.at(i), stage.IntegralID.at(i), stage.IntegralRewardList.at(i));
  }
  // For a stage from 101 to 200 this is 100, so an integral of 150 fills (150 - 100) / (200 - 100)
  // = 0.5 of the bar. A first stage from 0 stays at 0 instead of -1. The clamp below leaves later
  // stages empty and earlier ones full.
  const int32_t below = std::max(lowest - 1, 0);  // the top of the stage before
  imgProgress->SetFillAmount(
      std::clamp(static_cast<float>(integral - below) / static_cast<float>(highest - below), 0.0f, 1.0f));
  ShowAsCurrent(lowest <= integral && integral <= highest);
}

void PVPStageItem::ShowSeasonRewards(const std::vector<QuenmarkConfig::RewardItem>& rewards) {
  for (size_t slot = 0; slot < imgStageRewardLst.size(); ++slot) {
    // Throws if the stage has fewer rewards than the row has slots; rewards beyond the slots
    // aren't shown. The label list must be as long as the image list.
    const QuenmarkConfig::RewardItem& reward = rewards.at(slot);
    imgStageRewardLst[slot]->SetSprite(ConfigTool::Instance().ItemTools.GetSpriteByItemID(reward.ItemID));
    txtStageRewardLst[slot]->SetText(reward.ItemID == ConstDefine::Coin
                                         ? ConvertTokenTools::ConverToString(reward.ItemNumber)
                                         : ToText(reward.ItemNumber));
  }
}

void PVPStageItem::ShowAsCurrent(bool isCurrent) {
  trophyAnim->Play();  // also takes the rest pose
  if (!isCurrent) trophyAnim->Stop();
  btnChallage->node->SetActive(isCurrent);
  lightGo->SetActive(isCurrent);
}
