#include "client/Scripts/Network/Request/UITraining.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/training.pb.h"

void NetWorkRequest::GetTraining() { SendRepeatable(protoDef::getTraining()); }

void NetWorkRequest::StartTraining(int32_t trainingID, int32_t buildingID) {
  protoDef::startTraining request;
  request.set_trainingid(trainingID);
  request.set_buildingid(buildingID);
  SendWithLoading(request);
}

void NetWorkRequest::SettleTraining(int32_t trainingID) {
  protoDef::settleTraining request;
  request.set_trainingid(trainingID);
  SendWithLoading(request);
}
