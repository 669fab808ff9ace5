/*
 * Keeps the choices made before a live show, its host and its risk, and tells whether a show or
 * its result is still up. The host is stored in the device settings and checked against the
 * unlocked supervisors whenever it is read. The risk lives in the model that Init creates.
 * StartLive only reports whether a risk has been chosen, and leaves the start to its caller.
 */
#include "client/Scripts/UIScript/UILive/LiveController.h"

#include <algorithm>

#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/UIScript/UILive/UILivePreparation.h"
#include "client/Scripts/UIScript/UILive/UILiveResult.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UISupervisor/Supervisor.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "engine/app/Settings.h"
#include "engine/scene/Node.h"

static constexpr const char* hostSetting = "SupervisorID";

void LiveController::Init() { liveModel = std::make_unique<LiveModel>(); }

bool LiveController::IsBusy() const {
  return (liveModel && liveModel->IsLiving()) || (uiLiveResult && uiLiveResult->node->ActiveSelf());
}

int32_t LiveController::GetDefaultSupervisor() const {
  const auto owned = SupervisorController::Instance().GetAllUnlockedSupervisors();
  if (owned.empty()) MyLog::Log("没有祭司解锁");
  // 0 stands for no host, and GetSupervisor turns it into null.
  return owned.empty() ? 0 : owned.front()->ID;
}

int32_t LiveController::GetSupervisorId() {
  const int32_t stored = engine::Settings::GetInt(hostSetting);
  const auto owned = SupervisorController::Instance().GetAllUnlockedSupervisors();
  if (std::ranges::count(owned, stored, &Supervisor::ID)) return stored;
  // The roster may still be on its way, so nobody never replaces the player's choice.
  const int32_t host = GetDefaultSupervisor();
  if (host) engine::Settings::SetInt(hostSetting, host);
  return host;
}

Supervisor* LiveController::GetSupervisor() {
  const int32_t id = GetSupervisorId();
  return id ? SupervisorController::Instance().GetSupervisor(id) : nullptr;
}

void LiveController::ChangeSupervisor(int32_t supervisorId) {
  // The ID is not checked here, since GetSupervisorId does that on reading. It is stored before
  // the view is told, so a view that reads it back gets the new host.
  engine::Settings::SetInt(hostSetting, supervisorId);
  if (uiLivePreparation) uiLivePreparation->ChangedSupervisor();
}

const QuenmarkConfig::RiskDefine* LiveController::GetRiskTemplateById(int32_t riskId) {
  const auto* row = ConfigHelper::tableConfig->GetRiskById(riskId);
  if (!row) MyLog::LogError("GetRiskById failed, Id: {0}", riskId);
  return row;
}

void LiveController::ChangeRiskId(int32_t riskId) {
  // Before Init there is no model, and the choice is dropped silently.
  if (liveModel) liveModel->curRiskId = riskId;
}

bool LiveController::StartLive() const {
  const bool isRiskChosen = liveModel && liveModel->curRiskId != LiveModel::noRisk;
  if (!isRiskChosen) Message::PushKey("SelectRevenue");
  return isRiskChosen;
}

void LiveController::ResetData() { ChangeRiskId(LiveModel::noRisk); }
