#include "client/Scripts/Network/Request/UIFriend.h"

#include "client/Scripts/Network/NetWorkRequest.h"
#include "protocol/friend.pb.h"

template <class Request>
static Request AboutFriend(int32_t friendID) {
  Request request;
  request.set_friendid(static_cast<uint32_t>(friendID));
  return request;
}

void NetWorkRequest::GetFriendApplies() { SendRepeatableWithLoading(protoDef::getFriendApplies()); }

void NetWorkRequest::FriendApply(int32_t friendID, const std::string& remark) {
  auto request = AboutFriend<protoDef::friendApply>(friendID);
  request.set_remark(remark);
  SendWithLoading(request);
}

void NetWorkRequest::ConfirmFriendApply(int32_t friendID) {
  SendWithLoading(AboutFriend<protoDef::confirmFriendApply>(friendID));
}

void NetWorkRequest::RefuseFriendApply(int32_t friendID) {
  SendWithLoading(AboutFriend<protoDef::rejectFriendApply>(friendID));
}

void NetWorkRequest::FriendDelete(int32_t friendID) { SendWithLoading(AboutFriend<protoDef::friendDelete>(friendID)); }
