#pragma once

#include "tables/ItemTables.h"

// The arithmetic of trading that client and server must agree on. Factors are cut to two decimals.
namespace QuenmarkConfig {

class TableConfig;

// The row of a market move; null for `Normal`, and when the table has none.
const MarketQuotationDefine* FindMarketMove(const TableConfig& tables, MarketType move);
bool IsRise(MarketType move);

// What a good's `Price` and `Sellprice` are multiplied by; 1 for a type without a row.
double OfferFactor(const TableConfig& tables, DiscountType discount);
double SellFactor(const TableConfig& tables, MarketType move);

// The room of a warehouse whose capacity is lifted by this fraction.
int32_t LiftedCapacity(int32_t capacity, float lift);

}  // namespace QuenmarkConfig
