#include "tests/client/Scripts/System/Systems.h"

struct PlayerSystemTest : Systems {
  PlayerSystem& system = *SystemControl::Get<PlayerSystem>();
};

TEST_F(PlayerSystemTest, GivesTheGdpAsAWholeNumber) {
  const struct {
    TokenNum gdp;
    uint64_t number;
  } cases[] = {{{1.5f, 1}, 15000}, {{2.3f, 1}, 22999}, {{3.7f, 0}, 3}, {{1, 5}, UINT64_MAX}, {{-1, 0}, 0}};
  for (const auto& [gdp, number] : cases) {
    player.gdpNum = gdp;
    EXPECT_EQ(system.GetGdpNum(), number);
  }
}

TEST_F(PlayerSystemTest, CountsItems) {
  player.PopularityItemDic = {{Flower, 3}};
  player.RaffleNum = 4;
  EXPECT_EQ(system.GetItemNumById(Flower), 3);
  EXPECT_EQ(system.GetItemNumById(Prop), 0);
  EXPECT_EQ(system.GetItemNumById(Raffle), 4);
  EXPECT_EQ(system.GetItemNumById(Newer), 0);
  EXPECT_THROW(system.GetItemNumById(Gold), std::out_of_range);
}

TEST_F(PlayerSystemTest, AddsTrainingAndSupervisorToThePowerOfPets) {
  EXPECT_TRUE(system.GetPetList(0).empty());
  const struct {
    int32_t building, level, training;
    float addition;
    int32_t power;
  } cases[] = {
      {1002, 3, 0, 0, 100},     {1002, 3, 0, 0.15f, 115},
      {1002, 3, 0, -0.15f, 85}, {1002, 3, 1, 0.1f, 113},  // 100 + 3 by training, and a tenth of that
      {1009, 3, 1, 0, 100},                               // no coefficient for this level
      {1002, 3, 9, 0, 100},                               // no such training
      {1002, 8, 1, 0, 3},                                 // no power for this level
  };
  for (const auto& [building, level, training, addition, power] : cases) {
    SCOPED_TRACE(testing::Message() << building << " level " << level << " + " << addition);
    Build(building, level, training);
    EXPECT_EQ(system.GetPetList(addition).front().Power, power);
    BuildingController::Instance().ClearProductBuildingModel(1000);
  }
}

TEST_F(PlayerSystemTest, SumsThePowerWithoutDisturbingAListInUse) {
  Build(2001, 0);
  Build(1002, 3);
  const auto pets = system.GetPetList(0);
  EXPECT_EQ(system.GetPower(), 110);
  ASSERT_EQ(pets.size(), 2u);
  EXPECT_EQ(pets[0].Power, 10);
  EXPECT_EQ(pets[1].Power, 100);
}
