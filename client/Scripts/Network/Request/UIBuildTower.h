#pragma once

#include <cstdint>

namespace NetWorkRequest {

// These two show their answer.
void GetSelfTowerInfo();
void GetFriendTowerInfo();
// The same messages as silent probes, which only renew the red dots and the helps left.
void GetSelfBuildState();
void GetFriendBuildState();
// With the player's own id it builds, with a friend's it helps.
void BuildTower(int32_t playerID);

}  // namespace NetWorkRequest
