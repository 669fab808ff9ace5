/*
 * Links the tower screen with the server requests, the rewards and the tower table. A build for
 * the player and a help for a friend use the same request and differ only in the player ID. If a
 * build fails, the state is fetched again and the button of the shown tower is unlocked. Flags set
 * before a request note which answers are awaited.
 */
#include "client/Scripts/UIScript/UIBuildTower/BuildTowerController.h"

#include <algorithm>
#include <stdexcept>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/Network/Request/UIBuildTower.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/Rune/UIRuneController.h"
#include "client/Scripts/UIScript/UIBuildTower/UIBuildTower.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UIShowRewards/GiftRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "tables/FloatTools.h"
#include "tables/GeneralTables.h"

using QuenmarkConfig::BuildTowerDefine;
using QuenmarkConfig::TowerType;

bool BuildTowerController::IsViewShown() const { return IsShown(uiBuildTower); }

// Sets the flags before sending, so they are in place when the answer comes. Asking for the own
// tower also drops the wait for friends, while asking for friends leaves the other flag alone.
// UpdateFriendData sends nothing.
void BuildTowerController::BuildTowerRequest(RequestState requestState) {
  switch (requestState) {
    case RequestState::SelfRequest:
      MyLog::LogColor("盖楼，请求自身盖楼数据", DebugColorType::Red);
      awaitsOwnTower = true;
      awaitsFriends = false;
      return NetWorkRequest::GetSelfTowerInfo();
    case RequestState::FriendData: awaitsFriends = true; return NetWorkRequest::GetFriendTowerInfo();
    case RequestState::GetSelfBuildState: return NetWorkRequest::GetSelfBuildState();
    case RequestState::GetFriendBuildState: return NetWorkRequest::GetFriendBuildState();
    case RequestState::UpdateFriendData: return;
  }
}

void BuildTowerController::BuildSelfTowerRequest() const {
  NetWorkRequest::BuildTower(SystemControl::Get<PlayerSystem>()->Player()->PlayerID);
}

// With no helps left, nothing is sent, so no answer would unlock the button; it is made active
// here.
void BuildTowerController::HelpFriendRequest(int32_t id) const {
  if (buildTowerModel.HelpCount > 0) return NetWorkRequest::BuildTower(id);
  uiBuildTower->SetHelpBtnActive(true);
  Message::PushKey("NoHelpsLeft");
}

// The own build state is fetched even if the screen is closed. The rest touches the view and so
// needs it to be shown; `isFriend` decides which button is unlocked and which tower is loaded
// again.
void BuildTowerController::OnBuildFailed() {
  BuildTowerRequest(RequestState::GetSelfBuildState);
  if (!IsViewShown()) return;
  if (buildTowerModel.isFriend) {
    uiBuildTower->SetHelpBtnActive(true);
    BuildTowerRequest(RequestState::FriendData);
  } else {
    uiBuildTower->SetBuildBtnActive(true);
    BuildTowerRequest(RequestState::SelfRequest);
  }
}

// The income event goes out whatever the ratio is, but the effect and the message need a real
// gain. For a ratio above 0 the view must exist.
void BuildTowerController::DoRatio(int64_t ratio) const {
  EventCenter::Broadcast<EventMsgType::IncomeChange>();
  if (ratio <= 0) return;
  uiBuildTower->SetBuildTowerEffectData();
  Message::PushKey("TowerIncomeGain", ratio);
}

// Adds the table's rewards, scaled by the rune factor, and shows them with the gold they stand
// for. The first reward's number is read as minutes of income, so the list must not be empty. With
// a factor of 1.5 and a number of 20, that is 30 minutes, passed on as 1800.
void BuildTowerController::GetRewards() const {
  const auto& rewards = BuildTowerModel::Settings().RewardList_Arg0;
  const float ratio = UIRuneController::Instance().RewardFactor(QuenmarkConfig::RuneType::Building);
  Ledger().AddItemMultiple(rewards, ratio);
  const int32_t minutes = FloatTools::ToInt32(ratio * static_cast<float>(rewards.front().ItemNumber));
  const TokenNum gold = Buildings().GetCurPBGold(minutes * 60);
  ShowRewardPopUp<HelpFriendBuildTowerRewrds>(rewards, gold.TokenCountText());
  SDKTool::OnPropOutPutEvent("盖楼获得道具", rewards);
}

int32_t BuildTowerController::CountRows(TowerType towerType) const {
  const auto& rows = ConfigHelper::tableConfig->BuildTower;
  return static_cast<int32_t>(std::ranges::count(rows, towerType, &BuildTowerDefine::towerType));
}

std::shared_ptr<const engine::Sprite> BuildTowerController::GetBuildSpriteByType(TowerType towerType,
                                                                                 int32_t id) const {
  // The check relies on Tower and Board being the lowest and highest values of the enum. A type
  // outside them throws, while a valid type without a matching row gives null.
  if (towerType < TowerType::Tower || towerType > TowerType::Board) {
    throw std::out_of_range("towerType: " + std::to_string(static_cast<int>(towerType)));
  }
  // Only these two types have a picture for each number. For the others `id` is ignored and the
  // first row of the type is taken.
  const bool isNumbered = towerType == TowerType::Tower || towerType == TowerType::TowerBG;
  for (const BuildTowerDefine& row : ConfigHelper::tableConfig->BuildTower) {
    if (row.towerType != towerType || (isNumbered && row.towerNum != id)) continue;
    return AtlasMgr::Instance().LoadSpriteByAtlas(row.towerBG);
  }
  return nullptr;
}
