#include "client/Scripts/UIScript/UIPVE/UIPVEModel.h"

#include <algorithm>
#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/FrameTools/RunOnce.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/Request/UIPVE.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UISupervisor/Supervisor.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "client/Scripts/UIScript/UITraining/UITrainingController.h"
#include "engine/app/Settings.h"
#include "engine/base/Math.h"
#include "tables/BattleTables.h"
#include "tables/CommonTables.h"
#include "tables/GeneralTables.h"

namespace {

using QuenmarkConfig::ModuleType;
using QuenmarkConfig::PVEDefine;
using QuenmarkConfig::PVETypeDefine;

constexpr const char* supervisorKey = "PVESupervisorID";

}  // namespace

UIPVEModel::UIPVEModel() {
  EventCenter::AddListener<EventMsgType::GDPChange, &UIPVEModel::CheckChallengeDot>(this);
  EventCenter::AddListener<EventMsgType::TrainingRedDot, &UIPVEModel::CheckTrainingDot>(this);
  EventCenter::AddListener<EventMsgType::ArenaChanged, &UIPVEModel::CheckArenaDot>(this);
}

const PVEDefine* UIPVEModel::GetShownConfig() const {
  const auto& stages = ConfigHelper::tableConfig->PVE;
  return pveData.isDone && !stages.empty() ? &stages.back() : CurDefine;
}

std::vector<const PVEDefine*> UIPVEModel::GetConfigs() const {
  std::vector<const PVEDefine*> stages;
  for (const PVEDefine& stage : ConfigHelper::tableConfig->PVE) {
    if (CurDefine && stage.TypeID == CurDefine->TypeID) stages.push_back(&stage);
  }
  return stages;
}

const PVETypeDefine* UIPVEModel::GetPVETypeConfig(int32_t typeID) {
  return ConfigHelper::tableConfig->GetPVETypeByTypeID(typeID);
}

const PVETypeDefine* UIPVEModel::GetCurPVETypeConfig() const {
  const PVEDefine* stage = GetShownConfig();
  return stage ? GetPVETypeConfig(stage->TypeID) : nullptr;
}

void UIPVEModel::UpdateCurPointID() {
  ++pveData.Order;
  UpdatePVEData();
  if (pveData.isDone) MyLog::LogColor("PVE全部挑战完成", DebugColorType::Blue);
}

void UIPVEModel::UpdatePVEData() {
  pveData.isDone = pveData.Order > std::ssize(ConfigHelper::tableConfig->PVE);
  CurDefine = pveData.isDone ? nullptr : ConfigHelper::tableConfig->GetPVEByOrder(pveData.Order);
  CheckChallengeDot();
}

void UIPVEModel::SetSpvsrID(int32_t id) {
  pveData.spvsrID = id;
  if (engine::Settings::GetInt(supervisorKey) != id) engine::Settings::SetInt(supervisorKey, id);
  CheckChallengeDot();
}

const Supervisor* UIPVEModel::supervisor() const {
  const Supervisor* chosen = spvsrID() > 0 ? SupervisorController::Instance().GetSupervisor(spvsrID()) : nullptr;
  return chosen && chosen->Owned() ? chosen : nullptr;
}

float UIPVEModel::PveGDPAddition() const {
  const Supervisor* chosen = supervisor();
  return chosen ? chosen->GdpAddition() : 0;
}

void UIPVEModel::GetPveInfo(CallBack callBack) {
  GetPveInfoCallBack = std::move(callBack);
  NetWorkRequest::GetPveInfo();
}

void UIPVEModel::ResGetPveInfo(uint32_t lastCleared) {
  pveData.Order = engine::ToInteger<int32_t>(lastCleared + 1.0);
  UpdatePVEData();
  SetSpvsrID(engine::Settings::GetInt(supervisorKey));
  RunOnce(GetPveInfoCallBack);
}

void UIPVEModel::PveChallenge(CallBack callBack) {
  PveChallengeCallBack = std::move(callBack);
  NetWorkRequest::PveChallenge(pveData.Order, pveData.spvsrID);
}

void UIPVEModel::ResPveChallenge() { RunOnce(PveChallengeCallBack); }

void UIPVEModel::GetPveRewards(CallBack callBack) {
  GetPveRewardsCallBack = std::move(callBack);
  NetWorkRequest::GetPveRewards();
}

void UIPVEModel::ResGetPveRewards(std::set<int32_t> received) {
  GetRewardsIDList = std::move(received);
  RunOnce(GetPveRewardsCallBack);
}

void UIPVEModel::PveReward(int32_t pveID, CallBack callBack) {
  PveRewardCallBack = std::move(callBack);
  NetWorkRequest::PveReward(pveID);
}

void UIPVEModel::ResPveReward() { RunOnce(PveRewardCallBack); }

void UIPVEModel::CheckChallengeDot() {
  if (!CurDefine) return MenuController::Instance().SetDot(ModuleType::PVEChallenge, false);
  const auto* player = SystemControl::Get<PlayerSystem>();
  if (player->GetGdp() < ConfigHelper::General(QuenmarkConfig::GeneralType::UnlockPVE).String_Arg0) return;
  MenuController::Instance().SetDot(ModuleType::PVEChallenge, player->GetPower() >= CurDefine->Power);
}

void UIPVEModel::CheckTrainingDot() {
  MenuController::Instance().SetDot(ModuleType::PVETraining, UITrainingController::Instance().model.IsFinishTraining());
}

void UIPVEModel::CheckArenaDot() {
  const auto* player = SystemControl::Get<PlayerSystem>();
  const auto* first = ConfigHelper::tableConfig->GetArenaById(1);
  const bool isOpen = first && player->GetGdp() >= ConvertTokenTools::UlongConverToTokenNum(first->Unlock);
  MenuController::Instance().SetDot(ModuleType::Arena, isOpen && player->Player()->ArenaNum > 0);
}
