#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "tables/ItemTables.h"
#include "tables/TokenNum.h"

namespace engine {
class Sprite;
}

// One kind of goods: an offer of the market, a purchase, or a stock in the warehouse.
struct Specialty {
  Specialty(const QuenmarkConfig::SpecialtyDefine& row, int32_t num);

  const QuenmarkConfig::SpecialtyDefine* define;
  int32_t ID;  // of its item
  int32_t LV;
  int32_t Num;             // 0 for an offer
  TokenNum PurchasePrice;  // of a stock: the average that was paid
  TokenNum Price;          // what one costs as an offer, and what one sells for as a stock
  QuenmarkConfig::DiscountType DiscountTag = QuenmarkConfig::DiscountType::Normal;
  QuenmarkConfig::MarketType MarketTag = QuenmarkConfig::MarketType::Normal;

  std::string Name() const;
  std::shared_ptr<const engine::Sprite> SpecialtySprite() const;
};
