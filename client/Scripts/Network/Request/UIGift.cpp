#include "client/Scripts/Network/Request/UIGift.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/timeGift.pb.h"

void NetWorkRequest::GetGift() { SendRepeatableWithLoading(protoDef::getTimeGift()); }
void NetWorkRequest::GetGiftRewards() { SendWithLoading(protoDef::receiveTimeGift()); }
void NetWorkRequest::SkipTimeGift() { SendRepeatable(protoDef::skipTimeGift()); }
