#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "client/FrameWork/FrameTools/Singleton/Singleton.h"
#include "client/Scripts/UIScript/UISupervisor/UISupervisorDetail/UISpvsrDetailModel.h"
#include "engine/base/Object.h"

class UISpvsrDetailView;

// The controller of the detail form. It also applies the server's answer that puts a supervisor to work.
class UISpvsrDetailController : public Singleton<UISpvsrDetailController> {
 public:
  std::unique_ptr<UISpvsrDetailModel> spvsrModel;
  engine::Ref<UISpvsrDetailView> spvsrView;  // from its first opening on

  void Init() { spvsrModel = std::make_unique<UISpvsrDetailModel>(); }
  void SetModelId(int32_t id) { spvsrModel->SetSpvsrID(id); }  // before the form is opened
  void RefreshDetailView() const;                              // if it is open

  // The supervisor leaves its former building, and whoever worked in the new one is released.
  void SetSpvsrToProductBuilding(int32_t buildingTypeID, int32_t spvsrID) const;

  std::vector<int32_t> GetLevelsByID(int32_t id) const;
  std::vector<float> GetAdditionsByID(int32_t id) const;
  std::vector<float> GetRisksByID(int32_t id) const;
  int32_t GetDiamondCostByIDAndLevel(int32_t id, int32_t level) const;
};
