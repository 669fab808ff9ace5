#pragma once

#include <cstdint>

// Buildings are named by the id of their type.
namespace NetWorkRequest {

void GetBuildingData();
void UpdateBuilding(int32_t buildingID, uint32_t updateCount);  // so many stars
void UpgradeBuilding(int32_t buildingTypeID);                   // a new building, stage or level
void BuildingOnDuty(int32_t buildingTypeID, int32_t supervisorID);
void CollectCoins(int32_t buildingID);

}  // namespace NetWorkRequest
