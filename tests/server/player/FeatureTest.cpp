#include <set>

#include "server/features/Building.h"
#include "server/player/Daily.h"
#include "server/player/Random.h"
#include "tables/BuildingTables.h"
#include "tests/server/Rules.h"

namespace {

struct Visits {
  static constexpr const char* saveName = "visits";
  server::Daily<std::set<int32_t>> today;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Visits, today)
};

TEST_F(Rules, WhatIsDailyOutlivesARestartAndEndsAtMidnight) {
  const auto visited = [&]() -> auto& { return player.Get<Visits>().today.Today(context()); };
  visited().insert(7);
  SetHour(23.5);
  Restart();
  EXPECT_EQ(context().Hour(), 23);
  EXPECT_EQ(visited(), std::set{7});
  Wait(1800);
  EXPECT_EQ(context().SecondOfDay(), 0);
  EXPECT_TRUE(visited().empty());
}

TEST(Records, NoTwoShareASaveName) {
  for (const char* taken : {"visits", "city", "items"}) {
    EXPECT_THROW(Player::RegisterRecord(taken, typeid(int)), std::logic_error) << taken;
  }
}

TEST(ServerRandom, RepeatsItselfForASeedAndFollowsTheWeights) {
  const std::vector<std::pair<char, float>> prizes = {{'a', 0}, {'b', 0.25f}, {'c', -1}, {'d', 0.75f}};
  const auto draw = [&](uint64_t seed) {
    server::Random::Seed(seed);
    std::string drawn;
    while (drawn.size() < 1000) drawn += server::Random::PickWeighted(prizes, &std::pair<char, float>::second).first;
    return drawn;
  };
  const std::string drawn = draw(5);
  EXPECT_EQ(drawn, draw(5));
  EXPECT_NE(drawn, draw(6));
  EXPECT_EQ(drawn.find_first_of("ac"), std::string::npos);
  EXPECT_NEAR(std::ranges::count(drawn, 'b'), 250, 50);

  std::set<int64_t> rolled;
  for (int i = 0; i < 100; ++i) rolled.insert(server::Random::Range(-1, 2));
  EXPECT_EQ(rolled, (std::set<int64_t>{-1, 0, 1}));
}

TEST_F(Rules, ThePreparedCitiesAreAsFarAsTheyPromise) {
  const auto city = [&]() -> auto& { return player.Get<server::City>(); };
  const auto committee = [&] { return city().Find(server::City::committee)->level; };
  Begin(Village::Early);
  EXPECT_EQ(committee(), 2u);
  EXPECT_LT(player.Count(Player::GDP), 2000u) << "before trading opens";

  Begin(Village::Middle);
  EXPECT_EQ(committee(), 5u);
  EXPECT_EQ(city().buildings.size(), tables.BuildingInitInfo.size() + 1) << "all sites, and the committee";
  EXPECT_NEAR(player.Count(Player::GDP), 600'000, 100'000);

  Begin(Village::Late);
  for (const auto& row : tables.Building) {
    EXPECT_GE(city().Find(row.typeID)->level, static_cast<uint32_t>(row.buildLevel)) << row.Id;
  }
}

}  // namespace
