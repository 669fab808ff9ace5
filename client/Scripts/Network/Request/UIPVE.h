#pragma once

#include <cstdint>

namespace NetWorkRequest {

void GetPveInfo();  // the last stage that was cleared
void PveChallenge(int32_t order, int32_t spvsrID);
void GetPveRewards();  // the map rewards that were claimed
void PveReward(int32_t pveID);

}  // namespace NetWorkRequest
