#include "protocol/store.pb.h"
#include "tables/StoreTables.h"
#include "tests/server/Rules.h"

namespace {

protoDef::storeBuy BuyRow(uint32_t id, uint32_t number = 1) {
  protoDef::storeBuy request;
  request.set_itemid(id);
  request.set_num(number);
  return request;
}

TEST_F(Rules, TheStoreSellsOneListedRowForItsPrice) {
  const auto price = static_cast<uint64_t>(tables.GetStoreByID(301)->Price);
  player.items[Player::Diamond] = 2 * price - 1;
  for (const auto& request : {BuyRow(999), BuyRow(1), BuyRow(301, 0), BuyRow(301, 2)}) {
    EXPECT_EQ(Refusal(request), protoDef::configError) << request.ShortDebugString();
  }
  const uint64_t tickets = player.Count(7001);
  EXPECT_EQ(Refusal(BuyRow(301)), Granted);
  EXPECT_EQ(Refusal(BuyRow(301)), protoDef::itemNotEnough);
  EXPECT_EQ(player.Count(Player::Diamond), price - 1);
  EXPECT_EQ(player.Count(7001), tickets + 1);
}

TEST_F(Rules, EachFreeStoreRowIsGivenOnceADay) {
  player.items[Player::Diamond] = 0;
  for (const uint32_t row : {101, 102}) {
    EXPECT_EQ(Refusal(BuyRow(row)), Granted);
    Restart();
    EXPECT_EQ(Refusal(BuyRow(row)), protoDef::paramError);
  }
  NextDay();
  EXPECT_EQ(Refusal(BuyRow(101)), Granted);
  EXPECT_EQ(player.Count(Player::Diamond), 15u + 30 + 15);
}

TEST_F(Rules, TheVipCardRunsForThirtyDays) {
  const auto card = [&] { return Ask<protoDef::resGetVipInfo>(protoDef::getVipInfo()); };
  const protoDef::vipDailyReward claim;
  player.items[Player::Diamond] = 0;
  EXPECT_EQ(Refusal(claim), protoDef::paramError);

  EXPECT_EQ(Refusal(protoDef::vipBuy()), Granted);
  EXPECT_EQ(card().remaining(), 30u);
  EXPECT_TRUE(card().today());
  EXPECT_EQ(Refusal(claim), protoDef::dailyVipRewardReceived);

  NextDay(29);
  Restart();
  EXPECT_EQ(card().remaining(), 1u);
  EXPECT_EQ(Refusal(protoDef::vipBuy()), protoDef::isVip);
  EXPECT_EQ(Refusal(claim), Granted);
  EXPECT_EQ(Refusal(claim), protoDef::dailyVipRewardReceived);
  EXPECT_EQ(player.Count(Player::Diamond), 220u) << "missed days are lost";

  NextDay();
  EXPECT_FALSE(card().isvip());
  EXPECT_EQ(Refusal(claim), protoDef::paramError);
  EXPECT_EQ(Refusal(protoDef::vipBuy()), Granted);
}

}  // namespace
