#include "client/Scripts/UIScript/UILive/LiveController.h"

#include "engine/app/Settings.h"

static constexpr const char* hostSetting = "SupervisorID";

int32_t LiveController::GetSupervisorId() const { return engine::Settings::GetInt(hostSetting); }

void LiveController::ChangeSupervisor(int32_t supervisorId) { engine::Settings::SetInt(hostSetting, supervisorId); }
