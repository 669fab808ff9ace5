/*
 * Tests the fight by itself, without a stage or an arena run around it. The fixture starts fights
 * through the controller with a chosen enemy power and collects each reported result, so a test
 * can tell a result that came twice from one that never came. Other tests check how the enemy's
 * power is split, that client and server compute the same team power, and that a cell's delayed
 * actions queue up.
 */
#include <gmock/gmock.h>

#include <numeric>

#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIPK/PKItemCell.h"
#include "client/Scripts/UIScript/UIPK/UIPKContorller.h"
#include "client/Scripts/UIScript/UIPK/UIPKView.h"
#include "server/features/Building.h"
#include "tests/client/Scripts/UIScript/UIPVE/Battles.h"

namespace {

class Fight : public Play {
 protected:
  // Earlier results are dropped first, so that the list tells about this fight only. The power is
  // cast to unsigned and must not be negative.
  void Begin(int32_t enemyPower) {
    results.clear();
    fight.OnStart(0, static_cast<uint32_t>(enemyPower), PKType::PVP, [this](bool won) { results.push_back(won); });
  }
  void WatchToTheEnd() {
    for (int seconds = 0; results.empty() && seconds < 60; ++seconds) Run(1);
  }
  static int32_t OwnPower() { return SystemControl::Get<PlayerSystem>()->GetPower(); }

  UIPKContorller& fight = UIPKContorller::Instance();
  std::vector<bool> results;
};

}  // namespace

TEST(EnemyShares, AddUpToThePowerAndKeepTheMinimum) {
  // The last number is the smallest share allowed, which equals min only where min can be kept.
  // Twelve shares of at least 10 would need 120, so for a sum of 100 the floor drops to 100 / 12 =
  // 8.
  const struct {
    int32_t sum, count, min, least;
  } cases[] = {{1000, 4, 100, 100}, {5, 3, 0, 0}, {0, 7, 0, 0}, {77, 1, 7, 77}, {100, 12, 10, 8}, {INT32_MAX, 7, 9, 9}};
  for (const auto& [sum, count, min, least] : cases) {
    const auto shares = UIPKModel::RandomSplitInteger(sum, count, min);
    ASSERT_EQ(std::ssize(shares), count);
    EXPECT_EQ(std::accumulate(shares.begin(), shares.end(), int64_t{0}), sum);
    EXPECT_GE(std::ranges::min(shares), least);
  }
  EXPECT_TRUE(UIPKModel::RandomSplitInteger(10, 0).empty());
}

TEST_F(Fight, LeavesTheStrongerSideStandingWithTheDifference) {
  EnterGame(Village::Middle);
  // A lead of 500 must leave the player exactly 500, and -1 leaves the enemy 1. With equal powers
  // both sides end at 0 and no pet remains, yet the player wins.
  for (const int32_t lead : {500, 0, -1}) {
    SCOPED_TRACE(lead);
    Begin(OwnPower() - lead);
    WatchToTheEnd();
    EXPECT_THAT(results, testing::ElementsAre(lead >= 0));
    EXPECT_EQ(fight.view->PlayerCurHP, std::max(lead, 0));
    EXPECT_EQ(fight.view->OtherCurHP, std::max(-lead, 0));
    EXPECT_EQ(fight.model.PlayerList.empty(), lead <= 0);
    RunUntilGone("UIPKView");
  }
}

TEST_F(Fight, CanBeSkippedOnceWithTheSameResult) {
  EnterGame(Village::Middle);
  Begin(OwnPower() + 1);
  Run(2);
  EXPECT_FALSE(Find("SkipBtn"));
  RunUntilShown("Boom");
  Press("SkipBtn");
  // The fight is already over, so ending it again must report nothing. The long run afterwards
  // gives leftover timers of the fight the chance to do harm.
  fight.EndPK();
  Run(10);
  EXPECT_THAT(results, testing::ElementsAre(false));
  EXPECT_EQ(fight.roundCount, 0);
  EXPECT_FALSE(fight.view->node->FindDeep("Boom"));
}

TEST_F(Fight, EndsAtOnceWithoutPets) {
  EnterGame();
  Begin(10);
  Run(0.2);
  EXPECT_THAT(results, testing::ElementsAre(false));
  RunUntilGone("UIPKView");
}

TEST_F(Fight, HasTheSamePowerOnBothSidesOfTheWire) {
  EnterGame(Village::Late, [](server::Context& context) {
    // Gives each building a different level, so that a mix-up between buildings changes the sum.
    uint32_t level = 0;
    for (auto& [type, building] : context.player.Get<server::City>().buildings) building.trainingLevel = level++;
  });
  RunUntilAnswered();
  int32_t alone = 0;
  for (const int32_t supervisor : {0, 1, 6, 11, 102}) {
    battles::Pve().OnSpvsrDispatch(supervisor);
    int32_t onServer = 0;
    OnServer([&](server::Context& context) { onServer = server::TeamPower(context, supervisor); });
    EXPECT_EQ(OwnPower(), onServer) << supervisor;
    // The 0 stands for no supervisor and has to stay first in the list, as the others are compared
    // with it.
    if (supervisor == 0) alone = onServer;
    EXPECT_EQ(onServer > alone, supervisor != 0);
  }
}

TEST_F(Fight, CellsRunDelayedActionsOneAfterTheOther) {
  EnterGame(Village::Middle);
  Begin(1);
  Run(0.2);
  std::string order;
  // One after the other, the actions are due at 0.5 and 0.9, so only the first has run at 0.7.
  // Side by side, the second would have come first.
  fight.view->PlayerObjList[0]->DelayAction([&] { order += "a"; }, 0.5f);
  fight.view->PlayerObjList[0]->DelayAction([&] { order += "b"; }, 0.4f);
  Run(0.7);
  EXPECT_EQ(order, "a");
  Run(0.4);
  EXPECT_EQ(order, "ab");
}
