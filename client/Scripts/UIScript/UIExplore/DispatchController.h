#pragma once

#include <cstdint>
#include <memory>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UIExplore/ExplorerModel.h"
#include "engine/base/Object.h"

class UIDispatch;

// The explorers who are chosen for the next team.
class DispatchModel : public BaseModel {
 public:
  ExplorerList DispatchBeastIDLst;  // in the order of their choosing

  bool IsDispath(const std::shared_ptr<Explorer>& explorer) const;
  // What they add together; 0.25 is 25%.
  float GoldEarnings() const { return SumAdditions(0, DispatchBeastIDLst, QuenmarkConfig::ExplorerType::Gold); }
  float DiamondEarnings() const { return SumAdditions(0, DispatchBeastIDLst, QuenmarkConfig::ExplorerType::Diamonds); }
};

// Chooses a team among the free explorers, by hand or automatically.
class DispatchController : public BaseController<DispatchController> {
 public:
  engine::Ref<::UIDispatch> UIDispatch;  // null until it is first opened
  ::DispatchModel DispatchModel;

  void Init();

  int32_t DispatchMaxValue() const { return dispatchMaxValue; }
  int32_t ChoseMemberCount() const { return static_cast<int32_t>(DispatchModel.DispatchBeastIDLst.size()); }
  bool IsLock() const { return ChoseMemberCount() >= dispatchMaxValue; }  // the team is full

  void ClearDispathSign() { DispatchModel.DispatchBeastIDLst.clear(); }
  void ToggleMember(const std::shared_ptr<Explorer>& explorer);  // a full team takes nobody more
  void SetAutoChoseMemberData();                                 // the first free ones replace the choice

 private:
  int32_t dispatchMaxValue = 0;
};
