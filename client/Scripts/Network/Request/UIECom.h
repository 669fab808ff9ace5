#pragma once

#include <cstdint>

namespace QuenmarkConfig {
enum class DiscountType : int32_t;
}

namespace NetWorkRequest {

void GetEComGoods();
void RenewEComGoods();  // the same without the loading view
void EcomBuy(int32_t itemID, int32_t number, QuenmarkConfig::DiscountType type);
void EcomAdRefresh();   // a new market, for diamonds
void EcomAdCapacity();  // a larger warehouse for a while, for diamonds

void GetEcomCount();  // the live shows that are left
void EcomAddCount();  // one more, for diamonds

}  // namespace NetWorkRequest
