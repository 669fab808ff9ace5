#include "client/Scripts/Network/Request/UIPVP.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/pvp.pb.h"

void NetWorkRequest::PVPGetChallengeInfo() { SendRepeatable(protoDef::pvpGetChallengeInfo()); }
void NetWorkRequest::PVPInit() { SendRepeatableWithLoading(protoDef::pvpInit()); }
void NetWorkRequest::PVPStopTime() { SendRepeatableWithLoading(protoDef::pvpStopTime()); }
void NetWorkRequest::PVPTop() { SendRepeatableWithLoading(protoDef::pvpTop()); }
void NetWorkRequest::PVPGetTarget() { SendRepeatableWithLoading(protoDef::pvpGetTarget()); }
void NetWorkRequest::GetPKLog() { SendRepeatableWithLoading(protoDef::pvpGetLog()); }
void NetWorkRequest::PVPAD() { SendWithLoading(protoDef::pvpAD()); }

void NetWorkRequest::PVPIntegralReward(int32_t integralID) {
  protoDef::pvpIntegralReward request;
  request.set_index(static_cast<uint32_t>(integralID));
  SendWithLoading(request);
}

void NetWorkRequest::PVPPK(uint32_t rivalID) {
  protoDef::pvpPK request;
  request.set_recipientmark(rivalID);
  SendWithLoading(request);
}

void NetWorkRequest::PVPRevenge(uint32_t logID) {
  protoDef::pvpRevenge request;
  request.set_logid(logID);
  SendWithLoading(request);
}
