#pragma once

#include <cstdint>

namespace NetWorkRequest {

void GetIslandInfo();
void GetReceiveIslandGold();
void GetReceiveSkinFragments();
void SetIslandBuildingUpgrade(int32_t buildingID);  // builds it too
void IslandBuildingReward(int32_t buildingID);

}  // namespace NetWorkRequest
