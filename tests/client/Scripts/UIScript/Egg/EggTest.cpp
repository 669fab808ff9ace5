/*
 * Follows the egg from its first tap to its daily reward, across midnights and a restart. Incubate
 * and TakeEggReward each use up one day: they expect the red dot, tap, and check that a second tap
 * sends nothing, so a new day must begin before the next such call. The other tests cover the
 * egg's GDP limit and connections lost during its requests.
 */
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Egg/EggController.h"
#include "client/Scripts/UIScript/Egg/EggView.h"
#include "server/features/Building.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Restarts.h"

namespace {

EggView& ShownEgg() { return *EggController::Instance().view; }
bool EggCalls() { return ShownEgg().redDot->ActiveInHierarchy(); }
int32_t EggDiamonds() { return SystemControl::Get<PlayerSystem>()->GetDiamond(); }

// A village with one farm, so that minutes of production are worth something.
void WalkToEgg(Play& game, uint64_t gdp = 150000) {
  game.EnterGame(Village::New, [gdp](server::Context& context) {
    context.player.items[server::Player::GDP] = gdp;
    context.player.Get<server::City>().buildings[11000].level = 1;
  });
  // The egg lies on the right-hand screen, so the city has to move and come to rest before a tap.
  game.Press("rightBtn");
  game.Run(1);
}

// Whether the tap has sent a request.
bool TapEgg(Play& game) {
  // The log is emptied first, so that a loading view found in it can only come from this tap.
  game.log.clear();
  game.Press("Egg/MyBtn");
  game.RunUntilAnswered();
  return game.HasLogged("UILoadingView");
}

void AwaitNextDay(Play& game) {
  game.JumpToNextDay();
  game.RunUntilAnswered();
}

// The day is the count after the tap: the first call passes 1 and expects "1/7".
void Incubate(Play& game, int day, const char* name) {
  SCOPED_TRACE(name);
  EXPECT_TRUE(EggCalls());
  EXPECT_TRUE(TapEgg(game));
  EXPECT_EQ(game.TextOf("dayTxt"), name);
  EXPECT_EQ(game.TextOf("ProssText"), std::to_string(day) + "/7");
  EXPECT_FALSE(EggCalls());
  EXPECT_FALSE(TapEgg(game));
  // The text is still fully visible after 2.5 seconds and has faded out two seconds later.
  game.Run(2.5);
  EXPECT_EQ(ShownEgg().group->Opacity(), 1);
  game.Run(2);
  EXPECT_EQ(ShownEgg().group->Opacity(), 0);
}

void TakeEggReward(Play& game) {
  // Read before the tap, as the ten diamonds are measured against it.
  const int32_t diamonds = EggDiamonds();
  EXPECT_TRUE(EggCalls());
  EXPECT_TRUE(TapEgg(game));
  game.Press("UIShowRewardsView/Panel/closeButton");
  game.RunUntilGone("UIShowRewardsView");
  EXPECT_EQ(EggDiamonds(), diamonds + 10);
  EXPECT_EQ(game.DifferingBalances(), "");
  EXPECT_FALSE(EggCalls());
  EXPECT_FALSE(TapEgg(game));
}

}  // namespace

TEST(Egg, HatchesInSevenDaysAndThenGivesEachDay) {
  PlayWithRestarts({
      [](Play& game) {
        WalkToEgg(game);
        int day = 0;
        for (const char* name : {"第一天", "第二天", "第三天"}) {
          if (day > 0) AwaitNextDay(game);
          Incubate(game, ++day, name);
        }
        // 23.995 hours is 18 seconds before midnight, so the jump of 20 at the start of the next
        // session lands in the fourth day.
        game.JumpToHour(23.995);  // too short a night for offline income
      },
      [](Play& game) {
        game.JumpClock(20);  // this day is announced before the city is there
        WalkToEgg(game);
        int day = 3;
        for (const char* name : {"第四天", "第五天", "第六天"}) {
          Incubate(game, ++day, name);
          // Here the day changes after each tap, not before it as in the first session, so the
          // loop ends at the start of the seventh day.
          AwaitNextDay(game);
        }
        EXPECT_FALSE(game.Find("pigSpine"));
        // The seventh tap hatches the egg, and the first reward can be taken on the same day,
        // without waiting for another.
        EXPECT_TRUE(TapEgg(game));
        EXPECT_TRUE(game.Find("pigSpine"));
        TakeEggReward(game);
        AwaitNextDay(game);
        TakeEggReward(game);
      },
  });
}

TEST_F(Play, TheEggIsHiddenBelowItsGdpUnlessTheGuideShowsIt) {
  WalkToEgg(*this, 149000);
  EXPECT_FALSE(Find("Egg"));
  // Shows the egg in spite of the low GDP; the next day hides it again.
  ShownEgg().ShowUnlockAni();
  Run(1);
  EXPECT_EQ(TextOf("ProssText"), "0/7");
  EXPECT_EQ(TextOf("dayTxt"), "");
  AwaitNextDay(*this);
  EXPECT_FALSE(Find("Egg"));
}

// Each check learns whether the request got through before the connection was lost. If it did, the
// day's tap is spent and the dot is gone; if not, the egg still calls.
static const DroppedRequest eggRequests[] = {
    {.name = "Incubation",
     .request = ProtoBufType::EggIncubation,
     .prepare = [](DroppedConnection& game) { WalkToEgg(game); },
     .send = [](DroppedConnection& game) { game.Press("Egg/MyBtn"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           EXPECT_EQ(game.TextOf("ProssText"), reachedServer ? "1/7" : "0/7");
           EXPECT_EQ(EggCalls(), !reachedServer);
         }},
    {.name = "Reward",
     .request = ProtoBufType::EggReward,
     .prepare =
         [](DroppedConnection& game) {
           game.EnterGame(Village::Late);
           game.Press("rightBtn");
           game.Run(1);
         },
     .send = [](DroppedConnection& game) { game.Press("Egg/MyBtn"); },
     .check =
         [](DroppedConnection&, bool reachedServer) {
           EXPECT_EQ(EggCalls(), !reachedServer);
           EXPECT_EQ(ShownEgg().pigSpine->Current(0)->clip, reachedServer ? "idle" : "gold");
         }},
    {.name = "Info",
     .request = ProtoBufType::GetEggInfo,
     .send = [](DroppedConnection& game) { game.EnterGame(Village::Middle); },
     .check = [](DroppedConnection&, bool) { EXPECT_TRUE(EggCalls()); }},
};
DROPPED_CONNECTIONS(Egg, eggRequests);
