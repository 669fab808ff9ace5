#include "client/Scripts/Network/Request/UISupervisor.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/supervisor.pb.h"

void NetWorkRequest::UpGradeSupervisor(int32_t id) {
  protoDef::upgradeSupervisor request;
  request.set_id(id);
  SendWithLoading(request);
}

void NetWorkRequest::UnlockSupervisorSkin(int32_t spvsrID, int32_t skinID) {
  protoDef::unlockSupervisorSkin request;
  request.set_id(spvsrID);
  request.set_skintypeid(skinID);
  SendWithLoading(request);
}

void NetWorkRequest::SetSupervisorSkin(int32_t spvsrID, int32_t skinID) {
  protoDef::setSupervisorSkin request;
  request.set_id(spvsrID);
  request.set_skintypeid(skinID);
  SendWithLoading(request);
}

void NetWorkRequest::GiftSupervisor() { SendRepeatable(protoDef::GiftSupervisor()); }
