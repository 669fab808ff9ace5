/*
 * Puts supervisors into production buildings and takes them out, keeping model, view and the rest
 * of the game in step. The model changes first, which recomputes its income factor, and only then
 * are views redrawn and events broadcast, so listeners read the new state. SyncSupervisors does
 * this for all production buildings at once, from the list of unlocked supervisors. Buildings are
 * named by type id here, which stays the same through their stages.
 */
#include <algorithm>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/Building/UIBuilding/UIProductBuilding.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UISupervisor/IdentityType.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "tables/FloatTools.h"

void BuildingController::ShowUISupervisor(int32_t buildingTypeId) const {
  UIManager::Instance().ShowUIForms("UISupervisorView", buildingTypeId, IdentityType::Building);
}

void BuildingController::ShowUIRemoveSupervisor(int32_t buildingTypeId) const {
  UIManager::Instance().ShowUIForms("UIRemoveSupervisor", buildingTypeId);
}

void BuildingController::SetSuperVisor(int32_t buildingTypeId, const Supervisor& supervisor) const {
  ProductBuildingModel* model = GetPbModelByTypeId(buildingTypeId);
  if (!model) return;
  model->SetSupervisor(supervisor.ID);
  // The view follows half a second after the model. It is looked up again when the timer fires,
  // because the one standing now may be gone by then.
  Timer::Register(nullptr, 0.5f, [this, buildingTypeId] {
    if (auto* view = GetUiPbViewByTypeId(buildingTypeId)) view->SetSupervisorView();
  });
  EventCenter::Broadcast<EventMsgType::SpvsrWorkChanged>();
  Message::PushKey("ProductionRaised", GetPbNameByTypeId(buildingTypeId),
                   FloatTools::StandardizedPercentValue(supervisor.ProductAddition()));
  const UIProductBuilding* view = GetUiPbViewByTypeId(buildingTypeId);
  UIBackGround* city = BackGroundController::Instance().uiBackGround;
  // The effect plays at the building's place in the city, so it needs both views; the assignment
  // itself holds without them.
  if (view && city) city->PlayBuildingSpver(view->parentRectTransform()->AnchoredPosition());
}

void BuildingController::RemoveSupervisor(int32_t buildingTypeId) const {
  ProductBuildingModel* model = GetPbModelByTypeId(buildingTypeId);
  if (!model) return;
  // Must come before the model's own RemoveSupervisor, which sets `supervisorId` to 0 and so loses
  // whom to release.
  if (model->supervisorId) SupervisorController::Instance().RemoveSupervisorFromProductBuilding(model->supervisorId);
  model->RemoveSupervisor();
  if (auto* view = GetUiPbViewByTypeId(buildingTypeId)) view->RemoveSupervisorView();
}

void BuildingController::SyncSupervisors() const {
  const std::vector<Supervisor*> roster = SupervisorController::Instance().GetAllUnlockedSupervisors();
  for (const auto& model : DicPbModels()) {
    // The supervisor's own BuildingTypeID decides. If the model holds 7 but nobody on the list
    // names this building, `id` is 0 and the building is emptied.
    const auto onDuty = std::ranges::find(roster, model->buildTypeId(), &Supervisor::BuildingTypeID);
    const int32_t id = onDuty == roster.end() ? 0 : (*onDuty)->ID;
    // Unchanged buildings are skipped and not redrawn.
    if (id == model->supervisorId) continue;
    model->SetSupervisor(id);
    if (auto* view = GetUiPbViewByTypeId(model->buildTypeId())) view->SetSupervisorView();
  }
  // Both events go out once after the loop, when all models are up to date, even if nothing
  // changed.
  EventCenter::Broadcast<EventMsgType::SpvsrWorkChanged>();
  EventCenter::Broadcast<EventMsgType::RefreshTotalIncome>();
}

Supervisor* BuildingController::GetSupervisorbySprvsrID(int32_t supervisorId) const {
  // An id of 0 means nobody is on duty, so it is answered without asking the other controller.
  return supervisorId ? SupervisorController::Instance().GetSupervisor(supervisorId) : nullptr;
}

Supervisor* BuildingController::GetPbModelSpvrByTypeId(int32_t buildingTypeId) const {
  const ProductBuildingModel* model = GetPbModelByTypeId(buildingTypeId);
  return model ? GetSupervisorbySprvsrID(model->supervisorId) : nullptr;
}

Supervisor* BuildingController::GetPbModelSpvrById(int32_t buildId) const {
  return GetPbModelSpvrByTypeId(GetBuildTypeIdById(buildId));
}
