#include "client/Scripts/UIScript/UIFriend/FriendController.h"

#include "client/Scripts/Network/Request/UIFriend.h"
#include "client/Scripts/UIScript/UIFriend/UIFriend.h"

bool FriendController::IsViewShown() const { return IsShown(uiFriend); }

void FriendController::DeleteFriendRequest(int32_t id) const { NetWorkRequest::FriendDelete(id); }

void FriendController::ConfirmFriendRequest(int32_t id, bool confirm) const {
  if (confirm) return NetWorkRequest::ConfirmFriendApply(id);
  NetWorkRequest::RefuseFriendApply(id);
}
