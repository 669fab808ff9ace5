#pragma once

#include <cstdint>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorInfo/UISupervisorBase.h"

// Asks whether a building's supervisor is to go off duty. It is opened with the building's type id, and after a yes
// stays open until the server has answered.
class UIRemoveSupervisor : public UISupervisorBase {
 public:
  engine::Ref<MyButton> cancelBtn;
  engine::Ref<MyButton> confirmBtn;
  engine::Ref<MyButton> CloseBtn;

  void Awake() override;
  void SetViewToControl() override;
  void Refresh() override;

 private:
  int32_t dataId = 0;
};

class RemoveSupervisorController : public BaseController<RemoveSupervisorController> {
 public:
  engine::Ref<::UIRemoveSupervisor> UIRemoveSupervisor;  // from its first opening on

  void RemoveBuildingSupervisor(int32_t buildingTypeID) const;  // applies the server's answer
  void CloseDialog() const;                                     // if it is open
};
