/*
 * Turns a market move or a special offer into a price factor, by finding its row in
 * MarketQuotation and adding or subtracting the rate. Capacity lifts go through the same cut to
 * two decimals.
 */
#include "tables/MarketRules.h"

#include <algorithm>

#include "tables/FloatTools.h"
#include "tables/TableConfig.h"

namespace QuenmarkConfig {

// The sum is a double, which picks the overload that cuts down: a change of 0.125 gives 1.12 and
// one of -0.125 gives 0.87.
static double FactorOfChange(float change) { return FloatTools::ConverToDouble(1.0 + change, 2); }

const MarketQuotationDefine* FindMarketMove(const TableConfig& tables, MarketType move) {
  const auto row = std::ranges::find_if(tables.MarketQuotation, [&](const MarketQuotationDefine& row) {
    return row.DiscountMark == MarketMark::QuotationMark && row.MarketDisType == move;
  });
  // Both null cases are settled first, so end() is never dereferenced. The result points into the
  // table and must not outlive it.
  return move == MarketType::Normal || row == tables.MarketQuotation.end() ? nullptr : &*row;
}

bool IsRise(MarketType move) { return move == MarketType::Rise_0 || move == MarketType::Rise_1; }

double OfferFactor(const TableConfig& tables, DiscountType discount) {
  const auto row = std::ranges::find(tables.MarketQuotation, discount, &MarketQuotationDefine::SpecDisType);
  // A row whose offer type is unset also holds Normal, so a match for Normal says nothing and its
  // rate must not count.
  if (discount == DiscountType::Normal || row == tables.MarketQuotation.end()) return 1;
  const bool isDearer = discount == DiscountType::Increase_0 || discount == DiscountType::Increase_1;
  return FactorOfChange(isDearer ? row->DiscountRate : -row->DiscountRate);
}

double SellFactor(const TableConfig& tables, MarketType move) {
  const MarketQuotationDefine* row = FindMarketMove(tables, move);
  return row ? FactorOfChange(IsRise(move) ? row->DiscountRate : -row->DiscountRate) : 1;
}

// The factor is cut before it multiplies: 1000 lifted by 0.125 gives 1000 * 1.12 = 1120, not 1125.
int32_t LiftedCapacity(int32_t capacity, float lift) { return FloatTools::ToInt32(capacity * FactorOfChange(lift)); }

}  // namespace QuenmarkConfig
