#include "protocol/island.pb.h"
#include "server/features/Building.h"
#include "server/features/UIPVE.h"
#include "tests/server/Rules.h"

namespace {

class IslandRules : public Rules {
 protected:
  static constexpr uint32_t bar = 8001, fragment = 8002;

  template <class Request>
  static Request For(uint32_t building) {
    Request request;
    request.set_buildingid(building);
    return request;
  }
  static auto Upgrade(uint32_t building) { return For<protoDef::islandBuildingUpgrade>(building); }
  static auto Reward(uint32_t building) { return For<protoDef::islandBuildingReward>(building); }
  auto Info() { return Ask<protoDef::resGetIslandInfo>(protoDef::getIslandInfo()); }
};

TEST_F(IslandRules, EachConditionAloneKeepsItLocked) {
  const struct {
    uint32_t committee;
    int32_t cleared;
    uint64_t gdp;
    bool isOpen;
  } cases[] = {{5, 7, 300000, true}, {4, 7, 300000, false}, {5, 6, 300000, false}, {5, 7, 299999, false}};
  for (const auto& [committee, cleared, gdp, isOpen] : cases) {
    Begin(Village::Middle);
    player.Get<server::City>().buildings[server::City::committee].level = committee;
    SetLastClearedOrder(context(), cleared);
    player.items[Player::GDP] = gdp;
    const auto expected = isOpen ? Granted : protoDef::islandNotUnlocked;
    EXPECT_EQ(Info().level(), 1u);
    EXPECT_EQ(Refusal(protoDef::receiveIslandGold()), expected);
    EXPECT_EQ(Refusal(protoDef::receiveSkinFragments()), expected);
    EXPECT_EQ(Refusal(Upgrade(100)), expected);
    EXPECT_EQ(Refusal(Reward(100)), expected);
  }
}

TEST_F(IslandRules, TheGiftsOfThePresentLevelComeOnceADay) {
  Begin(Village::Middle);
  EXPECT_EQ(Ask<protoDef::resReceiveIslandGold>(protoDef::receiveIslandGold()).total(), 130u);
  EXPECT_FALSE(Info().skinfragments());
  EXPECT_EQ(Refusal(protoDef::receiveSkinFragments()), Granted);
  Send(Upgrade(600));
  Restart();
  EXPECT_EQ(Refusal(protoDef::receiveIslandGold()), protoDef::islandReceivedToday);
  EXPECT_EQ(Refusal(protoDef::receiveSkinFragments()), protoDef::islandReceivedToday);
  NextDay();
  EXPECT_EQ(Ask<protoDef::resReceiveIslandGold>(protoDef::receiveIslandGold()).num(), 60u);
  Send(protoDef::receiveSkinFragments());
  EXPECT_EQ(player.Count(fragment), 100u + 2 + 4);
}

TEST_F(IslandRules, LevelsAddTheirDifferenceToTheIncomeFactor) {
  Begin(Village::Middle);
  player.items[bar] = 275;
  const uint32_t factor = player.totalIncome += 7;
  const uint32_t rate = player.coinRate;
  for (int level = 1; level <= 10; ++level) ASSERT_EQ(Refusal(Upgrade(100)), Granted);
  EXPECT_EQ(Info().level(), 4u);
  EXPECT_EQ(player.totalIncome, factor + 15);
  EXPECT_GT(player.coinRate, rate);

  EXPECT_EQ(Refusal(Upgrade(100)), protoDef::islandBuildingLevelLimit);
  EXPECT_EQ(Refusal(Upgrade(101)), protoDef::islandBuildingNotExist);
  EXPECT_EQ(Refusal(Upgrade(200)), protoDef::itemNotEnough);
  EXPECT_EQ(Info().islandbuildings_size(), 1) << "what was refused isn't listed";
}

TEST_F(IslandRules, ABuildingGivesItsDiamondsOnce) {
  Begin(Village::Middle);
  const uint64_t diamonds = player.Count(Player::Diamond);
  EXPECT_EQ(Refusal(Reward(200)), protoDef::islandBuildingNotExist);
  Send(Upgrade(200));
  EXPECT_EQ(Ask<protoDef::resIslandBuildingReward>(Reward(200)).diamondnum(), 30u);
  EXPECT_TRUE(Ask<protoDef::resIslandBuildingUpgrade>(Upgrade(200)).islandbuilding().reward());
  EXPECT_EQ(Refusal(Reward(200)), protoDef::paramError);
  EXPECT_EQ(player.Count(Player::Diamond), diamonds + 30);
}

}  // namespace
