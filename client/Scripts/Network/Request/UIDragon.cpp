#include "client/Scripts/Network/Request/UIDragon.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/flashAd.pb.h"

void NetWorkRequest::GetFlashAD() { SendRepeatableWithLoading(protoDef::getFlashAD()); }

void NetWorkRequest::GetFlashADReward(uint32_t index) {
  protoDef::flashADReward request;
  request.set_index(index);
  SendWithLoading(request);
}
