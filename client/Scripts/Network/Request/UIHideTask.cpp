#include "client/Scripts/Network/Request/UIHideTask.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/hideTask.pb.h"

void NetWorkRequest::GetHideTask() { SendRepeatable(protoDef::getHideTask()); }

void NetWorkRequest::ProgressHideTask() { SendWithLoading(protoDef::progressHideTask()); }

void NetWorkRequest::CompleteHideTask(int32_t taskID) {
  protoDef::completeHideTask request;
  request.set_taskid(static_cast<uint32_t>(taskID));
  SendWithLoading(request);
}
