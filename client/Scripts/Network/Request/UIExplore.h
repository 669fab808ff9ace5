#pragma once

#include <cstdint>
#include <vector>

namespace NetWorkRequest {

void GetExploreInfo();
void HireExploreMember();
void upgradeExploreMember(uint32_t memberID);
void FireExploreMember(uint32_t memberID);
void StartExplore(uint32_t teamID, const std::vector<uint32_t>& teamMembers);
void SettleExplore(uint32_t teamID, bool diamond);  // with `diamond` before the time is up

}  // namespace NetWorkRequest
