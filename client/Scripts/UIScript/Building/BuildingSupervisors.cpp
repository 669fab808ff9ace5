#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/Building/UIBuilding/UIProductBuilding.h"
#include "client/Scripts/UIScript/FeatureHooks.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "client/Scripts/UIScript/UISupervisor/IdentityType.h"
#include "tables/FloatTools.h"

void BuildingController::ShowUISupervisor(int32_t buildingTypeId) const {
  UIManager::Instance().ShowUIForms("UISupervisorView", buildingTypeId, IdentityType::Building);
}

void BuildingController::ShowUIRemoveSupervisor(int32_t buildingTypeId) const {
  UIManager::Instance().ShowUIForms("UIRemoveSupervisor", buildingTypeId);
}

void BuildingController::SetSuperVisor(int32_t buildingTypeId, const BuildingSupervisor& supervisor) const {
  ProductBuildingModel* model = GetPbModelByTypeId(buildingTypeId);
  if (!model) return;
  model->SetSupervisor(supervisor.ID);
  Timer::Register(nullptr, 0.5f, [this, buildingTypeId] {
    if (auto* view = GetUiPbViewByTypeId(buildingTypeId)) view->SetSupervisorView();
  });
  EventCenter::Broadcast<EventMsgType::SpvsrWorkChanged>();
  Message::Push(Localization::Get("ProductionRaised", GetPbNameByTypeId(buildingTypeId),
                                  FloatTools::StandardizedPercentValue(supervisor.ProductAddition)));
  const UIProductBuilding* view = GetUiPbViewByTypeId(buildingTypeId);
  UIBackGround* city = BackGroundController::Instance().uiBackGround;
  if (view && city) city->PlayBuildingSpver(view->parentRectTransform()->AnchoredPosition());
}

void BuildingController::RemoveSupervisor(int32_t buildingTypeId) const {
  ProductBuildingModel* model = GetPbModelByTypeId(buildingTypeId);
  if (!model) return;
  FeatureHooks::Instance().removeSupervisorFromProductBuilding(model->supervisorId);
  model->RemoveSupervisor();
  if (auto* view = GetUiPbViewByTypeId(buildingTypeId)) view->RemoveSupervisorView();
}

const BuildingSupervisor* BuildingController::GetSupervisorbySprvsrID(int32_t supervisorId) const {
  return supervisorId ? FeatureHooks::Instance().getSupervisor(supervisorId) : nullptr;
}

const BuildingSupervisor* BuildingController::GetPbModelSpvrByTypeId(int32_t buildingTypeId) const {
  const ProductBuildingModel* model = GetPbModelByTypeId(buildingTypeId);
  return model ? GetSupervisorbySprvsrID(model->supervisorId) : nullptr;
}

const BuildingSupervisor* BuildingController::GetPbModelSpvrById(int32_t buildId) const {
  return GetPbModelSpvrByTypeId(GetBuildTypeIdById(buildId));
}
