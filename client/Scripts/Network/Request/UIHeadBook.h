#pragma once

#include <cstdint>

namespace NetWorkRequest {

void GetAchievementBook();
void RenewAchievementBook();  // the same with the loading view, so that nothing is claimed from the old book
void AchievementBookReward(int32_t buildingID, int32_t buildingLevel);

}  // namespace NetWorkRequest
