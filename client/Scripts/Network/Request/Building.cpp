#include "client/Scripts/Network/Request/Building.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/building.pb.h"

void NetWorkRequest::GetBuildingData() { SendRepeatable(protoDef::getBuildings()); }

void NetWorkRequest::UpdateBuilding(int32_t buildingID, uint32_t updateCount) {
  protoDef::updateBuilding request;
  request.set_buildingid(buildingID);
  request.set_updatecount(updateCount);
  Send(request);
}

void NetWorkRequest::UpgradeBuilding(int32_t buildingTypeID) {
  protoDef::upgradeBuilding request;
  request.set_buildingid(buildingTypeID);
  SendWithLoading(request);
}

void NetWorkRequest::BuildingOnDuty(int32_t buildingTypeID, int32_t supervisorID) {
  protoDef::buildingOnDuty request;
  request.set_buildingid(buildingTypeID);
  request.set_supervisorid(supervisorID);
  SendWithLoading(request);
}

void NetWorkRequest::CollectCoins(int32_t buildingID) {
  protoDef::collectCoins request;
  request.set_buildingid(buildingID);
  SendWithLoading(request);
}
