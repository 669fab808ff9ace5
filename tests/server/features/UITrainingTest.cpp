#include "protocol/training.pb.h"
#include "server/features/Building.h"
#include "tests/server/Rules.h"

namespace {

constexpr uint32_t farmPet = 11000;
constexpr uint32_t pondPet = 12000;

class TrainingRules : public Rules {
 protected:
  TrainingRules() { BeginAtTheGate(); }

  void BeginAtTheGate() {
    Begin(Village::New);
    player.items[Player::GDP] = 60000;
    BuildingOf(farmPet).level = BuildingOf(pondPet).level = 1;
  }
  server::Building& BuildingOf(uint32_t type) { return player.Get<server::City>().buildings[type]; }
  protoDef::resGetTraining List() { return Ask<protoDef::resGetTraining>(protoDef::getTraining()); }

  static protoDef::startTraining Start(uint32_t ground, uint32_t type) {
    protoDef::startTraining request;
    request.set_trainingid(ground);
    request.set_buildingid(type);
    return request;
  }
  static protoDef::settleTraining Settle(uint32_t ground) {
    protoDef::settleTraining request;
    request.set_trainingid(ground);
    return request;
  }
};

}  // namespace

TEST_F(TrainingRules, AStartNeedsAFreeGroundAndAFreePet) {
  const struct {
    const char* what;
    uint32_t ground;
    uint32_t type;
    std::optional<protoDef::errCode> refusal;
  } cases[] = {
      {"ground 0", 0, pondPet, protoDef::paramError},
      {"a ground too many", 4, pondPet, protoDef::paramError},
      {"the largest number", UINT32_MAX, pondPet, protoDef::paramError},
      {"not built", 2, 13000, protoDef::buildingNotUnlock},
      {"no production building", 2, server::City::committee, protoDef::buildingNotUnlock},
      {"the ground is taken", 1, pondPet, protoDef::training},
      {"the pet trains elsewhere", 2, farmPet, protoDef::training},
      {"the last ground", 3, pondPet, Granted},
  };
  for (const auto& row : cases) {
    SCOPED_TRACE(row.what);
    BeginAtTheGate();
    ASSERT_EQ(Refusal(Start(1, farmPet)), Granted);
    Wait(100);  // a finished training keeps ground and pet until it is collected
    EXPECT_EQ(Refusal(Start(row.ground, row.type)), row.refusal);
    EXPECT_EQ(List().traininginfo_size(), row.refusal ? 1 : 2);
  }
}

TEST_F(TrainingRules, BelowTheGateOnlyTheListIsAnswered) {
  player.items[Player::GDP] = 59999;
  EXPECT_EQ(Refusal(Start(1, farmPet)), protoDef::GDPNotEnough);
  EXPECT_EQ(List().traininginfo_size(), 0);
}

TEST_F(TrainingRules, EachLevelTakesItsTimeAndIsGivenOnce) {
  uint32_t level = 0;
  for (const uint32_t seconds : {8, 60, 300, 900, 1800, 3600, 7200, 14400, 21600, 28800}) {
    SCOPED_TRACE(seconds);
    EXPECT_EQ(Ask<protoDef::resStartTraining>(Start(2, farmPet)).timeleft(), seconds);
    Wait(seconds - 0.25);
    Restart();
    EXPECT_EQ(List().traininginfo().at(0).timeleft(), 1u);
    EXPECT_EQ(Refusal(Settle(2)), protoDef::trainingNotFinish);
    Wait(0.25);
    EXPECT_EQ(List().traininginfo().at(0).timeleft(), 0u);
    EXPECT_EQ(Ask<protoDef::resSettleTraining>(Settle(2)).buildingid(), farmPet);
    EXPECT_EQ(Refusal(Settle(2)), protoDef::trainingNotExist);
    EXPECT_EQ(BuildingOf(farmPet).trainingLevel, ++level);
  }
  EXPECT_EQ(Refusal(Start(2, farmPet)), protoDef::trainingLevelMax);
  EXPECT_EQ(BuildingOf(pondPet).trainingLevel, 0u);
}

TEST_F(TrainingRules, ANewStageEndsOnlyItsOwnPetsTraining) {
  Send(Start(1, farmPet));
  Send(Start(2, pondPet));
  Wait(8);
  ++BuildingOf(farmPet).level;
  EXPECT_EQ(Refusal(Settle(1)), protoDef::trainingNotExist);
  EXPECT_EQ(Refusal(Settle(2)), Granted);
  EXPECT_EQ(Refusal(Start(1, farmPet)), Granted);
}
