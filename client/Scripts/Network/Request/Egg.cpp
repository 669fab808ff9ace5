#include "client/Scripts/Network/Request/Egg.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/egg.pb.h"

void NetWorkRequest::GetEggInfo() { SendRepeatable(protoDef::getEggInfo()); }

void NetWorkRequest::GetEggIncubation() { SendWithLoading(protoDef::eggIncubation()); }

void NetWorkRequest::GetEggReward() { SendWithLoading(protoDef::eggReward()); }
