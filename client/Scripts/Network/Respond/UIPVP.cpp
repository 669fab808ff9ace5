#include "client/Scripts/Network/Request/UIPVP.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/FrameWork/UIFrameWork/UIRoot.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UIMenu/UIMenu.h"
#include "client/Scripts/UIScript/UIPVP/PVPChallengeController.h"
#include "client/Scripts/UIScript/UIPVP/PVPController.h"
#include "client/Scripts/UIScript/UIPVP/PVPRankController.h"
#include "client/Scripts/UIScript/UIPVP/UIPVPChallenge.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "protocol/pvp.pb.h"

namespace NetWorkRespond {

static PVPChallengeController& Challenger() { return PVPChallengeController::Instance(); }

static void RspPvpGetChallengeInfo(const protoDef::resPvpGetChallengeInfo& answer) {
  Season().SetPVPInfo(answer.info());
}

// Without a season's result the loading view stays until the stop time has come.
static void RspPVPInit(const protoDef::resPvpInit& answer) {
  Season().SetPVPInfo(answer.info());
  Season().IntegralReward.assign(answer.integralreward().begin(), answer.integralreward().end());
  Season().LastPVPInfo = answer.lastcycle();
  if (answer.lastcycle().integral() == 0) return NetWorkRequest::PVPStopTime();
  ReceiveMsg();
  if (UIMenu* menu = MenuController::Instance().menuView) menu->ChangeBtnInteractable(menu->PVPBtn);
  // The ladder opens after the reward; until then the village stays in sight.
  if (UIRoot* root = UIRoot::Instance()) root->EnableNormalAndFixedCanvas(true);
  MyLog::Log("领取上期PVP结算奖励");
  PVPController::Instance().GetPVPEndRewards();
}

static void RspPVPStopTime(const protoDef::resPvpStopTime& answer) {
  ReceiveMsg();
  Season().StopTime = answer.stoptime();
  if (UIMenu* menu = MenuController::Instance().menuView) menu->ChangeBtnInteractable(menu->PVPBtn);
  UIManager::Instance().ShowUIForms("UIPVP");
}

static void RspPVPTop(const protoDef::resPvpTop& answer) {
  ReceiveMsg();
  PVPRankController::Instance().pvpTopData.assign(answer.topplayers().begin(), answer.topplayers().end());
  UIManager::Instance().ShowUIForms("UIPVPRank");
}

static void RspPVPIntegralReward(const protoDef::resPvpIntegralReward& answer) {
  ReceiveMsg();
  Season().IntegralRewardsRespond(answer.index(), answer.integralreward());
}

static void RspGetTarget(const protoDef::resPvpGetTarget& answer) {
  ReceiveMsg();
  Challenger().PvPChallengeModel.Targets.assign(answer.targets().begin(), answer.targets().end());
  UIManager::Instance().ShowUIForms("UIPVPChallenge");
}

static void RspPVPPK(const protoDef::resPvpPK& answer) {
  ReceiveMsg();
  Challenger().ResPkData(answer);
}

static void RspPVPRevenge(const protoDef::resPvpRevenge& answer) {
  ReceiveMsg();
  Challenger().RspRevengeData(answer.revengepk());
}

static void RspPVPLog(const protoDef::resPvpGetLog& answer) {
  ReceiveMsg();
  Challenger().PvPChallengeModel.Logs.assign(answer.logs().begin(), answer.logs().end());
  if (UIPVPChallenge* window = Challenger().UIPVPChallenge) window->SetPVPRecordData();
}

static void RspPVPAD(const protoDef::resPvpAD& answer) {
  ReceiveMsg();
  Challenger().AddChallengeNumRespond(answer.info());
}

static const Handlers ladderHandlers{
    RspPvpGetChallengeInfo, RspPVPInit, RspPVPStopTime, RspPVPTop, RspPVPIntegralReward,
    RspGetTarget,           RspPVPPK,   RspPVPRevenge,  RspPVPLog, RspPVPAD};

// Only the answer to pvpInit tells which milestones are claimed.
static void AskForMilestones() {
  if (PVPController::Instance().IsLadderShown()) NetWorkRequest::PVPInit();
}

static const Failure ladderFailures[] = {
    {{ProtoBufType::PvpPK, ProtoBufType::PvpRevenge, ProtoBufType::PvpAD}, [] { Challenger().Recover(); }},
    {ProtoBufType::PvpIntegralReward, AskForMilestones},
    {{ProtoBufType::PvpInit, ProtoBufType::PvpStopTime},
     [] { TutorialController::Instance().Repeat(GuideStep::OpenLadder); }},
};

}  // namespace NetWorkRespond
