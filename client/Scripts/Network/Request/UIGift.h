#pragma once

namespace NetWorkRequest {

void GetGift();
void GetGiftRewards();
void SkipTimeGift();

}  // namespace NetWorkRequest
