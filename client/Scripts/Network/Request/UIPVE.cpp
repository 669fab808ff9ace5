#include "client/Scripts/Network/Request/UIPVE.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/pve.pb.h"

void NetWorkRequest::GetPveInfo() { SendRepeatable(protoDef::getPveInfo()); }

void NetWorkRequest::PveChallenge(int32_t order, int32_t spvsrID) {
  protoDef::pveChallenge request;
  request.set_order(static_cast<uint32_t>(order));
  request.set_supervisorid(static_cast<uint32_t>(spvsrID));
  SendWithLoading(request);
}

void NetWorkRequest::GetPveRewards() { SendRepeatableWithLoading(protoDef::getPveRewards()); }

void NetWorkRequest::PveReward(int32_t pveID) {
  protoDef::pveReward request;
  request.set_pveid(static_cast<uint32_t>(pveID));
  SendWithLoading(request);
}
