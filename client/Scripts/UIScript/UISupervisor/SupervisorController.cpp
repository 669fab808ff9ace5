#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"

#include <algorithm>
#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/FrameTools/RunOnce.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/DataStructure/LoginData.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/UISupervisor.h"
#include "client/Scripts/Tools/SpineAnimationTool.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UIShowRewards/CityRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UISupervisor/UISkin/SkinController.h"
#include "client/Scripts/UIScript/UISupervisor/UISkin/UISkinView.h"
#include "client/Scripts/UIScript/UISupervisor/UISupervisorDetail/UISpvsrDetailController.h"
#include "client/Scripts/UIScript/UISupervisor/UISupervisorView.h"
#include "protocol/supervisor.pb.h"
#include "tables/FloatTools.h"

using QuenmarkConfig::RewardItem;

void SupervisorController::Init() { supervisorModel = std::make_unique<UISupervisorModel>(); }

Supervisor* SupervisorController::GetSupervisor(int32_t id) const {
  return supervisorModel ? supervisorModel->GetSupervisorByID(id) : nullptr;
}

int32_t SupervisorController::GetSupervisorIDByPieceID(int32_t pieceID) const {
  return ConfigTool::Instance().ItemTools.GetItemMapIDByItemID(pieceID);
}

std::vector<Supervisor*> SupervisorController::GetAllSupervisors() const {
  std::vector<Supervisor*> all;
  if (!supervisorModel) return all;
  for (const auto& [id, spvsr] : supervisorModel->SupervisorDic) all.push_back(spvsr.get());
  return all;
}

std::vector<Supervisor*> SupervisorController::GetAllAvailableSupervisors() const {
  std::vector<Supervisor*> available = GetAllSupervisors();
  std::erase_if(available, [](const Supervisor* spvsr) { return !spvsr->Unlocked; });
  return available;
}

std::vector<Supervisor*> SupervisorController::GetAllUnlockedSupervisors() const {
  std::vector<Supervisor*> owned = GetAllAvailableSupervisors();
  std::erase_if(owned, [](const Supervisor* spvsr) { return !spvsr->Owned(); });
  return owned;
}

bool SupervisorController::IsThereAnIdleSupervisor() const {
  return std::ranges::count(GetAllUnlockedSupervisors(), 0, &Supervisor::BuildingTypeID) > 0;
}

bool SupervisorController::IsThereAnIdleSupervisorAtEnterprise() const {
  return std::ranges::count(GetAllUnlockedSupervisors(), 0, &Supervisor::EnterpriseID) > 0;
}

bool SupervisorController::IsSupervisorMaxLevel(int32_t spvsrID) const {
  const Supervisor* spvsr = GetSupervisor(spvsrID);
  return spvsr && spvsr->Level == MaxLevel;
}

bool SupervisorController::CanThisSpvsrUpgrade(const Supervisor& spvsr) const {
  const int32_t cost = GetNextLevelUpgradeCostByIDAndLevel(spvsr.ID, spvsr.Level);
  return cost != -1 && spvsr.PieceNum >= cost;
}

bool SupervisorController::CheckTargetSpvsrUpgradeState(Supervisor& supervisor) const {
  return supervisor.CanUpgrade = CanThisSpvsrUpgrade(supervisor);
}

bool SupervisorController::HasRedDot(Supervisor& supervisor) const {
  return CheckTargetSpvsrUpgradeState(supervisor) || UISpvsrDetailModel::CanAffordSwimSuit(supervisor);
}

void SupervisorController::UpdateHasSpvsrUpgrade(Supervisor& supervisor) const {
  CheckTargetSpvsrUpgradeState(supervisor);
  supervisorModel->SetSpvsrUpgradeDotState();
}

void SupervisorController::LevelUp(const protoDef::resUpgradeSupervisor& answer) {
  SomeoneHasUpgraded = true;
  if (BeautyResult) return _beautyResultSpvsr.push_back(std::make_shared<protoDef::resUpgradeSupervisor>(answer));
  Supervisor* spvsr = GetSupervisor(static_cast<int32_t>(answer.id()));
  if (!spvsr) return;
  const auto level = static_cast<int32_t>(answer.level());
  const auto* rewards = supervisorModel->GetRewardListByIDAndLevel(spvsr->ID, level);
  if (!rewards) return MyLog::LogError("supervisor {0} has no level {1}", spvsr->ID, answer.level());

  spvsr->PieceNum = FloatTools::ToInt32(answer.fragmentnum());
  spvsr->Level = level;
  if (level == 1) EventCenter::Broadcast<EventMsgType::SpvsrActive>();
  UpgradeSupervisor(*spvsr, *rewards);
  if (supervisorView) supervisorView->Refresh();
  UpdateHasSpvsrUpgrade(*spvsr);
}

void SupervisorController::BeautyResultLevelUp() {
  BeautyResult = false;
  if (_beautyResultSpvsr.empty()) return MyLog::Log("未找到缓存结算主管，不执行升级操作.");
  for (const auto& answer : std::exchange(_beautyResultSpvsr, {})) LevelUp(*answer);
  Balances::ReadAgain();  // the answers' counts of pieces may include the result's
}

void SupervisorController::UpgradeSupervisor(Supervisor& spvsr, const std::vector<RewardItem>& rewards) {
  supervisorModel->ApplyLevel(spvsr);
  if (!std::exchange(spvsr.Unlocked, true)) EventCenter::Broadcast<EventMsgType::UnlockHiddenSpvsr>();
  PlayShortSound("role_levelup");
  GetRewards(spvsr, rewards);
  EventCenter::Broadcast<EventMsgType::SpvrUpRefreshPbGold>(spvsr.ID);
  EventCenter::Broadcast<EventMsgType::SpvsrWorkChanged>();
  EventCenter::Broadcast<EventMsgType::RefreshTotalIncome>();
}

void SupervisorController::GetRewards(const Supervisor& spvsr, const std::vector<RewardItem>& rewards) {
  const engine::Ref<engine::Node> role = SpineAnimationTool::GetSpineClone(*spvsr.aniPrefab);
  ClaimButtons claim;
  claim.normalAction = [this, role] {
    MyLog::Log("解锁页面关闭!");
    if (role) role->Destroy();
    SomeoneHasUpgraded = false;
  };
  UIShowRewardsController& popUps = UIShowRewardsController::Instance();
  constexpr auto below = ShowRewardsItemType::BottomReward;
  if (spvsr.Level == 1) {
    popUps.AddForm<UISpvsrUnlockRewards>(role, spvsr.Name, rewards, below, claim);
  } else {
    using FloatTools::StandardizedPercentValue;
    popUps.AddForm<UISpvsrUpgradeRewards>(role, ToText(spvsr.Level), StandardizedPercentValue(spvsr.ProductAddition()),
                                          StandardizedPercentValue(spvsr.EComRisk()), spvsr.Name, rewards, below,
                                          claim);
  }
  popUps.ShowForm(false);
  RunOnce(_giftSupervisorCallback);
}

void SupervisorController::GetGiftSupervisor(std::function<void()> callback) {
  _giftSupervisorCallback = std::move(callback);
  NetWorkRequest::GiftSupervisor();
}

// The pieces are left to the ledger, which reads them again once no reward waits to be claimed.
void SupervisorController::SyncWithLogin() {
  if (!supervisorModel) return;
  for (const protoDef::supervisor& listed : NetWorkRespond::LastLogin().Supervisors) {
    const Supervisor* spvsr = GetSupervisor(static_cast<int32_t>(listed.id()));
    if (!spvsr) continue;
    const Supervisor before = *spvsr;
    supervisorModel->ApplyServerRecord(listed);
    if (!before.Unlocked) EventCenter::Broadcast<EventMsgType::UnlockHiddenSpvsr>();
    if (!before.Owned()) EventCenter::Broadcast<EventMsgType::SpvsrActive>();
    if (before.Level != spvsr->Level) EventCenter::Broadcast<EventMsgType::SpvrUpRefreshPbGold>(spvsr->ID);
    if (before.skins != spvsr->skins) EventCenter::Broadcast<EventMsgType::SpvsrSkinUnlocked>();
    if (before.CurSkinId != spvsr->CurSkinId) EventCenter::Broadcast<EventMsgType::SpvsrSkinChanged>(spvsr->ID);
  }
  Buildings().SyncSupervisors();
  supervisorModel->SetSpvsrUpgradeDotState();
  if (supervisorView) supervisorView->Refresh();
  UISpvsrDetailController::Instance().RefreshDetailView();
  if (UISkinView* wardrobe = SkinController::Instance().SkinView) wardrobe->Redraw();
}

void SupervisorController::AddPieceToSupervisorByPieceID(int32_t pieceID, int32_t count) {
  AddPieceToSupervisor(GetSupervisorIDByPieceID(pieceID), count, false);
}

void SupervisorController::AddPieceToSupervisor(int32_t id, int32_t count, bool show) {
  Supervisor* spvsr = GetSupervisor(id);
  if (!spvsr) return;
  if (spvsr->Level >= MaxLevel) return Message::PushKey("LevelMax");
  MyLog::Log("祭司{0}增加碎片{1}", spvsr->Name, count);
  spvsr->PieceNum = static_cast<int32_t>(std::clamp<int64_t>(int64_t{spvsr->PieceNum} + count, 0, INT32_MAX));
  MyLog::LogColor(FormatText("主管碎片奖励{0}，{1}", spvsr->Level, CanThisSpvsrUpgrade(*spvsr)), DebugColorType::Cyan);
  if (show) ShowRewardPopUp<UIGetSpvsrRewards>(RewardItemList{{spvsr->PieceID, count}});
  UpdateHasSpvsrUpgrade(*spvsr);
  RedrawForms();
}

void SupervisorController::SetPieceNumByPieceID(int32_t pieceID, int32_t count) {
  Supervisor* spvsr = GetSupervisorByPieceID(pieceID);
  if (!spvsr || spvsr->Level >= MaxLevel || spvsr->PieceNum == count) return;
  spvsr->PieceNum = count;
  UpdateHasSpvsrUpgrade(*spvsr);
  RedrawForms();
}

void SupervisorController::UnlockSkin(int32_t skinID) {
  if (!supervisorModel) return;
  Supervisor* spvsr = GetSupervisor(supervisorModel->GetSpvsrIDBySkinID(skinID));
  if (spvsr) supervisorModel->UnlockSKin(*spvsr, skinID);
}

void SupervisorController::RemoveSupervisorFromProductBuilding(int32_t id) {
  Supervisor* spvsr = GetSupervisor(id);
  if (!spvsr) return MyLog::LogError("没有获取到该祭司，ID为{0}", id);
  spvsr->BuildingTypeID = 0;
}

void SupervisorController::RefreshSupervisorView() {
  if (supervisorView) supervisorView->ResetScrollViewData();
}

UISpvsrCharacter* SupervisorController::GetUISpvsrCharacterByID(int32_t spvsrID) const {
  return supervisorView ? supervisorView->GetUISpvsrCharacterByID(spvsrID) : nullptr;
}

void SupervisorController::RedrawForms() const {
  if (supervisorView && supervisorView->ActiveAndEnabled()) supervisorView->UpdateScrollViews();
  UISpvsrDetailController::Instance().RefreshDetailView();
}

void SupervisorController::AddRewardItemList(std::vector<RewardItem>& originList, std::vector<RewardItem>& addedList) {
  std::erase_if(addedList, [&](const RewardItem& added) {
    const auto same = std::ranges::find(originList, added.ItemID, &RewardItem::ItemID);
    if (same == originList.end()) return false;
    same->ItemNumber += added.ItemNumber;
    return true;
  });
  originList.insert(originList.end(), addedList.begin(), addedList.end());
}
