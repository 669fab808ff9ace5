#include "client/Scripts/Network/Request/UIPlots.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/mainTask.pb.h"

void NetWorkRequest::CompleteMainTask(uint32_t taskID) {
  protoDef::completeMainTask request;
  request.set_taskid(taskID);
  SendWithLoading(request);
}

void NetWorkRequest::GetMainTask() { Send(protoDef::getMainTask()); }
