#pragma once

#include <cstdint>

namespace NetWorkRequest {

void GetVIPInfo();
void StoreBuy(uint32_t itemID, uint32_t number);
void VipBuy();
void VipDailyReward();

}  // namespace NetWorkRequest
