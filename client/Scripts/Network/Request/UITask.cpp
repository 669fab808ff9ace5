#include "client/Scripts/Network/Request/UITask.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/dailyTask.pb.h"

void NetWorkRequest::GetDailyTask() { SendRepeatableWithLoading(protoDef::getDailyTask()); }
void NetWorkRequest::RenewDailyTask() { SendRepeatable(protoDef::getDailyTask()); }

void NetWorkRequest::CompleteDailyTask(int32_t taskType) {
  protoDef::completeDailyTask request;
  request.set_tasktype(static_cast<uint32_t>(taskType));
  SendWithLoading(request);
}

void NetWorkRequest::CompleteAllDailyTask(bool AD) {
  protoDef::completeAllDailyTask request;
  request.set_ad(AD);
  SendWithLoading(request);
}
