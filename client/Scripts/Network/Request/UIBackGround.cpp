#include "client/Scripts/Network/Request/UIBackGround.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/hideTask.pb.h"

void NetWorkRequest::HideTaskReward() { SendWithLoading(protoDef::hideTaskReward()); }
