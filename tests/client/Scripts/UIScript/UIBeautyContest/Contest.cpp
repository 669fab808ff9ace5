/*
 * Plays the steps of a beauty contest for the tests, from the stages through joining and cheering
 * to the claimed result. Most steps press what a player would press, while FillBar changes the
 * model and the controller directly to end a match early.
 */
#include "tests/client/Scripts/UIScript/UIBeautyContest/Contest.h"

#include "client/Scripts/UIScript/UIBeautyContest/BeautyContestController.h"
#include "engine/base/Random.h"
#include "server/features/UISupervisor.h"
#include "server/player/Feature.h"

UIBeautyContestModel& contest::Match() { return *BeautyContestController::Instance().beautyModel; }

void contest::EnterStages(Play& game, const Play::ServerCall& change) {
  game.EnterGame(Village::Early, [change](server::Context& context) {
    context.player.items[server::Player::GDP] = 24000;
    context.player.items[server::Player::Diamond] = 100;
    server::SetSupervisorLevel(context, 2, 1);
    // The caller's change runs last, so it can replace the values above, such as the 100 diamonds.
    if (change) change(context);
  });
  game.Press("ManoBtn");
  game.RunUntilShown("UIBeautyStageView");
  game.RunUntilAnswered();
}

void contest::AwaitMatch(Play& game) {
  game.RunUntil("the match runs", [] { return BeautyContestController::Instance().isGameStart; });
}

void contest::Join(Play& game) {
  // Seeded before the press, so that whatever the match draws from here on is the same in each
  // run.
  engine::Random::Seed(7);
  game.Press("joinBtn");
  AwaitMatch(game);
}

void contest::StartMatch(Play& game, int stage) {
  game.Press("Stage" + std::to_string(stage) + "/enrollBtn");
  Join(game);
}

void contest::Cheer(Play& game, int times) {
  for (int i = 0; i < times; ++i) {
    game.Press("supportBtn");
    game.Run(0.15);
  }
}

void contest::FillBar() {
  // The bar starts 20 short of its end, so little is left to fill once the popularity is added.
  Match().slider = Match().popularity.Max - 20;
  BeautyContestController::Instance().AddPresentPop(Match().popularity.Max, false, nullptr);
}

void contest::ClaimResult(Play& game) {
  game.Press("getRewardBtn");
  game.RunUntilGone("UIBeautyResultView");
  // The answers have to be in before a caller compares balances or starts the next match.
  game.RunUntilAnswered();
}
