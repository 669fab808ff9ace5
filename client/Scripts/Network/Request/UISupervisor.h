#pragma once

#include <cstdint>

namespace NetWorkRequest {

void UpGradeSupervisor(int32_t id);
void UnlockSupervisorSkin(int32_t spvsrID, int32_t skinID);
void SetSupervisorSkin(int32_t spvsrID, int32_t skinID);
void GiftSupervisor();  // the gift arrives as a level-up

}  // namespace NetWorkRequest
