#pragma once

#include <cstdint>

namespace NetWorkRequest {

void GetFlashAD();
void GetFlashADReward(uint32_t index);

}  // namespace NetWorkRequest
