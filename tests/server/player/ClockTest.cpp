#include "protocol/eCommerce.pb.h"
#include "protocol/flashAd.pb.h"
#include "protocol/store.pb.h"
#include "protocol/training.pb.h"
#include "tests/Clock.h"
#include "tests/server/Rules.h"

// A computer's clock may be far ahead until it is set right.
TEST_F(Rules, WhatBeganWithTheClockAheadEndsAsSoonAsAnythingElse) {
  protoDef::startTraining training;
  training.set_trainingid(1);
  training.set_buildingid(11000);
  const auto claimFromDragon = [this] {
    protoDef::flashADReward claim;
    claim.set_index(Ask<protoDef::resGetFlashAD>(protoDef::getFlashAD()).index());
    return Refusal(claim);
  };

  Begin(Village::Middle);
  now += 30 * TestClock::day;
  EXPECT_EQ(Refusal(training), Granted);
  EXPECT_EQ(Refusal(protoDef::vipBuy()), Granted);
  EXPECT_EQ(claimFromDragon(), Granted);
  Ask<protoDef::resGetECommerceGoods>(protoDef::getECommerceGoods());
  now -= 30 * TestClock::day;

  // What the client asks for at its start.
  EXPECT_LE(Ask<protoDef::resGetTraining>(protoDef::getTraining()).traininginfo(0).timeleft(), 3600u);
  EXPECT_LE(Ask<protoDef::resGetECommerceGoods>(protoDef::getECommerceGoods()).nextrefreshseconds(), 7200u);
  NextDay();
  protoDef::settleTraining trained;
  trained.set_trainingid(1);
  EXPECT_EQ(Refusal(trained), Granted);
  EXPECT_EQ(Refusal(protoDef::vipDailyReward()), Granted);
  EXPECT_EQ(claimFromDragon(), Granted);
}
