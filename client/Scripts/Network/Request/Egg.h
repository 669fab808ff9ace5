#pragma once

namespace NetWorkRequest {

void GetEggInfo();
void GetEggIncubation();
void GetEggReward();

}  // namespace NetWorkRequest
