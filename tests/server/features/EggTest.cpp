#include "protocol/egg.pb.h"
#include "tests/server/Rules.h"

TEST_F(Rules, TheEggIsIncubatedOnceADayAndMissedDaysLoseNothing) {
  player.items[Player::GDP] = 149999;
  EXPECT_EQ(Refusal(protoDef::eggIncubation()), protoDef::GDPNotEnough);
  player.items[Player::GDP] = 150000;

  for (uint32_t day = 1; day <= 7; ++day) {
    SCOPED_TRACE(day);
    NextDay(static_cast<int>(day));
    EXPECT_FALSE(Ask<protoDef::resGetEggInfo>(protoDef::getEggInfo()).incubationflag());
    EXPECT_EQ(Refusal(protoDef::eggReward()), protoDef::eggNotHatched);
    EXPECT_EQ(Ask<protoDef::resEggIncubation>(protoDef::eggIncubation()).incubationdays(), day);
    Restart();
    EXPECT_EQ(Refusal(protoDef::eggIncubation()), day < 7 ? protoDef::eggHatchedToday : protoDef::eggHatched);
    const auto info = Ask<protoDef::resGetEggInfo>(protoDef::getEggInfo());
    EXPECT_TRUE(info.incubationflag());
    EXPECT_EQ(info.incubationdays(), day);
  }
  EXPECT_EQ(Refusal(protoDef::eggReward()), Granted) << "also on the day of hatching";
}

TEST_F(Rules, TheHatchedEggPaysOnceADay) {
  Begin(Village::Late);
  for (int day = 0; day < 2; ++day) {
    EXPECT_FALSE(Ask<protoDef::resGetEggInfo>(protoDef::getEggInfo()).rewardflag());
    const uint64_t gold = player.Count(Player::Gold);
    const uint64_t diamonds = player.Count(Player::Diamond);
    EXPECT_EQ(Send(protoDef::eggReward()).messages.size(), 1u) << "no balance is pushed: the pop-up adds the reward";
    EXPECT_EQ(Refusal(protoDef::eggReward()), protoDef::eggDailyReceived);
    EXPECT_EQ(player.Count(Player::Gold), gold + uint64_t{30 * 60} * player.coinRate);
    EXPECT_EQ(player.Count(Player::Diamond), diamonds + 10);
    EXPECT_TRUE(Ask<protoDef::resGetEggInfo>(protoDef::getEggInfo()).rewardflag());
    NextDay();
  }
}
