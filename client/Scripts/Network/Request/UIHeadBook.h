#pragma once

#include <cstdint>

namespace NetWorkRequest {

void GetAchievementBook();
void AchievementBookReward(int32_t buildingID, int32_t buildingLevel);

}  // namespace NetWorkRequest
