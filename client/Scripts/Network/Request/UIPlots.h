#pragma once

#include <cstdint>

namespace NetWorkRequest {

void CompleteMainTask(uint32_t taskID);
void GetMainTask();  // the last one that was completed

}  // namespace NetWorkRequest
