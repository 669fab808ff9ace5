#include "client/Scripts/Network/NetWorkRequest.h"

#include "client/Scripts/Network/NetWorkMgr.h"

static void HandToNetwork(const google::protobuf::Message& request, SendOptions options) {
  if (NetWorkMgr* network = NetWorkMgr::Instance()) network->SendToServer(request, options);
}

void NetWorkRequest::Send(const google::protobuf::Message& request) { HandToNetwork(request, {}); }

void NetWorkRequest::SendWithLoading(const google::protobuf::Message& request) {
  HandToNetwork(request, {.isShowLoading = true});
}

void NetWorkRequest::SendRepeatable(const google::protobuf::Message& request) {
  HandToNetwork(request, {.isRepeatable = true});
}

void NetWorkRequest::SendRepeatableWithLoading(const google::protobuf::Message& request) {
  HandToNetwork(request, {.isShowLoading = true, .isRepeatable = true});
}
