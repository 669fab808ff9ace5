#include "client/Scripts/UIScript/UIBuildTower/BuildTowerModel.h"

#include <algorithm>
#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Rune/UIRuneController.h"
#include "client/Scripts/UIScript/UIBuildTower/BuildTowerController.h"
#include "client/Scripts/UIScript/UIBuildTower/UIBuildTower.h"
#include "client/Scripts/UIScript/UIFriend/FriendController.h"
#include "client/Scripts/UIScript/UIFriend/FriendItems.h"
#include "client/Scripts/UIScript/UIFriend/UIFriend.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "tables/CommonTables.h"
#include "tables/FloatTools.h"
#include "tables/GeneralTables.h"

using QuenmarkConfig::RuneType;
using QuenmarkConfig::TowerType;

constexpr int32_t scrollsFromFloors = 7;

static UIBuildTower* TowerScreen() { return BuildTowerController::Instance().uiBuildTower; }

const QuenmarkConfig::GeneralDefine& BuildTowerModel::Settings() {
  return ConfigHelper::General(QuenmarkConfig::GeneralType::BuildTower);
}

void BuildTowerModel::Init() {
  _selfFullPath = MenuController::Instance().AddDotPath(QuenmarkConfig::ModuleType::MyBuild);
  _helpFullPath = MenuController::Instance().AddDotPath(QuenmarkConfig::ModuleType::HelpBuild);
  EventCenter::AddListener<EventMsgType::ServerDataStale, &BuildTowerModel::CheckDot>(this);
  CheckDot();
}

void BuildTowerModel::CheckDot() {
  if (!GetFriendModuleUnlock()) return;
  BuildTowerController& towers = BuildTowerController::Instance();
  towers.BuildTowerRequest(RequestState::GetSelfBuildState);
  // A friend who is shown may be helped again.
  if (isFriend && !towers.awaitsOwnTower && towers.IsViewShown()) towers.awaitsFriends = true;
  towers.BuildTowerRequest(RequestState::GetFriendBuildState);
}

bool BuildTowerModel::GetFriendModuleUnlock() const {
  return SystemControl::Get<PlayerSystem>()->GetGdp() >= Settings().Int_Arg2;
}

void BuildTowerModel::GetFriendBuildAvailableState(bool hasFriends) {
  friendBuildAvailable = hasFriends;
  ShowHelpDot();
}

void BuildTowerModel::ShowBuildDot() const {
  RedDotController::Instance().ChangeValue(_selfFullPath, selfBuildAvailable);
}

void BuildTowerModel::ShowHelpDot() const {
  RedDotController::Instance().ChangeValue(_helpFullPath, friendBuildAvailable ? std::max(HelpCount, 0) : 0);
}

void BuildTowerModel::BuildTowerSelfRespond(const TowerProgress& selfBuilding, int32_t helpsLeft, bool selfBuildFlag) {
  userID = SystemControl::Get<PlayerSystem>()->Player()->PlayerID;
  HelpCount = helpsLeft;
  selfBuildAvailable = !selfBuildFlag;
  ShowBuildDot();
  ShowHelpDot();
  BuildTowerController& towers = BuildTowerController::Instance();
  const bool isAskedFor = std::exchange(towers.awaitsOwnTower, false);
  if (isAskedFor) UIManager::Instance().ShowUIForms("UIBuildTower");
  if (!towers.IsViewShown()) return;
  TowerScreen()->SetHelpNum(HelpCount);
  if (isFriend && !isAskedFor) return;
  SetSelfTowerData(selfBuilding);
  TowerScreen()->SetCurAddition();
}

void BuildTowerModel::BuildTowerRespond(const TowerProgress& selfData) {
  selfBuildAvailable = false;
  ShowBuildDot();
  PlayShortSound("sound_construction");
  if (!TowerScreen()) return;
  SetSelfTowerData(selfData);
  TowerScreen()->ShowBuild();
}

void BuildTowerModel::SetSelfTowerData(const TowerProgress& building) {
  isFriend = false;
  ShowTower(building);
  UIRuneController::Instance().SetRuneData(RuneType::Friend, tower);
  SystemControl::Get<PlayerSystem>()->Player()->towerAddition = static_cast<float>(tower) * 10;
  AnnounceNewFloors();
  TowerScreen()->RefreshTowerCount(tower);
  TowerScreen()->SetBuildBtnActive(selfBuildAvailable);
}

// New are those that this device hasn't shown yet.
void BuildTowerModel::AnnounceNewFloors() const {
  PlayerSystem& player = *SystemControl::Get<PlayerSystem>();
  const int64_t gained = int64_t{tower} - player.GetTowerNum();
  if (gained == 0) return;
  const int32_t factor = FloatTools::ToInt32(UIRuneController::Instance().RewardFactor(RuneType::Building));
  BuildTowerController::Instance().DoRatio(gained * Settings().Int_Arg0 * factor);
  player.SetTowerNum(tower);
}

void BuildTowerModel::BuildTowerFriendRespond(std::vector<TowerFriend> friends) {
  _cacheFriendData = std::move(friends);
  GetFriendBuildAvailableState(!_cacheFriendData.empty());
  if (FriendController::Instance().IsViewShown()) return SetFriendData();
  if (!BuildTowerController::Instance().IsViewShown()) return;
  const bool isRenewed = isFriend && friendIndex < std::ssize(_cacheFriendData);
  if (!isRenewed) friendIndex = 0;
  BuildTowerFriendData();
  if (!isRenewed) TowerScreen()->ScrollToFirstHead();
}

// Makes the strip of heads anew, and shows the selected friend's tower.
void BuildTowerModel::BuildTowerFriendData() {
  UIBuildTower& screen = *TowerScreen();
  screen.topFriendContent->ClearChildren();
  screen.SetHelpNum(HelpCount);
  if (_cacheFriendData.empty()) return Message::PushKey("NoFriendToHelp");
  screen.SetTopActive(false);
  friendAssets = quor::Loaded<engine::Template>(Settings().String_Arg0);
  for (int32_t i = 0; friendAssets && i < std::ssize(_cacheFriendData); ++i) {
    screen.SetFriendData(*friendAssets->Instantiate(screen.topFriendContent), _cacheFriendData[i], i);
  }
  SelectFriend(friendIndex);
}

void BuildTowerModel::SelectFriend(int32_t index) {
  if (index >= std::ssize(_cacheFriendData)) return;
  friendIndex = index;
  isFriend = true;
  ShowTower(_cacheFriendData[index].building);
  TowerScreen()->InitFriendData(_cacheFriendData[index], index);
}

void BuildTowerModel::HelpFriendRespond(const TowerProgress& friendData, int32_t friendID) {
  for (TowerFriend& helped : _cacheFriendData) {
    if (helped.player.id != friendID) continue;
    helped.buildingFlag = false;
    helped.building = friendData;
  }
  --HelpCount;
  ShowHelpDot();
  BuildTowerController& controller = BuildTowerController::Instance();
  if (controller.IsViewShown()) BuildTowerFriendData();
  controller.GetRewards();
}

void BuildTowerModel::ShowTower(const TowerProgress& building) {
  tower = building.floor;
  curHelpNum = building.nextNow;
  allHelpNum = building.nextMax;
  isDraw = tower >= scrollsFromFloors;
  InitTowerData();
  InitTowerBGData();
  TowerScreen()->SetLoopListView();
  EventCenter::Broadcast<EventMsgType::TowerBuilding>(static_cast<float>(curHelpNum), static_cast<float>(allHelpNum));
}

// The floors' pictures repeat from the first.
void BuildTowerModel::InitTowerData() {
  const BuildTowerController& pictures = BuildTowerController::Instance();
  const int32_t kinds = pictures.CountRows(TowerType::Tower);
  towerLst = {{pictures.GetBuildSpriteByType(TowerType::Down), TowerState::Bottom}};
  for (int32_t i = 0; i < tower; ++i) towerLst.push_back({pictures.GetBuildSpriteByType(TowerType::Tower, i % kinds)});
  towerLst.push_back({pictures.GetBuildSpriteByType(TowerType::Top), TowerState::Spine});
  towerLst.push_back({pictures.GetBuildSpriteByType(TowerType::Board), TowerState::Top});
  towerLst.insert(towerLst.end(), ConstDefine::TopTower, {nullptr, TowerState::None});
}

// The background's last picture repeats.
void BuildTowerModel::InitTowerBGData() {
  const BuildTowerController& pictures = BuildTowerController::Instance();
  const int32_t last = pictures.CountRows(TowerType::TowerBG) - 1;
  const int32_t bgCount = std::max(tower, scrollsFromFloors) + ConstDefine::TopTower + 2;
  towerBGLst.clear();
  for (int32_t i = 0; i < bgCount; ++i) {
    towerBGLst.push_back({pictures.GetBuildSpriteByType(TowerType::TowerBG, std::min(i, last))});
  }
}

void BuildTowerModel::SetFriendData() {
  UIFriend& window = *FriendController::Instance().uiFriend;
  window.content->ClearChildren();
  window.SetFriendCount(static_cast<int32_t>(_cacheFriendData.size()), FriendController::FriendLimit);
  window.SetNoFriendMsgActive(_cacheFriendData.empty());
  friendItemAssets = quor::Loaded<engine::Template>(Settings().String_Arg1);
  if (!friendItemAssets) return;
  for (const TowerFriend& one : _cacheFriendData) {
    friendItemAssets->Instantiate(window.content)->Get<FriendItem>()->Init(one.player, one.building.floor);
  }
}

void BuildTowerModel::UnloadFriendAsset() {
  friendAssets = {};
  friendItemAssets = {};
}
