#pragma once

namespace NetWorkRequest {

void HideTaskReward();  // what the statue gives today

}  // namespace NetWorkRequest
