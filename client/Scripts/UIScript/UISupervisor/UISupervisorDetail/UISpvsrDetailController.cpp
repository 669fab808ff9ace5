#include "client/Scripts/UIScript/UISupervisor/UISupervisorDetail/UISpvsrDetailController.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "client/Scripts/UIScript/UISupervisor/UISupervisorDetail/UISpvsrDetailView.h"

void UISpvsrDetailController::RefreshDetailView() const {
  if (spvsrView && spvsrView->ActiveAndEnabled()) spvsrView->Refresh();
}

void UISpvsrDetailController::SetSpvsrToProductBuilding(int32_t buildingTypeID, int32_t spvsrID) const {
  MyLog::Log("{0}{1}{2}{3}", Localization::Get("Supervisor"), spvsrID, Localization::Get("WorkAt"), buildingTypeID);
  const BuildingController& city = Buildings();
  Supervisor* spvsr = SupervisorController::Instance().GetSupervisor(spvsrID);
  if (!spvsr || !city.GetPbModelByTypeId(buildingTypeID)) return;
  if (spvsr->BuildingTypeID != 0) city.RemoveSupervisor(spvsr->BuildingTypeID);
  if (city.GetPbModelSpvrByTypeId(buildingTypeID)) city.RemoveSupervisor(buildingTypeID);
  spvsr->BuildingTypeID = buildingTypeID;
  city.SetSuperVisor(buildingTypeID, *spvsr);
  EventCenter::Broadcast<EventMsgType::RefreshTotalIncome>();
}

std::vector<int32_t> UISpvsrDetailController::GetLevelsByID(int32_t id) const {
  return SupervisorController::Instance().supervisorModel->GetLevelsByID(id);
}

std::vector<float> UISpvsrDetailController::GetAdditionsByID(int32_t id) const {
  return SupervisorController::Instance().supervisorModel->GetAdditionsByID(id);
}

std::vector<float> UISpvsrDetailController::GetRisksByID(int32_t id) const {
  return SupervisorController::Instance().supervisorModel->GetRisksByID(id);
}

int32_t UISpvsrDetailController::GetDiamondCostByIDAndLevel(int32_t id, int32_t level) const {
  return SupervisorController::Instance().GetDiamondCostByIDAndLevel(id, level);
}
