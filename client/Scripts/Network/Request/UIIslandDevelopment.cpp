#include "client/Scripts/Network/Request/UIIslandDevelopment.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/island.pb.h"

void NetWorkRequest::GetIslandInfo() { SendRepeatable(protoDef::getIslandInfo()); }

void NetWorkRequest::GetReceiveIslandGold() { SendWithLoading(protoDef::receiveIslandGold()); }

void NetWorkRequest::GetReceiveSkinFragments() { SendWithLoading(protoDef::receiveSkinFragments()); }

void NetWorkRequest::SetIslandBuildingUpgrade(int32_t buildingID) {
  protoDef::islandBuildingUpgrade request;
  request.set_buildingid(buildingID);
  SendWithLoading(request);
}

void NetWorkRequest::IslandBuildingReward(int32_t buildingID) {
  protoDef::islandBuildingReward request;
  request.set_buildingid(buildingID);
  Send(request);
}
