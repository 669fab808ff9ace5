#pragma once

#include <cstdint>

namespace NetWorkRequest {

void GetHideTask();                     // its answer has no handler: the login tells the same
void ProgressHideTask();                // the figure was found
void CompleteHideTask(int32_t taskID);  // claims the stage

}  // namespace NetWorkRequest
