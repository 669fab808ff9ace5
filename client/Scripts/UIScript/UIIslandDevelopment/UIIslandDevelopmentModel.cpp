#include "client/Scripts/UIScript/UIIslandDevelopment/UIIslandDevelopmentModel.h"

#include <algorithm>
#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/FrameTools/RunOnce.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/Request/UIIslandDevelopment.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/Building/BuilingModel/FunctionBuildingModels.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEController.h"
#include "protocol/island.pb.h"
#include "tables/CommonTables.h"
#include "tables/GeneralTables.h"
#include "tables/TableConfig.h"

namespace {

using Model = UIIslandDevelopmentModel;
using QuenmarkConfig::ModuleType;

const Model::LevelRow* RowOfLevel(uint32_t level) {
  const auto& tables = *ConfigHelper::tableConfig;
  if (level == 0 || level > tables.IslandLevel.size()) return nullptr;
  return tables.GetIslandLevelByCurrentLevel(static_cast<int32_t>(level));
}

Model::Building BuildingOf(const protoDef::islandBuilding& told) {
  return {static_cast<int32_t>(told.buildingid()), static_cast<int32_t>(told.buildinglevel()), told.reward()};
}

}  // namespace

// The map's progress may still be on its way, and without it an open island would count as locked.
void UIIslandDevelopmentModel::Init() {
  LoadUnlockData();
  using enum ModuleType;
  for (const ModuleType dot : {IslandUnlock, IslandGoldBar, IslandSuitPiece, IslandBuildingUpgrade}) {
    MenuController::Instance().SetDot(dot, false);
  }
  EventCenter::AddListener<EventMsgType::ServerDataStale, &Model::GetIslandInfo>(this);
  // The bars of the login may reach the ledger after the first information.
  EventCenter::AddListener<EventMsgType::IslandProp, &Model::CheckBuildingUpgradState>(this);
  if (UIPVEController::Instance().GetCurOrder() > 0) return WatchConditions();
  EventCenter::AddListener<EventMsgType::ChapterChanged, &Model::OnFirstProgress>(this);
}

void UIIslandDevelopmentModel::LoadUnlockData() {
  const auto& row = ConfigHelper::General(QuenmarkConfig::GeneralType::IslandUnlock);
  conditionBuildID = row.intList_Arg0[0];
  chapterID = row.intList_Arg0[1];
  chapterGDP = row.String_Arg0;
}

void UIIslandDevelopmentModel::OnFirstProgress() {
  EventCenter::RemoveListener<EventMsgType::ChapterChanged, &Model::OnFirstProgress>(this);
  WatchConditions();
}

void UIIslandDevelopmentModel::WatchConditions() {
  isUnlock = SceneIsUnlock();
  if (isUnlock) return GetIslandInfo();
  EventCenter::AddListener<EventMsgType::CommitteeUpgrade, &Model::CheckCommitte>(this);
  EventCenter::AddListener<EventMsgType::ChapterChanged, &Model::CheckChapter>(this);
  EventCenter::AddListener<EventMsgType::GDPChange, &Model::CheckGdp>(this);
}

bool UIIslandDevelopmentModel::IsCondition1Unlocked() const {
  const auto& committee = Buildings().committeeModel;
  return committee && committee->buildid >= conditionBuildID;
}

bool UIIslandDevelopmentModel::IsCondition2Unlocked() const {
  return UIPVEController::Instance().GetCurOrder() > chapterID;
}

bool UIIslandDevelopmentModel::IsCondition3Unlocked() const {
  return SystemControl::Get<PlayerSystem>()->GetGdp() >= chapterGDP;
}

void UIIslandDevelopmentModel::CheckCommitte() {
  if (!IsCondition1Unlocked()) return;
  EventCenter::RemoveListener<EventMsgType::CommitteeUpgrade, &Model::CheckCommitte>(this);
  OnConditionMet();
}

void UIIslandDevelopmentModel::CheckChapter() {
  if (!IsCondition2Unlocked()) return;
  EventCenter::RemoveListener<EventMsgType::ChapterChanged, &Model::CheckChapter>(this);
  OnConditionMet();
}

void UIIslandDevelopmentModel::CheckGdp() {
  if (!IsCondition3Unlocked()) return;
  EventCenter::RemoveListener<EventMsgType::GDPChange, &Model::CheckGdp>(this);
  OnConditionMet();
}

void UIIslandDevelopmentModel::OnConditionMet() {
  MenuController::Instance().SetDot(ModuleType::IslandUnlock, true);
  isUnlock = SceneIsUnlock();
  if (isUnlock) GetIslandInfo();
}

const std::string& UIIslandDevelopmentModel::GetRedDotIslandUnlockPath() const {
  return MenuController::Instance().AddDotPath(ModuleType::IslandUnlock);
}

void UIIslandDevelopmentModel::CheckGoldBarState() const {
  if (isUnlock) MenuController::Instance().SetDot(ModuleType::IslandGoldBar, !isGetGold);
}

void UIIslandDevelopmentModel::CheckPieceState() const {
  if (isUnlock) MenuController::Instance().SetDot(ModuleType::IslandSuitPiece, !isGetSkinFragments);
}

void UIIslandDevelopmentModel::CheckBuildingUpgradState() {
  MenuController::Instance().SetDot(ModuleType::IslandBuildingUpgrade, IsBuildingUpgrade());
}

void UIIslandDevelopmentModel::GetIslandInfo() { NetWorkRequest::GetIslandInfo(); }

void UIIslandDevelopmentModel::SetIslandBuildingUpgrade(int32_t buildID, std::function<void()> callBack) {
  upgradeCallBack = std::move(callBack);
  NetWorkRequest::SetIslandBuildingUpgrade(buildID);
}

void UIIslandDevelopmentModel::GetReceiveIslandGold(std::function<void()> callBack) {
  goldCallBack = std::move(callBack);
  NetWorkRequest::GetReceiveIslandGold();
}

void UIIslandDevelopmentModel::GetReceiveSkinFragments(std::function<void()> callBack) {
  fragmentsCallBack = std::move(callBack);
  NetWorkRequest::GetReceiveSkinFragments();
}

void UIIslandDevelopmentModel::IslandBuildingReward(int32_t buildingID, std::function<void(int32_t)> callBack) {
  if (IslandBuildingRewardCallBack) return;
  IslandBuildingRewardCallBack = std::move(callBack);
  NetWorkRequest::IslandBuildingReward(buildingID);
}

void UIIslandDevelopmentModel::ResGetIslandInfo(const protoDef::resGetIslandInfo& data) {
  SetLevel(data.level());
  GoldNum = data.islandgoldnum();
  islandBuildings.clear();
  for (const auto& building : data.islandbuildings()) islandBuildings.push_back(BuildingOf(building));
  cumulativeConsumption = data.cumulativeconsumption();
  isGetGold = data.islandgoldflag();
  isGetSkinFragments = data.skinfragments();
  CheckGoldBarState();
  CheckPieceState();
  CheckBuildingUpgradState();
}

void UIIslandDevelopmentModel::ResIslandBuildingUpgrade(const protoDef::resIslandBuildingUpgrade& data) {
  if (Level < data.level()) {
    SetLevel(data.level());
    EventCenter::Broadcast<EventMsgType::IslandUpgrade>();
  }
  GoldNum = data.islandgoldnum();
  SystemControl::Get<PlayerSystem>()->Player()->IslandProp = static_cast<int32_t>(GoldNum);
  Balances::Arrived();
  cumulativeConsumption = data.cumulativeconsumption();

  const Building raised = BuildingOf(data.islandbuilding());
  if (raised.BuildingLevel == 1) islandBuildings.push_back(raised);
  for (Building& building : islandBuildings) {
    if (building.BuildingID == raised.BuildingID) building.BuildingLevel = raised.BuildingLevel;
  }
  EventCenter::Broadcast<EventMsgType::IslandProp>();
  RunOnce(upgradeCallBack);
}

void UIIslandDevelopmentModel::ResReceiveIslandGold(const protoDef::resReceiveIslandGold& data) {
  isGetGold = true;
  GoldNum = data.total();
  RunOnce(goldCallBack);
  CheckGoldBarState();
}

void UIIslandDevelopmentModel::ResReceiveSkinFragments() {
  isGetSkinFragments = true;
  RunOnce(fragmentsCallBack);
  CheckPieceState();
}

void UIIslandDevelopmentModel::ResIslandBuildingReward(const protoDef::resIslandBuildingReward& data) {
  for (Building& building : islandBuildings) {
    if (std::cmp_equal(building.BuildingID, data.buildingid())) building.Reward = true;
  }
  RunOnce(IslandBuildingRewardCallBack, static_cast<int32_t>(data.diamondnum()));
}

void UIIslandDevelopmentModel::OnBuildingRewardFailed() {
  IslandBuildingRewardCallBack = nullptr;
  GetIslandInfo();
}

// The top level is its own ceiling.
void UIIslandDevelopmentModel::SetLevel(uint32_t level) {
  Level = level;
  const LevelRow* row = GetCurIslandLevelDefine();
  if (!row) return MyLog::LogError("the island has no level {0}", level);
  const LevelRow* next = GetNextIslandLevelDefine();
  CurLevelMaxExp = (next ? next : row)->Cost;
  CurProfit = row->AdditionalNum;
}

const Model::LevelRow* UIIslandDevelopmentModel::GetCurIslandLevelDefine() const { return RowOfLevel(Level); }

const Model::LevelRow* UIIslandDevelopmentModel::GetNextIslandLevelDefine() const { return RowOfLevel(Level + 1); }

std::vector<QuenmarkConfig::RewardItem> UIIslandDevelopmentModel::GetRrwards() const {
  const LevelRow* row = GetCurIslandLevelDefine();
  return row ? row->RewardItem : std::vector<QuenmarkConfig::RewardItem>();
}

std::vector<QuenmarkConfig::RewardItem> UIIslandDevelopmentModel::GetPiecesRrwards() const {
  const LevelRow* row = GetCurIslandLevelDefine();
  return row ? row->PiecesNum : std::vector<QuenmarkConfig::RewardItem>();
}

const Model::BuildingRow* UIIslandDevelopmentModel::GetCurBuildingDefine(int32_t ID, int32_t level) {
  return FindIslandBuildingRow(ConfigHelper::tableConfig->IslandBuildingLevel, ID, level);
}

const Model::BuildingRow* UIIslandDevelopmentModel::GetNextBuildingDefine(int32_t ID, int32_t level) {
  return GetCurBuildingDefine(ID, level + 1);
}

int32_t UIIslandDevelopmentModel::GetBuildingLV(int32_t ID) const {
  const auto found = std::ranges::find(islandBuildings, ID, &Building::BuildingID);
  return found == islandBuildings.end() ? 0 : found->BuildingLevel;
}

bool UIIslandDevelopmentModel::GetBuildingRewardState(int32_t typeID) const {
  const auto found = std::ranges::find(islandBuildings, typeID, &Building::BuildingID);
  return found != islandBuildings.end() && found->Reward;
}

int32_t UIIslandDevelopmentModel::GoldBars() { return SystemControl::Get<PlayerSystem>()->Player()->IslandProp; }

bool UIIslandDevelopmentModel::IsBuildingUpgrade() const {
  return std::ranges::any_of(islandBuildings, [](const Building& building) {
    const BuildingRow* next = GetNextBuildingDefine(building.BuildingID, building.BuildingLevel);
    return next && GoldBars() >= next->Cost;
  });
}
