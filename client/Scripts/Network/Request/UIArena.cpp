#include "client/Scripts/Network/Request/UIArena.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEController.h"
#include "protocol/arena.pb.h"

void NetWorkRequest::ArenaStart(uint32_t stage) {
  protoDef::arenaStart request;
  request.set_stage(stage);
  SendWithLoading(request);
}

void NetWorkRequest::ArenaChallenge() {
  protoDef::arenaChallenge request;
  request.set_supervisorid(static_cast<uint32_t>(UIPVEController::Instance().model->spvsrID()));
  SendWithLoading(request);
}

void NetWorkRequest::ArenaSettle() { SendRepeatableWithLoading(protoDef::arenaSettle()); }

void NetWorkRequest::ArenaMaxTimes() { SendRepeatable(protoDef::arenaMaxTimes()); }
