#pragma once

#include <cstdint>

namespace NetWorkRequest {

void PVPGetChallengeInfo();  // points and challenges, at any GDP
void PVPInit();              // the player enters the ladder; also brings the last season's result, once
void PVPStopTime();          // its answer opens the ladder
void PVPTop();
void PVPIntegralReward(int32_t integralID);
void PVPGetTarget();  // its answer opens the challenge window
void PVPPK(uint32_t rivalID);
void GetPKLog();
void PVPRevenge(uint32_t logID);
void PVPAD();  // buys a challenge

}  // namespace NetWorkRequest
