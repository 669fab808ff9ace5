#include "client/Scripts/Network/Request/UIPlots.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/mainTask.pb.h"

void NetWorkRequest::CompleteMainTask(uint32_t taskID) {
  protoDef::completeMainTask request;
  request.set_taskid(taskID);
  SendRepeatableWithLoading(request);
}

void NetWorkRequest::GetMainTask() { SendRepeatable(protoDef::getMainTask()); }
