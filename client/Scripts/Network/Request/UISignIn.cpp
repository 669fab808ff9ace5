#include "client/Scripts/Network/Request/UISignIn.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/signIn.pb.h"

void NetWorkRequest::GetSignIn() {
  MyLog::Log("获取签到状态");
  SendRepeatable(protoDef::getSignIn());
}
void NetWorkRequest::SetSignIn() { SendWithLoading(protoDef::signIn()); }
