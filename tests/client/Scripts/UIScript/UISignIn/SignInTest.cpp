/*
 * Plays the daily sign-in through its buttons and reads the result from the "SignIn" red dot. The
 * dot is lit while a day waits to be claimed, so SignDay starts by waiting for it and ends by
 * finding it dark. The tests cover a restart, midnight, a late day in the series and a connection
 * lost during the claim.
 */
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "protocol/signIn.pb.h"
#include "server/player/Feature.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Restarts.h"

namespace {

bool IsSignInDotLit() { return RedDotController::Instance().GetValue("SignIn") > 0; }

// The pop-up must be gone before the checks, since a second reward still queued would show up as
// pending then.
void SignDay(Play& game, const std::string& cell, const std::string& claimButton) {
  game.RunUntil("the dot is lit", IsSignInDotLit);
  game.Press("SignBtn");
  game.Press(cell);
  game.Press(claimButton);
  game.RunUntilGone("UIShowRewardsView");
  EXPECT_FALSE(IsSignInDotLit());
  EXPECT_FALSE(Balances::IsRewardPending()) << "one pop-up only";
}

TEST(SignIn, ADayStaysSignedAndTheNextOpensAtMidnight) {
  PlayWithRestarts({[](Play& game) {
                      game.EnterGame();
                      SignDay(game, "Day1", "closeButton");
                    },
                    [](Play& game) {
                      game.EnterGame();
                      // A dark dot proves nothing until the server has answered.
                      game.RunUntilAnswered();
                      EXPECT_FALSE(IsSignInDotLit());
                      game.JumpToNextDay();
                      SignDay(game, "Day2", "closeButton");
                    }});
}

TEST_F(Play, TheFourteenthSignInShowsOnlyItsSupervisor) {
  EnterGame(Village::New, [](server::Context& context) {
    // Thirteen sign-ins, oldest first and a day apart, make today's the fourteenth, which is the
    // Day7 cell of the second week.
    for (int daysAgo = 13; daysAgo > 0; --daysAgo) {
      server::Context(context.player, context.tables, context.now - daysAgo * 86400).Answer(protoDef::signIn());
    }
  });
  SignDay(*this, "Day7", "sureBtn");
  EXPECT_TRUE(SupervisorController::Instance().GetSupervisor(102)->Owned());
}

const DroppedRequest signInRequests[] = {
    {.name = "Claim",
     .request = ProtoBufType::SignIn,
     .prepare =
         [](DroppedConnection& game) {
           game.EnterGame();
           game.Press("SignBtn");
         },
     .send = [](DroppedConnection& game) { game.Press("Day1"); },
     .check = [](DroppedConnection&, bool reachedServer) { EXPECT_EQ(IsSignInDotLit(), !reachedServer); }},
};
DROPPED_CONNECTIONS(SignIn, signInRequests);

}  // namespace
