#include "protocol/building.pb.h"
#include "server/features/Building.h"
#include "server/features/Rewards.h"
#include "tables/BuildingTables.h"
#include "tables/CommonTables.h"
#include "tables/ItemTables.h"
#include "tables/StoryTables.h"
#include "tests/server/Rules.h"

namespace {

using QuenmarkConfig::ItemType;
using Counts = std::map<uint32_t, uint64_t>;

class RewardRules : public Rules {
 protected:
  static constexpr int32_t minutes = 9001, ratio = 990001, diamondIncome = 990002, goods = 111001, farm = 11000;

  RewardRules() {
    tables.Item.push_back({.Id = ratio, .ItemTypeID = ItemType::Ratio});
    tables.Item.push_back({.Id = diamondIncome, .MapID = 1002, .ItemTypeID = ItemType::Income});
    tables.BuildIndexes();
    Begin(Village::Early);
    player.items.clear();
    // A supervisor's bonus is rounded, so that twice the income factor wouldn't give exactly twice the rate.
    for (auto& [type, building] : player.Get<server::City>().buildings) building.supervisorID = 0;
    RenewIncome(context());
  }

  uint64_t FarmRate() { return player.Get<server::City>().Find(farm)->coinRate; }
  uint64_t Collect() {
    protoDef::collectCoins request;
    request.set_buildingid(farm);
    return Ask<protoDef::resCollectCoins>(request).collectcoins();
  }
};

TEST_F(RewardRules, EachKindIsGivenAsTheLedgerDoes) {
  const uint64_t perMinute = 60 * player.coinRate;
  const struct {
    server::Rewards rewards;
    float factor;
    Counts expected;
  } cases[] = {
      {{{1002, 5}, {7001, 2}, {8001, 1}}, 1.5f, {{1002, 7}, {7001, 3}, {8001, 1}}},
      {{{1002, 10}}, 0.7f, {{1002, 7}}},  // 6 in double precision
      {{{1001, 16'777'217}}, 1, {{1001, 16'777'217}}},
      {{{minutes, 3}}, 1.5f, {{1001, 4 * perMinute}}},
      {{{diamondIncome, 3}}, 2, {{1002, 6}}},
      {{{goods, 1}, {424242, 1}, {7001, -1}, {0, 0}}, 1, {}},
      {{{ratio, 100}, {minutes, 1}}, 1, {{1001, perMinute}}},
  };
  for (const auto& [rewards, factor, expected] : cases) {
    player.items.clear();
    Give(context(), rewards, factor);
    EXPECT_EQ(player.items, expected) << "the list with item " << rewards[0].ItemID;
  }
  EXPECT_EQ(player.totalIncome, 200u);
  EXPECT_EQ(60 * player.coinRate, 2 * perMinute);
}

TEST_F(RewardRules, ATitleTakesThePlaceOfTheFormerOne) {
  tables.TitleConfig = {{.id = 1, .additionalNum = 0.02f}, {.id = 2, .additionalNum = 0.05f}};
  tables.Item.push_back({.Id = 990011, .MapID = 1, .ItemTypeID = ItemType::Title});
  tables.Item.push_back({.Id = 990012, .MapID = 2, .ItemTypeID = ItemType::Title});
  tables.BuildIndexes();
  const uint32_t income = player.totalIncome;
  const struct {
    int32_t item;
    Counts titles;
    uint32_t bonus;
  } cases[] = {
      {990011, {{990011, 1}}, 2}, {990012, {{990012, 1}}, 5}, {990012, {{990012, 1}}, 5}, {990011, {{990011, 1}}, 2}};
  for (const auto& [item, titles, bonus] : cases) {
    Give(context(), item, 3);
    EXPECT_EQ(player.items, titles);
    EXPECT_EQ(player.totalIncome, income + bonus);
  }
}

TEST_F(RewardRules, NoGoalLowersTheIncome) {
  for (const auto& goal : tables.Plot) {
    const uint32_t income = player.totalIncome;
    Give(context(), goal.RewardList);
    EXPECT_GE(player.totalIncome, income) << "goal " << goal.ID;
  }
}

TEST_F(RewardRules, AnAdvertGivesTheLastOfferOnce) {
  OfferAdReward(context(), {{1002, 99}});
  OfferAdReward(context(), {{minutes, 1}, {7001, 1}}, 2);
  for (int i = 0; i < 2; ++i) Send(protoDef::receiveAdRewards());
  EXPECT_EQ(player.items, (Counts{{1001, 120 * player.coinRate}, {7001, 2}}));
}

TEST_F(RewardRules, APriceIsTakenWholeOrRefused) {
  const Counts purse = {{1001, 100}, {1002, 10}};
  const struct {
    server::Rewards price;
    std::optional<protoDef::errCode> refusal;
    Counts left;
  } cases[] = {
      {{{1001, 100}, {1002, 4}}, Granted, {{1001, 0}, {1002, 6}}},
      {{{1002, -5}}, Granted, purse},
      {{{1001, 101}}, protoDef::coinNotEnough, purse},
      {{{1001, 1}, {1002, 6}, {1002, 6}}, protoDef::itemNotEnough, purse},
  };
  for (const auto& [price, refusal, left] : cases) {
    player.items = purse;
    EXPECT_EQ(Pay(context(), price), !refusal);
    const Reply sent = Sent();
    const auto* error = sent.Find<protoDef::error>();
    EXPECT_EQ(error ? std::optional(error->code()) : Granted, refusal);
    EXPECT_EQ(player.items, left);
  }
  EXPECT_FALSE(Pay(context(), 7001, 1, protoDef::luckyDrawTicketNotEnough));
  EXPECT_EQ(Sent().Find<protoDef::error>()->code(), protoDef::luckyDrawTicketNotEnough);
}

TEST_F(RewardRules, GoldIsCollectedAtTheRateItWasEarnedAt) {
  const uint64_t rate = FarmRate();
  Wait(100);
  Give(context(), ratio, 100);
  Wait(10);
  Restart();
  EXPECT_EQ(Collect(), 100 * rate + 10 * 2 * rate);
  EXPECT_EQ(Collect(), 0u);
}

TEST_F(RewardRules, AChangeOfRateAddsNoStorage) {
  const uint64_t storageTime = tables.GetProductBuildingById(farm + 1)->GoldStorageTime;
  NextDay();
  Give(context(), ratio, 100);
  NextDay();
  EXPECT_EQ(Collect(), storageTime * FarmRate());
}

}  // namespace
