#include "client/Scripts/Network/Request/Rune.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/rune.pb.h"

void NetWorkRequest::GetRuneInfo() { SendRepeatable(protoDef::getRuneInfo()); }

void NetWorkRequest::GetRuneComplete(uint32_t order) {
  protoDef::runeComplete request;
  request.set_order(order);
  Send(request);
}
