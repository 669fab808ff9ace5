/*
 * Drives one stage of the exploration page through its states by switching which of three buttons
 * is shown. InitStageData resets the stage to locked or free and empties its cells, so
 * SetStageTeamData has to come after it when a team is out. A team's countdown leads from the
 * speed-up button to the reward button, and both buttons settle the team through GetRewards. The
 * answer shows the rewards first and then puts the stage back to free.
 */
#include "client/Scripts/UIScript/UIExplore/ExploreStage.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/Rune/UIRuneController.h"
#include "client/Scripts/UIScript/UICommon/CountdownLabel.h"
#include "client/Scripts/UIScript/UIExplore/ExploreController.h"
#include "client/Scripts/UIScript/UIExplore/ExplorerCell.h"
#include "client/Scripts/UIScript/UIExplore/UIExplore.h"
#include "client/Scripts/UIScript/UIShowRewards/GiftRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "engine/scene/Type.h"
#include "tables/GeneralTables.h"
#include "tables/ServiceTables.h"
#include "tables/TaskTables.h"

COMPONENT(ExploreStage, engine::Component, FIELD(StageBG), FIELD(Name), FIELD(maskGo), FIELD(stageGo),
          FIELD(TeamMemberLst), FIELD(exploreBtn), FIELD(rewardBtn), FIELD(diamondBtn), FIELD(TimeGo),
          FIELD(maskMsgTxt), FIELD(timeTxt), FIELD(diamondTxt))

void ExploreStage::Awake() {
  UIUtils::ButtonAddListener(exploreBtn, [this] { UIManager::Instance().ShowUIForms("UIDispatch", teamID); });
  UIUtils::ButtonAddListener(diamondBtn, [this] { ClickDiamondBtn(); });
  UIUtils::ButtonAddListener(rewardBtn, [this] { GetRewards(false); });
  EventCenter::AddListener<EventMsgType::ExploreDiamondCountIsDone, &ExploreStage::OnDiamondCountIsDone>(this);
  consumeDiamond = DiamondPrice(QuenmarkConfig::AdsInfoType::Explore);
  diamondTxt->SetText(std::to_string(consumeDiamond));
  timeTxt->format = TimeUtil::ConvertToHMS;
}

// Stopping here loses no time: SetStageTeamData starts the countdown again from the team's own
// timer.
void ExploreStage::OnDisable() {
  if (timeTxt) timeTxt->Stop();
}

void ExploreStage::InitStageData(uint32_t id) {
  teamID = id;
  const QuenmarkConfig::ExploreDefine& row = *ConfigHelper::tableConfig->GetExploreByTeam(static_cast<int32_t>(id));
  StageBG->SetSprite(AtlasMgr::Instance().LoadSpriteByAtlas(row.BG));
  Name->SetText(row.Name);
  // Reaching the level is enough: with row.Level 5, a merchant of level 4 sees the mask and one of
  // level 5 sees the stage.
  const bool isLocked = ExploreController::MerchantLevel() < row.Level;
  stageGo->SetActive(!isLocked);
  maskGo->SetActive(isLocked);
  if (isLocked) maskMsgTxt->SetText(Localization::Get("ExploreUnlockLevel", row.Level));
  SetExploreBtnStage();
  ClearExploreData();
}

void ExploreStage::SetStageTeamData(std::shared_ptr<const ::ExploreTeam> team) {
  ExploreTeam = std::move(team);
  SetExploreTimer(ExploreTeam->SecondsLeft());
  size_t slot = 0;
  for (const auto& explorer : ExploreTeam->Explorers) {
    // Cells past the last member stay hidden as ClearExploreData left them. With three cells and
    // four members, the fourth isn't drawn but still counts in the team's multipliers.
    if (explorer->TeamID == teamID && slot < TeamMemberLst.size()) TeamMemberLst[slot++]->SetData(explorer);
  }
}

void ExploreStage::SetExploreTimer(float seconds) {
  // A team that finished while the page was closed arrives with 0 seconds and goes straight to the
  // claim, without a countdown.
  if (seconds <= 0) return SetRewardBtnStage();
  SetAdsBtnStage();
  timeTxt->Run(seconds, [this] { SetRewardBtnStage(); });
}

void ExploreStage::ClearExploreData() {
  for (ExplorerCell* slot : TeamMemberLst) slot->SetData(nullptr);
  timeTxt->Stop();
}

void ExploreStage::ShowOnly(const MyButton* button) {
  for (MyButton* one : {exploreBtn, diamondBtn, rewardBtn}) one->node->SetActive(one == button);
  // The remaining time belongs to the speed-up state alone, so it appears and disappears with that
  // button.
  TimeGo->SetActive(button == diamondBtn.get());
}

void ExploreStage::SetAdsBtnStage() {
  ShowOnly(diamondBtn);
  // Without speed-ups left the button stays visible next to the countdown but can't be clicked.
  diamondBtn->AllowClickIf(ExploreController::Instance().DiamondCount > 0);
}

// Paid at the tap, not with the answer.
void ExploreStage::ClickDiamondBtn() {
  if (!Ledger().ConsumeDiamond(consumeDiamond, true)) return;
  diamondBtn->PauseClick();
  // A reference into the controller, so the count is shared by the stages. The test before the
  // decrement keeps the unsigned value from wrapping below 0. Going from 1 to 0 broadcasts the
  // event that pauses the speed-up button on each listening stage.
  uint32_t& speedUpsLeft = ExploreController::Instance().DiamondCount;
  if (speedUpsLeft > 0) --speedUpsLeft;
  GetRewards(true);
  if (speedUpsLeft == 0) EventCenter::Broadcast<EventMsgType::ExploreDiamondCountIsDone>();
}

void ExploreStage::GetRewards(bool diamond) {
  rewardBtn->PauseClick();
  // The stage may be gone when the answer comes, so the callback holds an engine::Ref and tests it
  // before use.
  Explorers().EndWorkExplorer(teamID, diamond, [stage = engine::Ref(this)](bool ticket) {
    if (!stage) return;
    stage->ShowRewards(ticket);
    stage->GetRewardsCallBack();
  });
}

// The pop-up grants them.
void ExploreStage::ShowRewards(bool ticket) const {
  const auto& settings = ConfigHelper::General(QuenmarkConfig::GeneralType::Explore);
  // Items and multipliers are matched by position: the gold multiplier goes with the first item
  // and the diamond multiplier with the second. A gold explorer of 0.25 makes the first 1.25. The
  // ticket gets a 1 of its own so that both lists keep the same length.
  RewardItemList rewardsItem{settings.RewardList_Arg0.at(0), settings.RewardList_Arg0.at(1)};
  std::vector multiples{ExploreTeam->goldAddition, ExploreTeam->diamondAddition};
  if (ticket) {
    rewardsItem.push_back(settings.RewardList_Arg1.at(0));
    multiples.push_back(1);
  }
  ShowRewardPopUp<ExploreShowRewards>(rewardsItem, multiples);
}

void ExploreStage::GetRewardsCallBack() {
  // After a speed-up the countdown is still running. Left alone, it would later bring up the
  // reward button on a stage that is free again.
  ClearExploreData();
  SetExploreBtnStage();
  // Allowed even with no speed-ups left: the button is hidden now, and SetAdsBtnStage decides anew
  // before it is shown again.
  diamondBtn->AllowClick();
  rewardBtn->AllowClick();
  ExploreController::Instance().UIExplore->RefreshTeamView();
  ExploreController::Instance().CheckDot();
  UIRuneController::Instance().SetRuneData(QuenmarkConfig::RuneType::Explore, 1);
}
