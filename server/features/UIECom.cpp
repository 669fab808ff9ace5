#include "server/features/UIECom.h"

#include <algorithm>
#include <cmath>

#include "protocol/eCommerce.pb.h"
#include "server/features/Building.h"
#include "server/features/Rewards.h"
#include "server/features/UILive.h"
#include "server/player/Random.h"
#include "server/player/Village.h"
#include "tables/BuildingTables.h"
#include "tables/GeneralTables.h"
#include "tables/MarketRules.h"
#include "tables/ServiceTables.h"
#include "tables/TableConfig.h"

namespace server {

using QuenmarkConfig::AdsInfoType;
using QuenmarkConfig::DiscountType;
using QuenmarkConfig::MarketMark;
using QuenmarkConfig::MarketType;

namespace {

constexpr size_t offersPerMarket = 4;

struct MarketOffer {
  int32_t item = 0;
  DiscountType discount = DiscountType::Normal;
  bool operator==(const MarketOffer&) const = default;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(MarketOffer, item, discount)
};

struct WarehouseStock {
  int32_t item = 0;
  uint32_t number = 0;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(WarehouseStock, item, number)
};

struct Market {
  static constexpr const char* saveName = "market";
  std::vector<MarketOffer> offers;
  std::vector<MarketOffer> offersBefore;  // the purchase dialog stays open over a refresh
  std::map<int32_t, MarketType> moves;    // by item, without `Normal`
  std::vector<WarehouseStock> warehouse;  // in the order of arrival
  double expires = 0;                     // both Unix time
  double liftEnds = 0;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Market, offers, offersBefore, moves, warehouse, expires, liftEnds)

  void Store(int32_t item, uint32_t number) {
    auto stock = std::ranges::find(warehouse, item, &WarehouseStock::item);
    if (stock == warehouse.end()) stock = warehouse.insert(stock, {item});
    stock->number += number;
  }
};

}  // namespace

static const QuenmarkConfig::GeneralDefine& MarketSettings(const Context& context) {
  return context.General(QuenmarkConfig::GeneralType::ECom);
}

static const QuenmarkConfig::EComBuildingDefine* EComBuildingRow(Context& context) {
  for (const auto& [type, building] : context.player.Get<City>().buildings) {
    if (const auto* row = context.tables.GetEComBuildingById(static_cast<int32_t>(type + building.level))) return row;
  }
  return nullptr;
}

bool RequireEComBuilding(Context& context) {
  const bool isBuilt = EComBuildingRow(context);
  if (!isBuilt) context.Refuse(protoDef::buildingNotUnlock, "the e-commerce building");
  return isBuilt;
}

// Rounded down. Factors have two decimals, so this is exact.
static uint64_t GoldOfGoods(int32_t price, uint64_t number, double factor) {
  return static_cast<uint64_t>(price) * number * std::lround(factor * 100) / 100;
}

static uint64_t SaleValue(Context& context, int32_t item, uint64_t number) {
  const auto* row = context.tables.GetSpecialtyByItemID(item);
  const auto& moves = context.player.Get<Market>().moves;
  const MarketType move = moves.contains(item) ? moves.at(item) : MarketType::Normal;
  return row ? GoldOfGoods(row->Sellprice, number, SellFactor(context.tables, move)) : 0;
}

uint64_t StockWorth(Context& context) {
  uint64_t worth = 0;
  for (const auto& [item, number] : context.player.Get<Market>().warehouse) worth += SaleValue(context, item, number);
  return worth;
}

void EmptyWarehouse(Context& context) { context.player.Get<Market>().warehouse.clear(); }

static int64_t FreeWarehouseRoom(Context& context) {
  const Market& market = context.player.Get<Market>();
  const float lift = context.tables.GetAdvertiseById(AdsInfoType::EComCapacity)->Arg0;
  int64_t room =
      QuenmarkConfig::LiftedCapacity(EComBuildingRow(context)->Capacity, context.now < market.liftEnds ? lift : 0);
  for (const WarehouseStock& stock : market.warehouse) room -= stock.number;
  return room;
}

// The goods of the production buildings at their present stage.
static std::vector<int32_t> CityGoods(Context& context) {
  std::vector<int32_t> goods;
  for (const auto& [type, building] : context.player.Get<City>().buildings) {
    const auto row = std::ranges::find(context.tables.Specialty, static_cast<int32_t>(type + building.level),
                                       &QuenmarkConfig::SpecialtyDefine::BuildingID);
    if (row != context.tables.Specialty.end()) goods.push_back(row->ItemID);
  }
  return goods;
}

// Null with the probability that the rows of this mark leave over.
static const QuenmarkConfig::MarketQuotationDefine* DrawQuotation(const Context& context, MarketMark mark) {
  double roll = Random::Between(0, 1);
  for (const auto& row : context.tables.MarketQuotation) {
    if (row.DiscountMark == mark && (roll -= row.Probability) < 0) return &row;
  }
  return nullptr;
}

static void DrawMarket(Context& context) {
  Market& market = context.player.Get<Market>();
  std::vector<int32_t> goods = CityGoods(context);
  Random::Shuffle(goods);
  goods.resize(std::min(goods.size(), offersPerMarket));

  market.offersBefore = std::exchange(market.offers, {});
  for (const int32_t item : goods) {
    const auto* row = DrawQuotation(context, MarketMark::SpecMark);
    market.offers.push_back({item, row ? row->SpecDisType : DiscountType::Normal});
  }

  for (const WarehouseStock& stock : market.warehouse) {
    if (!std::ranges::count(goods, stock.item)) goods.push_back(stock.item);
  }
  market.moves.clear();
  for (const int32_t item : goods) {
    if (const auto* row = DrawQuotation(context, MarketMark::QuotationMark)) market.moves[item] = row->MarketDisType;
  }
  market.expires = context.now + MarketSettings(context).Int_Arg0;
}

static protoDef::resGetECommerceGoods DescribeMarket(Context& context) {
  const Market& market = context.player.Get<Market>();
  protoDef::resGetECommerceGoods answer;
  for (const auto& [item, discount] : market.offers) {
    protoDef::eCommerceGoods& offer = *answer.add_goods();
    offer.set_itemid(item);
    offer.set_discounttype(static_cast<uint32_t>(discount));
  }
  for (const auto& [item, move] : market.moves) {
    protoDef::eCommerceMarket& quote = *answer.add_quotes();
    quote.set_itemid(item);
    quote.set_markettype(static_cast<uint32_t>(move));
  }
  for (const auto& [item, number] : market.warehouse) {
    protoDef::warehouseGood& stock = *answer.add_warehouse();
    stock.set_itemid(item);
    stock.set_number(number);
    stock.set_price(SaleValue(context, item, 1));
  }
  answer.set_nextrefreshseconds(context.SecondsUntil(market.expires));
  answer.set_adcapacityseconds(context.SecondsUntil(market.liftEnds));
  return answer;
}

static void GetECommerceGoods(Context& context, const protoDef::getECommerceGoods&) {
  if (!RequireEComBuilding(context)) return;
  Market& market = context.player.Get<Market>();
  context.Limit(market.expires, MarketSettings(context).Int_Arg0);
  context.Limit(market.liftEnds, MarketSettings(context).Int_Arg4);
  if (context.now >= market.expires) DrawMarket(context);
  context.Send(DescribeMarket(context));
}

static void ECommerceAdRefresh(Context& context, const protoDef::eCommerceAdRefresh&) {
  if (!RequireEComBuilding(context) || !PayAction(context, AdsInfoType::RefreshSpecialty)) return;
  DrawMarket(context);
  protoDef::resECommerceAdRefresh answer;
  *answer.mutable_refresh() = DescribeMarket(context);
  context.Send(answer);
}

static void ECommerceBuy(Context& context, const protoDef::eCommerceBuy& request) {
  if (!RequireEComBuilding(context)) return;
  Market& market = context.player.Get<Market>();
  const MarketOffer offer{static_cast<int32_t>(request.itemid()), static_cast<DiscountType>(request.discounttype())};
  const auto* row = context.tables.GetSpecialtyByItemID(offer.item);
  const bool isOffered = std::ranges::count(market.offers, offer) || std::ranges::count(market.offersBefore, offer);
  if (!row || !isOffered || request.number() < 1) return context.Refuse(protoDef::paramError, "no such offer");
  if (request.number() > FreeWarehouseRoom(context)) return context.Refuse(protoDef::eComCapacityLimit);
  const uint64_t cost = GoldOfGoods(row->Price, request.number(), OfferFactor(context.tables, offer.discount));
  if (!Pay(context, Player::Gold, static_cast<int64_t>(cost))) return;

  market.Store(offer.item, request.number());
  DropRunningShow(context);
  protoDef::resECommerceBuy answer;
  for (const auto& [item, number] : market.warehouse) {
    protoDef::resItem& stock = *answer.add_warehouse();
    stock.set_id(item);
    stock.set_number(number);
  }
  context.Send(answer);
  SendCoin(context);  // the client has taken fractions of gold
}

static void ECommerceAdCapacity(Context& context, const protoDef::eCommerceAdCapacity&) {
  if (!RequireEComBuilding(context)) return;
  Market& market = context.player.Get<Market>();
  if (context.now < market.liftEnds) return context.Refuse(protoDef::eComCapacityLimit, "lifted already");
  if (!PayAction(context, AdsInfoType::WarehouseCapacity)) return;
  market.liftEnds = context.now + MarketSettings(context).Int_Arg4;
  protoDef::resECommerceAdCapacity answer;
  answer.set_adcapacityseconds(context.SecondsUntil(market.liftEnds));
  context.Send(answer);
}

static const Answers tradingAnswers{GetECommerceGoods, ECommerceAdRefresh, ECommerceBuy, ECommerceAdCapacity};

static void PrepareWarehouse(Context& context, Village) {
  for (const int32_t item : CityGoods(context)) context.player.Get<Market>().Store(item, 30);
}
static const VillageShare warehouseShare(Village::Late, PrepareWarehouse);

}  // namespace server
