#pragma once

#include <cstdint>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"

// Live selling: who hosts the shows.
class LiveController : public BaseController<LiveController> {
 public:
  // The host, which the device remembers; 0 for nobody.
  int32_t GetSupervisorId() const;
  void ChangeSupervisor(int32_t supervisorId);
};
