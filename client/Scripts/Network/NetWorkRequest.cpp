#include "client/Scripts/Network/NetWorkRequest.h"

#include "client/Scripts/Network/NetWorkMgr.h"

void NetWorkRequest::Send(const google::protobuf::Message& request) {
  if (NetWorkMgr* network = NetWorkMgr::Instance()) network->SendToServer(request, false);
}

void NetWorkRequest::SendWithLoading(const google::protobuf::Message& request) {
  if (NetWorkMgr* network = NetWorkMgr::Instance()) network->SendToServer(request, true);
}
