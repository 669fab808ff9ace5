#pragma once

#include <cstdint>
#include <string>

namespace NetWorkRequest {

void GetFriendApplies();
void FriendApply(int32_t friendID, const std::string& remark);
void ConfirmFriendApply(int32_t friendID);
void RefuseFriendApply(int32_t friendID);
void FriendDelete(int32_t friendID);

}  // namespace NetWorkRequest
