/*
 * Keeps the player's standing in the ladder, finds the rewards of stages and milestones, and runs
 * the season's countdown. A new standing comes in through SetPVPInfo, which updates the red dot
 * and broadcasts the numbers; claimed milestones are bits, replaced a word at a time by the
 * server's answer. The controller has a single timer, used for the countdown and then for repeated
 * attempts to close the ladder. StopTime has to be set before OnIntervalComplete, and LastPVPInfo
 * before GetPVPEndRewards.
 */
#include "client/Scripts/UIScript/UIPVP/PVPController.h"

#include <algorithm>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/TimeSystem/DateTime.h"
#include "client/Scripts/UIScript/Rune/UIRuneController.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UIMenu/UIMenu.h"
#include "client/Scripts/UIScript/UIPK/UIPKContorller.h"
#include "client/Scripts/UIScript/UIPVP/PVPChallengeController.h"
#include "client/Scripts/UIScript/UIPVP/UIPVP.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UIShowRewards/ContestRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "tables/CommonTables.h"
#include "tables/FloatTools.h"

namespace {

// Has to match the width of an element of IntegralReward, as it gives both the word and the bit of
// a milestone.
constexpr uint32_t milestonesPerWord = 64;

// Tells the log and the statistics of the claim.
ClaimButtons LadderClaim(const char* source, const char* logName, const PVPModel::Rewards& rewards) {
  ClaimButtons claim;
  // The capture copies the rewards, so the action can run after the caller has returned. The two
  // texts stay pointers and must outlive it, as literals do.
  claim.normalAction = [=] {
    MyLog::Log("单倍领取{0}", logName);
    SDKTool::OnPropOutPutEvent(FormatText("{0}获得道具", source), rewards);
    SDKTool::OnCurrencyOutPutEvent(FormatText("{0}获得货币", source), "", rewards);
  };
  return claim;
}

}  // namespace

void PVPModel::Init() {
  // The path is needed before the first standing arrives, because SetPVPInfo writes the red dot
  // under it.
  _fullPath = MenuController::Instance().AddDotPath(QuenmarkConfig::ModuleType::CharmCity);
  EventCenter::AddListener<EventMsgType::ServerDataStale, NetWorkRequest::PVPGetChallengeInfo>();
  NetWorkRequest::PVPGetChallengeInfo();
}

void PVPModel::CheckDot() const {
  const bool isOpen = MenuController::Instance().menuModel->GetCharmCityUnlock();
  RedDotController::Instance().ChangeValue(_fullPath, isOpen && ChallengesLeft() > 0);
}

// The smaller of the two is taken off so that the unsigned result can't wrap: a limit of 5 and a
// count of 7 give 5 - 5 = 0.
uint32_t PVPModel::ChallengesLeft() const { return PVPInfo.limit() - std::min(PVPInfo.count(), PVPInfo.limit()); }

void PVPModel::SetPVPInfo(const protoDef::pvpInfo& info) {
  PVPInfo = info;
  // Runs after the assignment, since ChallengesLeft reads PVPInfo.
  CheckDot();
  EventCenter::Broadcast<EventMsgType::IntegralChange>(info.integral());
  EventCenter::Broadcast<EventMsgType::RankChange>(info.rank());
  EventCenter::Broadcast<EventMsgType::ChallengeNumChange>(ChallengesLeft());
}

bool PVPModel::IsClaimed(int32_t integralID) const {
  const auto id = static_cast<uint32_t>(integralID);
  const size_t word = id / milestonesPerWord;
  // Milestone 70 is bit 6 of word 1. A word that the vector doesn't reach counts as unclaimed.
  return word < IntegralReward.size() && (IntegralReward[word] >> id % milestonesPerWord & 1);
}

void PVPModel::IntegralRewardsRespond(uint32_t integralID, uint64_t claimedWord) {
  // Turns away an ID without rewards before it can size the vector below.
  if (GetIntegralRewardsByIntegralID(integralID).empty()) return MyLog::LogError("no milestone {0}", integralID);
  const size_t word = integralID / milestonesPerWord;
  // Only ever grows: for milestone 70 an empty vector gets two words, and word 0 starts with no
  // claims.
  IntegralReward.resize(std::max(IntegralReward.size(), word + 1));
  IntegralReward[word] = claimedWord;
  PVPController& ladder = PVPController::Instance();
  ladder.GetCharmCityIntegralRewards(integralID);
  // Comes after the word is stored, so that rows filled anew find the milestone claimed.
  if (ladder.UIPVP) ladder.UIPVP->mLoopGridView->RefreshShown();
}

int32_t PVPModel::GetStageIDByIntegral(int32_t integral) {
  int32_t stageID = 0;
  for (const Stage& stage : ConfigHelper::tableConfig->CharmCityStageData) {
    // Set before the test, so an integral above every stage leaves the last ID. The table has to
    // be in ascending order. With top milestones of 100 and 200, an integral of 150 gives the
    // second stage.
    stageID = stage.StageID;
    if (integral <= stage.Integral.at(3)) break;
  }
  return stageID;
}

PVPModel::Rewards PVPModel::GetIntegralRewardsByIntegralID(uint32_t id) {
  const QuenmarkConfig::TableConfig& tables = *ConfigHelper::tableConfig;
  // IDs count from 0, four to a stage: ID 6 is reward 2 of the stage at index 1. An ID past the
  // table gives an empty list.
  if (id / 4 >= tables.CharmCityStageData.size()) return {};
  const QuenmarkConfig::RewardItem& reward = tables.CharmCityStageData[id / 4].IntegralRewardList.at(id % 4);
  if (reward.ItemID != QuenmarkConfig::ladderBoxItem) return {reward};
  // For a box the ItemNumber isn't an amount but the ID of the stage whose box list it contains.
  const Stage* boxStage = tables.GetCharmCityStageDataByStageID(reward.ItemNumber);
  return boxStage ? boxStage->IntegralBoxRewardList : Rewards();
}

PVPModel::Rewards PVPModel::GetStageRewardsByStageID() const {
  const int64_t integral = LastPVPInfo.integral();
  for (const Stage& stage : ConfigHelper::tableConfig->CharmCityStageData) {
    // Both bounds belong to the stage. An integral outside all ranges ends in the empty list
    // below.
    if (stage.StageIntegral.at(0) <= integral && integral <= stage.StageIntegral.at(1)) return stage.StageRewardList;
  }
  return {};
}

void PVPController::Init() {
  PVPModel.Init();
  EventCenter::AddListener<EventMsgType::ServerDataStale, &PVPController::CorrectTimeLeft>(this);
}

bool PVPController::IsLadderShown() const { return IsShown(UIPVP); }

void PVPController::OnIntervalComplete() {
  // The old timer may be a countdown or a waiting attempt to close; without this it would run
  // beside the new one.
  Timer::Cancel(charmCityTimer);
  const auto secondsLeft = static_cast<float>(PVPModel.StopTime - DateTime::UnixNow());
  charmCityTimer = Timer::RegisterInterval(
      nullptr, secondsLeft, [this] { ClosePVPView(); }, 1, [this] { ShowTimeLeft(); });
  // Shows the time at once, not only after the first second.
  ShowTimeLeft();
}

void PVPController::CorrectTimeLeft() {
  // Leaves alone a countdown that was never started or has already run out.
  if (charmCityTimer && !charmCityTimer->isDone()) OnIntervalComplete();
}

void PVPController::ShowTimeLeft() const {
  // Reads the timer, so one must have been registered before this is called.
  if (UIPVP) UIPVP->RefreshEndTimeView(charmCityTimer->SecondsLeft());
}

// A fight and its result are seen to their end first.
void PVPController::ClosePVPView() {
  if (UIPKContorller::Instance().IsFighting() || UIShowRewardsController::Instance().IsShowing) {
    // Tries again after a second, for as long as a fight or a reward pop-up is on.
    charmCityTimer = Timer::Register(nullptr, 1, [this] { ClosePVPView(); });
    return;
  }
  TutorialController::Instance().DefeatDone();
  // With neither the ladder nor the challenge window shown, there is nothing to close and no
  // message to give.
  if (!IsLadderShown() && !PVPChallengeController::Instance().IsViewShown()) return;
  if (UIMenu* menu = MenuController::Instance().menuView) menu->OnBuildingClicked();
  UIManager::Instance().CloseAllUIToPopShow();
  Message::PushKey("PVPSeasonOver");
}

void PVPController::GetPVPEndRewards() {
  const auto rewards = PVPModel.GetStageRewardsByStageID();
  UIShowRewardsController& popUps = UIShowRewardsController::Instance();
  const auto popUp = popUps.AddForm<PVPEndShowRewards>(FloatTools::ToInt32(PVPModel.LastPVPInfo.integral()), rewards,
                                                       ShowRewardsItemType::BottomReward,
                                                       LadderClaim("魅力城市结束", "魅力城市奖励", rewards));
  popUp->NormalRatio = UIRuneController::Instance().RewardFactor(QuenmarkConfig::RuneType::PVP);
  popUp->onClosed = [] {
    const UIMenu* menu = MenuController::Instance().menuView;
    // Goes on to the ladder only if its button is still the one the menu has cached when the
    // pop-up closes.
    if (menu && menu->cacheBtn == menu->PVPBtn) NetWorkRequest::PVPStopTime();
  };
  popUps.ShowForm(false);
}

void PVPController::GetCharmCityIntegralRewards(uint32_t integralID) {
  const auto rewards = PVPModel::GetIntegralRewardsByIntegralID(integralID);
  ShowRewardPopUp<CharmCityIntegralShowRewards>(rewards, ShowRewardsItemType::MiddleReward,
                                                LadderClaim("魅力城市积分奖励", "积分奖励", rewards));
}
