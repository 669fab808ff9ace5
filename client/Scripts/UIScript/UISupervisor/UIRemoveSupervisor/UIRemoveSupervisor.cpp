/*
 * Asks for confirmation before a supervisor leaves a building and applies the removal once it is
 * granted. Refresh finds the supervisor through the building's type id, and the confirm button
 * sends only the request. RemoveBuildingSupervisor then changes the building data, tells the
 * listeners and closes the dialog.
 */
#include "client/Scripts/UIScript/UISupervisor/UIRemoveSupervisor/UIRemoveSupervisor.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/Network/Request/Building.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "engine/scene/Type.h"

COMPONENT(UIRemoveSupervisor, UISupervisorBase, FIELD(cancelBtn), FIELD(confirmBtn), FIELD(CloseBtn))

void UIRemoveSupervisor::Awake() {
  UISupervisorBase::Awake();
  UIUtils::ButtonAddListener(cancelBtn, [this] { CloseUIBase(); });
  UIUtils::ButtonAddListener(CloseBtn, [this] { CloseUIBase(); });
  // `dataId` is read at the press, so this one listener serves every opening.
  UIUtils::ButtonAddListener(confirmBtn, [this] { NetWorkRequest::BuildingOnDuty(dataId, ConstDefine::NoSupervisor); });
}

void UIRemoveSupervisor::SetViewToControl() { RemoveSupervisorController::Instance().UIRemoveSupervisor = this; }

void UIRemoveSupervisor::Refresh() {
  if (const auto* buildingTypeID = Data<int32_t>()) {
    dataId = *buildingTypeID;
  } else {
    MyLog::LogError("打开卸下按钮时应传入ID");
  }
  Supervisor* onDuty = Buildings().GetPbModelSpvrByTypeId(dataId);
  if (!onDuty) return MyLog::LogError("移除主管时，主管ID 为空！");
  ShowSupervisor(*onDuty);
}

void RemoveSupervisorController::RemoveBuildingSupervisor(int32_t buildingTypeID) const {
  // The data changes before the broadcasts, so that listeners already read the building without
  // its supervisor.
  Buildings().RemoveSupervisor(buildingTypeID);
  EventCenter::Broadcast<EventMsgType::SpvsrWorkChanged>();
  EventCenter::Broadcast<EventMsgType::RefreshTotalIncome>();
  CloseDialog();
}

void RemoveSupervisorController::CloseDialog() const {
  // The reference outlives the closing of the form, so being set doesn't mean being open.
  if (UIRemoveSupervisor && UIRemoveSupervisor->ActiveAndEnabled()) UIRemoveSupervisor->CloseBase();
}
