#pragma once

#include <cstdint>
#include <memory>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UILive/LiveModel.h"
#include "engine/base/Object.h"

class Supervisor;
class UILive;
class UILivePreparation;
class UILiveResult;
namespace QuenmarkConfig {
struct RiskDefine;
}

// Live selling: a supervisor sells the whole warehouse in a show, at a risk that the player chooses.
class LiveController : public BaseController<LiveController> {
 public:
  engine::Ref<UILivePreparation> uiLivePreparation;
  engine::Ref<UILive> uiLive;
  engine::Ref<UILiveResult> uiLiveResult;
  std::unique_ptr<LiveModel> liveModel;  // null until the e-commerce building stands

  void Init();
  bool IsBusy() const;  // a show runs, or its result is on the screen

  // The host, whom the device remembers; the first owned supervisor takes the place of one that isn't owned. 0 and null
  // while the player has nobody. These three work without the building.
  int32_t GetSupervisorId();
  Supervisor* GetSupervisor();
  void ChangeSupervisor(int32_t supervisorId);

  static const QuenmarkConfig::RiskDefine* GetRiskTemplateById(int32_t riskId);  // null, and an error, without its row
  void ChangeRiskId(int32_t riskId);
  bool StartLive() const;  // whether a show may start; a toast says why not
  void ResetData();        // no risk is chosen any more

 private:
  int32_t GetDefaultSupervisor() const;
};
