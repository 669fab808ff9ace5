#pragma once

#include <cstdint>

namespace NetWorkRequest {

void GetDailyTask();    // each answer but the first of a run opens the task window
void RenewDailyTask();  // the same without the loading view
void CompleteDailyTask(int32_t taskType);
void CompleteAllDailyTask(bool AD);  // claims the chest

}  // namespace NetWorkRequest
