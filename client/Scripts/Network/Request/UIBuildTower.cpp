#include "client/Scripts/Network/Request/UIBuildTower.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/friend.pb.h"

void NetWorkRequest::GetSelfTowerInfo() { SendRepeatableWithLoading(protoDef::getSelfInfo()); }

void NetWorkRequest::GetFriendTowerInfo() { SendRepeatableWithLoading(protoDef::getFriendInfo()); }

void NetWorkRequest::GetSelfBuildState() { SendRepeatable(protoDef::getSelfInfo()); }

void NetWorkRequest::GetFriendBuildState() { SendRepeatable(protoDef::getFriendInfo()); }

void NetWorkRequest::BuildTower(int32_t playerID) {
  protoDef::friendBuild request;
  request.set_friendid(static_cast<uint32_t>(playerID));
  SendWithLoading(request);
}
