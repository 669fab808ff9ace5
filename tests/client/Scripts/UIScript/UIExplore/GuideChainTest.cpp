#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/UIScript/UIExplore/ExploreController.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "server/features/UIExplore.h"
#include "server/features/UISceneUnlockTalk.h"
#include "tests/client/Scripts/UIScript/UITutorial/Guide.h"

namespace {

class ExploreGuide : public Play {
 protected:
  // The merchant building stands, and the chain goes on from there.
  void FollowToTheFirstStage(const ServerCall& change = {}) {
    EnterGame(Village::Middle, [&](server::Context& context) {
      context.player.items[server::Player::GDP] = 12000;
      context.player.Get<server::Guide>() = {.talk = 7, .step = 13002};
      if (change) change(context);
    });
    for (const int32_t step : {13002, 13003, 13004, 13005}) guided::Follow(*this, step);
  }
};

TEST_F(ExploreGuide, SendsTheFirstTeamOut) {
  FollowToTheFirstStage([](server::Context& context) { context.player.Get<server::Exploration>() = {}; });
  for (const int32_t step : {13006, 13007, 13008}) guided::Follow(*this, step);
  RunUntilShown("Stage1/stageGo/TimeGo");
  EXPECT_EQ(Explorers().IsWorkingExplorerList.size(), 1u);
  EXPECT_FALSE(Find("TutorialView"));
}

TEST_F(ExploreGuide, IsGivenUpWhenATeamIsOutAlready) {
  FollowToTheFirstStage([](server::Context& context) {
    context.player.Get<server::Exploration>().teams[1] = {.members = {1}, .endsAt = context.now + 3600};
  });
  RunUntil("the chain is over", [] { return !TutorialController::Instance().model.IsStepPending(); });
  EXPECT_FALSE(Find("TutorialView"));
  Press("MemberBtn");
  RunUntilShown("UIExploreMember");

  OnServer([](server::Context& context) { context.player.items[server::Player::GDP] = 30000; });
  NetWorkRequest::GetPlayerGDP();
  guided::SkipTalk(*this);
  EXPECT_TRUE(TutorialController::Instance().IsAt(5001)) << "the next talk came at its mark";
}

}  // namespace
