#include <set>

#include "tables/ItemTables.h"
#include "tests/server/features/TradingRules.h"

using QuenmarkConfig::DiscountType;
using QuenmarkConfig::MarketType;

TEST_F(Rules, AMarketLastsUntilItExpiresOrAnotherIsBought) {
  Begin(Village::Late);
  const auto market = [&] {
    auto goods = Ask<protoDef::resGetECommerceGoods>(protoDef::getECommerceGoods());
    goods.clear_nextrefreshseconds();
    return goods;
  };
  const auto first = market();
  std::set<uint32_t> offered;
  for (const auto& offer : first.goods()) {
    offered.insert(offer.itemid());
    EXPECT_EQ(tables.GetSpecialtyByItemID(static_cast<int32_t>(offer.itemid()))->Level, 11) << "the top stage";
  }
  EXPECT_EQ(offered.size(), 4);

  Wait(298.5);
  Restart();
  EXPECT_EQ(Ask<protoDef::resGetECommerceGoods>(protoDef::getECommerceGoods()).nextrefreshseconds(), 2);
  EXPECT_EQ(market().DebugString(), first.DebugString());
  Wait(2);
  const auto second = market();
  EXPECT_NE(second.DebugString(), first.DebugString());

  Wait(100);
  const uint64_t diamonds = player.Count(Player::Diamond);
  EXPECT_EQ(Ask<protoDef::resECommerceAdRefresh>(protoDef::eCommerceAdRefresh()).refresh().nextrefreshseconds(), 300);
  EXPECT_NE(market().DebugString(), second.DebugString());
  EXPECT_EQ(player.Count(Player::Diamond), diamonds - 1);
}

TEST_F(TradingRules, APurchaseNeedsAnOfferRoomAndGold) {
  const struct {
    const char* what;
    protoDef::eCommerceBuy request;
    uint64_t gold;
    std::optional<protoDef::errCode> refusal;
  } cases[] = {
      {"nothing", Buy(0), purse, protoDef::paramError},
      {"a good that isn't offered", Buy(1, good + 1), purse, protoDef::paramError},
      {"a discount that isn't offered", Buy(1, good, 4), purse, protoDef::paramError},
      {"one too many", Buy(51), purse, protoDef::eComCapacityLimit},
      {"the largest number", Buy(UINT32_MAX), purse, protoDef::eComCapacityLimit},
      {"one gold short", Buy(50), 2999, protoDef::coinNotEnough},
      {"just enough", Buy(50), 3000, Granted},
  };
  Goods();
  for (const auto& [what, request, gold, refusal] : cases) {
    player.items[Player::Gold] = gold;
    EXPECT_EQ(Refusal(request), refusal) << what;
    EXPECT_EQ(player.Count(Player::Gold), refusal ? gold : 0) << what;
    EXPECT_EQ(Stock(), refusal ? 0 : 50) << what;
  }
}

TEST_F(TradingRules, PricesFollowDiscountAndMarketAndAnOfferOutlastsOneRefresh) {
  for (auto& row : tables.MarketQuotation) {
    row.Probability = row.SpecDisType == DiscountType::Discount_0 || row.MarketDisType == MarketType::Rise_1;
  }
  ASSERT_EQ(Goods().goods(0).discounttype(), 3);
  EXPECT_TRUE(Send(Buy(7, good, 3)).Find<protoDef::resCoin>());
  EXPECT_EQ(player.Count(Player::Gold), purse - 365) << "7 x 60 x 0.87, rounded down";

  Buildings()[farm].level = 2;
  Send(protoDef::eCommerceAdRefresh());
  const auto goods = Goods();
  EXPECT_EQ(goods.goods(0).itemid(), good + 1);
  EXPECT_EQ(goods.warehouse(0).price(), 112) << "a stored good moves too: 75 x 1.5";
  EXPECT_EQ(Refusal(Buy(1, good, 3)), Granted);
  Send(protoDef::eCommerceAdRefresh());
  EXPECT_EQ(Refusal(Buy(1, good, 3)), protoDef::paramError);
}

TEST_F(TradingRules, ALiftMakesRoomForAWhileAndItsStockStays) {
  Goods();
  EXPECT_EQ(Ask<protoDef::resECommerceAdCapacity>(protoDef::eCommerceAdCapacity()).adcapacityseconds(), 900);
  EXPECT_EQ(Refusal(protoDef::eCommerceAdCapacity()), protoDef::eComCapacityLimit);
  EXPECT_EQ(player.Count(Player::Diamond), 97);
  EXPECT_EQ(Refusal(Buy(76)), protoDef::eComCapacityLimit);
  EXPECT_EQ(Refusal(Buy(74)), Granted);
  Wait(900);
  EXPECT_EQ(Stock(), 74);
  EXPECT_EQ(Refusal(Buy(1)), protoDef::eComCapacityLimit);
  player.items[Player::Diamond] = 2;
  EXPECT_EQ(Refusal(protoDef::eCommerceAdCapacity()), protoDef::itemNotEnough);
}

TEST_F(TradingRules, NothingWorksWithoutTheBuilding) {
  Buildings().erase(shop);
  const auto isRefused = [&](const auto&... requests) {
    return ((Refusal(requests) == protoDef::buildingNotUnlock) && ...);
  };
  using namespace protoDef;
  EXPECT_TRUE(isRefused(getECommerceGoods(), Buy(1), eCommerceAdRefresh(), eCommerceAdCapacity()));
  EXPECT_TRUE(isRefused(getECommerceCount(), eCommerceAddCount(), eCommerceBringGoodsStart(),
                        eCommerceBringGoodsGiveGift(), eCommerceBringGoodsAd(), eCommerceBringGoodsSettle(),
                        eCommerceBringGoodsRecoverDamages()));
}
