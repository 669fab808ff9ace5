/*
 * Takes a ladder fight from the request to the result pop-up. A request first stores the rival in
 * the model, since the handler of the answer takes the name and portrait from there. Both kinds of
 * answer go through StartFight, which stores the outcome and the new standing before the battle is
 * played; PKEnd reads them back when the battle is over. The model has room for one outcome, so
 * the next answer overwrites it.
 */
#include "client/Scripts/UIScript/UIPVP/PVPChallengeController.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Network/Request/UIPVP.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/Tools/SpineAnimationTool.h"
#include "client/Scripts/UIScript/Rune/UIRuneController.h"
#include "client/Scripts/UIScript/UILive/LiveController.h"
#include "client/Scripts/UIScript/UIPK/UIPKContorller.h"
#include "client/Scripts/UIScript/UIPVP/PVPController.h"
#include "client/Scripts/UIScript/UIPVP/UIPVPChallenge.h"
#include "client/Scripts/UIScript/UIShowRewards/ContestRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "tables/FloatTools.h"
#include "tables/Utf8.h"

PlayerCard LadderCard(uint32_t id, const std::string& nickname, uint32_t avatar) {
  return {static_cast<int32_t>(id), RepairUtf8(nickname), avatar ? static_cast<int32_t>(avatar) : 2};
}

void PVPChallengeController::Init() {
  EventCenter::AddListener<EventMsgType::PKID, &PVPChallengeController::PKRequest>(this);
}

bool PVPChallengeController::IsViewShown() const { return IsShown(UIPVPChallenge); }

PlayerCard PVPChallengeController::OwnCard() {
  const PlayerData& player = *SystemControl::Get<PlayerSystem>()->Player();
  // A player without a name is shown as the localized default followed by the ID, so an ID of 57
  // gives that text with 57 at its end.
  const std::string name =
      player.PlayerName.empty() ? Localization::Get("DefinePlayerName") + ToText(player.PlayerID) : player.PlayerName;
  return {player.PlayerID, name, LiveController::Instance().GetSupervisorId()};
}

void PVPChallengeController::PKRequest(const protoDef::pvpTarget& target) {
  // Stored before the request leaves, because ResPkData reads the rival from here.
  PvPChallengeModel.cacheTargetPKData = target;
  NetWorkRequest::PVPPK(target.id());
}

void PVPChallengeController::RevengeRequest(const PlayerCard& logEntry) {
  PvPChallengeModel.revengeTarget = logEntry;
  NetWorkRequest::PVPRevenge(static_cast<uint32_t>(logEntry.id));
}

void PVPChallengeController::ResPkData(const protoDef::resPvpPK& result) {
  const protoDef::pvpTarget& rival = PvPChallengeModel.cacheTargetPKData;
  // The power is the one that was on offer when the player tapped.
  StartFight(LadderCard(rival.id(), rival.nickname(), rival.avatar()), rival.power(), result);
  UIRuneController::Instance().SetRuneData(QuenmarkConfig::RuneType::PVP,
                                           FloatTools::ToInt32(result.info().integral()));
}

void PVPChallengeController::RspRevengeData(const protoDef::resPvpPK& result) {
  // The stored card comes from a log entry, so here the power is taken from the answer.
  StartFight(PvPChallengeModel.revengeTarget, result.power(), result);
  // Fetches the log again, as the entry's revenge flag decides whether its button is still
  // offered.
  NetWorkRequest::GetPKLog();
}

void PVPChallengeController::StartFight(const PlayerCard& rival, uint32_t power, const protoDef::resPvpPK& result) {
  PvPChallengeModel.isChallenge = result.victory();
  PvPChallengeModel.pvpChange = result.change();
  PvPChallengeModel.cacheSelfPKData = result.info();
  // Broadcasts the new points, rank and challenge count at once, before the battle starts.
  Season().SetPVPInfo(result.info());
  // The fight goes on without this panel if the window doesn't exist.
  if (UIPVPChallenge) UIPVPChallenge->PKGo->SetPKChallengePlayerData(rival, TokenNum(int64_t{power}));
  if (AudioManager* audio = AudioManager::Instance()) audio->LongMusicCheckTrigger("UIBeautyContestView");
  // The battle's own verdict, the bool, is ignored: PKEnd shows the server's, kept in isChallenge.
  UIPKContorller::Instance().OnStart(0, power, PKType::PVP, [this](bool) { PKEnd(); });
}

void PVPChallengeController::PKEnd() const {
  const protoDef::pvpInfo& standing = PvPChallengeModel.cacheSelfPKData;
  const CharmCityPKResult result{.isVictory = PvPChallengeModel.isChallenge,
                                 .name = OwnCard().nickName,
                                 .rank = FloatTools::ToInt32(standing.rank()),
                                 .integral = FloatTools::ToInt32(standing.integral()),
                                 .change = PvPChallengeModel.pvpChange};
  const Supervisor* leader = LiveController::Instance().GetSupervisor();
  UIShowRewardsController& popUps = UIShowRewardsController::Instance();
  // Without a supervisor the pop-up gets a null figure.
  popUps.AddForm<CharmCityPKShowRewards>(RewardItemList(), result,
                                         leader ? SpineAnimationTool::GetSpineClone(*leader->aniPrefab) : nullptr);
  popUps.ShowForm(result.isVictory);
  // New rivals are fetched only while the window is shown and recordGo, which would make them
  // pointless, is inactive.
  if (IsViewShown() && !UIPVPChallenge->recordGo->ActiveSelf()) NetWorkRequest::PVPGetTarget();
  if (AudioManager* audio = AudioManager::Instance()) audio->ChangeMainMusic();
}

void PVPChallengeController::AddChallengeNumRespond(const protoDef::pvpInfo& info) {
  // The standing is stored first, so that the window finds the new number of challenges when it is
  // told.
  Season().SetPVPInfo(info);
  if (UIPVPChallenge) UIPVPChallenge->OnChallengeBought();
}

void PVPChallengeController::Recover() const {
  NetWorkRequest::PVPGetChallengeInfo();
  // Rivals are of use only to a window that is shown, whereas the standing is asked for in either
  // case.
  if (IsViewShown()) NetWorkRequest::PVPGetTarget();
}
