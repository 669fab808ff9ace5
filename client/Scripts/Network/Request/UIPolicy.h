#pragma once

#include <cstdint>

namespace NetWorkRequest {

void PolicyBuy(uint32_t policyID);
void SecretShopBuy(uint32_t secretShopItemID, uint32_t number);  // `number` counts pieces, not purchases

}  // namespace NetWorkRequest
