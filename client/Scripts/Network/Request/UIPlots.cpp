#include "client/Scripts/Network/Request/UIPlots.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/mainTask.pb.h"

namespace NetWorkRequest {

void CompleteMainTask(uint32_t taskID) {
  protoDef::completeMainTask request;
  request.set_taskid(taskID);
  SendWithLoading(request);
}

void GetMainTask() { Send(protoDef::getMainTask()); }

}  // namespace NetWorkRequest
