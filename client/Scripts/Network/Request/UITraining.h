#pragma once

#include <cstdint>

namespace NetWorkRequest {

void GetTraining();
// `trainingID` is the ground, `buildingID` the type of the pet's building.
void StartTraining(int32_t trainingID, int32_t buildingID);
void SettleTraining(int32_t trainingID);

}  // namespace NetWorkRequest
