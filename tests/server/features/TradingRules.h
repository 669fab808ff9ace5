#pragma once

#include "protocol/eCommerce.pb.h"
#include "server/features/Building.h"
#include "server/features/UISupervisor.h"
#include "tables/ItemTables.h"
#include "tests/server/Rules.h"

// A village with a farm and a warehouse of 50 places. The farm's good is always offered at 60 and sells for 75, unless
// a test gives a quotation a probability.
class TradingRules : public Rules {
 protected:
  static constexpr uint32_t farm = 11000;
  static constexpr uint32_t shop = 18000;
  static constexpr uint32_t good = 111001;
  static constexpr int32_t host = 2;
  static constexpr uint64_t purse = 100'000;

  TradingRules() {
    for (auto& row : tables.MarketQuotation) row.Probability = 0;
    BeginTrading();
  }

  void BeginTrading() {
    Begin(Village::New);
    player.items = {{Player::Gold, purse}, {Player::Diamond, 100}};
    Buildings()[farm].level = Buildings()[shop].level = 1;
    SetSupervisorLevel(context(), host, 1);
  }
  std::map<uint32_t, server::Building>& Buildings() { return player.Get<server::City>().buildings; }
  protoDef::resGetECommerceGoods Goods() { return Ask<protoDef::resGetECommerceGoods>(protoDef::getECommerceGoods()); }
  uint32_t Stock() {
    const auto goods = Goods();
    return goods.warehouse_size() ? goods.warehouse(0).number() : 0;
  }

  static protoDef::eCommerceBuy Buy(uint32_t number, uint32_t item = good, uint32_t discount = 0) {
    protoDef::eCommerceBuy request;
    request.set_itemid(item);
    request.set_number(number);
    request.set_discounttype(discount);
    return request;
  }
};
