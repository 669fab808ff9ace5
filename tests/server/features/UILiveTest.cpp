#include "protocol/rune.pb.h"
#include "tables/ItemTables.h"
#include "tables/SupervisorTables.h"
#include "tables/TaskTables.h"
#include "tests/server/features/TradingRules.h"

namespace {

class LiveRules : public TradingRules {
 protected:
  static constexpr uint32_t highRisk = 1;
  static constexpr uint64_t worth = 40 * 75;

  void StockUp() {
    Goods();
    ASSERT_EQ(Refusal(Buy(40)), Granted);
  }
  // A show at high risk whose outcome is certain.
  void StartShow(bool succeeds) {
    tables.Risk.front().RiskDegree = succeeds ? 0 : 1;
    for (auto& level : tables.SupervisorLevel) level.EComRisk = 0;
    StockUp();
    ASSERT_EQ(Refusal(Start()), Granted);
  }
  protoDef::resECommerceBringGoodsSettle Settle() {
    return Ask<protoDef::resECommerceBringGoodsSettle>(protoDef::eCommerceBringGoodsSettle());
  }
  void PlayShows(int number) {
    for (int i = 0; i < number; ++i) {
      StartShow(true);
      Settle();
    }
  }
  // With the seconds until the next one comes back.
  using Shows = std::pair<uint32_t, uint32_t>;
  Shows ShowsLeft() {
    const auto answer = Ask<protoDef::resGetECommerceCount>(protoDef::getECommerceCount());
    return {answer.count(), answer.recoverseconds()};
  }
  uint32_t RuneProgress() {
    const auto runes = Ask<protoDef::resGetRuneInfo>(protoDef::getRuneInfo());
    for (const auto& rune : runes.info()) {
      if (rune.order() == static_cast<uint32_t>(QuenmarkConfig::RuneType::ECom)) return rune.schedule();
    }
    return 0;
  }

  static protoDef::eCommerceBringGoodsStart Start(uint32_t risk = highRisk, uint32_t supervisor = host) {
    protoDef::eCommerceBringGoodsStart request;
    request.set_riskid(risk);
    request.set_supervisorid(supervisor);
    return request;
  }
  static protoDef::eCommerceBringGoodsGiveGift Gift(uint32_t item) {
    protoDef::eCommerceBringGoodsGiveGift request;
    request.set_giftid(item);
    return request;
  }
  static protoDef::eCommerceBringGoodsAd Boost(bool diamond) {
    protoDef::eCommerceBringGoodsAd request;
    request.set_diamond(diamond);
    return request;
  }
};

}  // namespace

TEST_F(LiveRules, AStartNeedsStockAHostAndARisk) {
  EXPECT_EQ(Refusal(Start()), protoDef::paramError);
  StockUp();
  EXPECT_EQ(Refusal(Start(highRisk, host + 1)), protoDef::supervisorNotExist);
  EXPECT_EQ(Refusal(Start(4)), protoDef::paramError);
  EXPECT_EQ(Refusal(Boost(false)), protoDef::paramError);
  EXPECT_EQ(Refusal(protoDef::eCommerceBringGoodsSettle()), protoDef::paramError);
}

TEST_F(LiveRules, HostGiftsAndOneBoostRaiseTheChance) {
  for (auto& level : tables.SupervisorLevel) level.EComRisk = 0.04f;
  player.items[6004] = 2;
  StockUp();
  EXPECT_EQ(Refusal(Gift(6004)), protoDef::paramError) << "before the start";
  EXPECT_FLOAT_EQ(Ask<protoDef::resECommerceBringGoodsStart>(Start()).risk(), 0.54f);
  EXPECT_EQ(Refusal(Gift(6001)), protoDef::itemNotEnough);
  EXPECT_EQ(Refusal(Gift(Player::Gold)), protoDef::paramError);
  EXPECT_FLOAT_EQ(Ask<protoDef::resECommerceBringGoodsGiveGift>(Gift(6004)).risk(), 0.74f);
  EXPECT_FLOAT_EQ(Ask<protoDef::resECommerceBringGoodsAd>(Boost(true)).risk(), 0.84f);
  EXPECT_FLOAT_EQ(Ask<protoDef::resECommerceBringGoodsAd>(Boost(true)).risk(), 0.84f) << "the same again";
  EXPECT_EQ(player.Count(Player::Diamond), 98);
  EXPECT_EQ(Ask<protoDef::resECommerceBringGoodsGiveGift>(Gift(6004)).risk(), 1);
  EXPECT_EQ(player.Count(6004), 0);
}

TEST_F(LiveRules, ASuccessPaysOnceAtThePricesOfTheStart) {
  StartShow(true);
  for (auto& row : tables.MarketQuotation) row.Probability = row.MarketDisType == QuenmarkConfig::MarketType::Fall_1;
  Send(protoDef::eCommerceAdRefresh());
  auto expected = player.items;

  const auto result = Settle();
  ASSERT_TRUE(result.success());
  EXPECT_EQ(result.coin(), worth * 160 / 100);
  EXPECT_GE(result.gdp(), result.coin() / 100);
  EXPECT_LE(result.gdp(), result.coin() * 2 / 100);
  const auto& prize = tables.Risk.front().PropReward.at(result.rewardindex());
  expected[Player::Gold] += result.coin();
  expected[Player::GDP] += result.gdp();
  const bool isProduction = tables.GetItemById(prize.ItemID)->ItemTypeID == QuenmarkConfig::ItemType::Income;
  expected[isProduction ? Player::Gold : prize.ItemID] += prize.ItemNumber * (isProduction ? 60 * player.coinRate : 1);

  Restart();
  EXPECT_EQ(Settle().DebugString(), result.DebugString());
  EXPECT_EQ(player.items, expected);
  EXPECT_EQ(Stock(), 0);
  EXPECT_EQ(ShowsLeft().first, 2);
  EXPECT_EQ(RuneProgress(), 1);
  EXPECT_EQ(Refusal(protoDef::eCommerceBringGoodsRecoverDamages()), protoDef::noLossToRecover);
}

TEST_F(LiveRules, AFailurePaysHalfAndTheRestCanBeBoughtUntilTheNextStart) {
  const protoDef::eCommerceBringGoodsRecoverDamages recovery;
  StartShow(false);
  const uint64_t gold = player.Count(Player::Gold);
  EXPECT_FALSE(Settle().success());
  EXPECT_EQ(player.Count(Player::Gold), gold + worth / 2);
  EXPECT_EQ(RuneProgress(), 0);
  EXPECT_EQ(Refusal(recovery), Granted);
  EXPECT_EQ(Refusal(recovery), protoDef::noLossToRecover);
  EXPECT_EQ(player.Count(Player::Gold), gold + worth);
  EXPECT_EQ(player.Count(Player::Diamond), 98);

  StartShow(false);
  Settle();
  StartShow(false);
  EXPECT_EQ(Refusal(recovery), protoDef::noLossToRecover);
}

TEST_F(LiveRules, APurchaseDropsAShowThatWasBrokenOff) {
  StartShow(true);
  Restart();
  Send(Buy(1));
  EXPECT_EQ(Refusal(protoDef::eCommerceBringGoodsSettle()), protoDef::paramError);
  EXPECT_EQ(Stock(), 41);
  EXPECT_EQ(ShowsLeft(), Shows(3, 0));
}

TEST_F(LiveRules, ShowsComeBackOneByOneUpToThree) {
  PlayShows(3);
  StockUp();
  EXPECT_EQ(Refusal(Start()), protoDef::eComCountLimit);
  Wait(599.5);
  EXPECT_EQ(ShowsLeft(), Shows(0, 1));
  Wait(700.5);
  EXPECT_EQ(ShowsLeft(), Shows(2, 500));
  NextDay();
  EXPECT_EQ(ShowsLeft(), Shows(3, 0));
}

TEST_F(LiveRules, AShowIsSoldOnlyWithNoneLeftAndAfterTheCooldown) {
  const protoDef::eCommerceAddCount purchase;
  PlayShows(2);
  EXPECT_EQ(Refusal(purchase), protoDef::eComAddCountLimit);
  PlayShows(1);
  EXPECT_EQ(Ask<protoDef::resECommerceAddCount>(purchase).count(), 1);
  EXPECT_EQ(player.Count(Player::Diamond), 97);
  Wait(1790);
  PlayShows(3);
  EXPECT_EQ(Refusal(purchase), protoDef::eComAddCountLimit);
  Wait(8);
  EXPECT_EQ(Refusal(purchase), Granted) << "two seconds early";
}
