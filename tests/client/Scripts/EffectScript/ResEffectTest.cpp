/*
 * Runs the effects frame by frame, watching how many icons the pool has out, what the callback
 * tells and when the guide is let go. In the fixture, Play starts a flight whose callback writes
 * into told, and Run moves the engine and the frame count together, at 30 frames a second. A
 * flight must close with state 1 and leave no icon outside the pool, however it ends.
 */
#include <gtest/gtest.h>

#include "client/Scripts/EffectScript/CommitteeUpgrade.h"
#include "client/Scripts/EffectScript/ResEffect.h"
#include "client/Scripts/UIScript/UISceneUnlockTalk/SceneUnlockTalkController.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/draw/Template.h"
#include "tests/client/FrameWork/Game.h"

namespace {

struct ResEffectTest : testing::Test {
  Game game;
  // The effect finds its pool on its own node, ".", and the pool's template is the child named
  // gold, the name that Play passes on.
  engine::Node* node = engine::Template::Parse("Effect", R"({
    "Pool": {"templates": ["gold"]},
    "ResEffect": {"pool": "."},
    "children": [{"name": "gold"}]})")
                           ->Instantiate(nullptr);
  ResEffect& effect = *node->Get<ResEffect>();
  engine::Node& counter = *engine::Node::Make("Counter", &engine::Scene::Root());
  std::vector<std::pair<int32_t, int>> told;  // the state, and in which frame
  int frame = 0;

  // The body runs before the members are destroyed, so the engine ends while game is still there.
  ~ResEffectTest() override { engine::App::End(); }

  void Play(engine::Vector2 target, int32_t count, bool isRaffle) {
    const auto tell = [this](int32_t state, engine::Node* icon) {
      EXPECT_EQ(icon, &counter);
      told.emplace_back(state, frame);
    };
    effect.Play({0, 0}, target, "gold", tell, &counter, count, isRaffle);
  }
  void Run(double seconds) {
    // Adding 0.5 rounds to the nearest frame; without it a product that falls just under 126, as
    // 4.2 * 30 might, would lose a frame in the cast.
    for (int frames = static_cast<int>(seconds * 30 + 0.5); frames > 0; --frames) {
      ++frame;
      engine::App::Step();
    }
  }
};

}  // namespace

TEST_F(ResEffectTest, TellsOfTheFirstAndOfTheLastLanding) {
  engine::App::Step();
  Play({300, 0}, 3, false);  // two seconds away
  EXPECT_EQ(effect.pool->SpawnedCount(), 1) << "the first one sets off at once";
  Run(1);
  EXPECT_EQ(effect.pool->SpawnedCount(), 3);
  Run(3);
  ASSERT_EQ(told.size(), 2U);
  // State 0 tells of the first landing and 1 of the last, so three icons make two calls and the
  // middle one lands untold.
  EXPECT_EQ(told[0].first, 0);
  EXPECT_NEAR(told[0].second, 60, 2);
  EXPECT_EQ(told[1].first, 1);
  EXPECT_NEAR(told[1].second, 80, 4);
  EXPECT_EQ(effect.pool->SpawnedCount(), 0);
}

TEST_F(ResEffectTest, EveryFlightComesToAnEnd) {
  const struct {
    const char* name;
    engine::Vector2 target;
    int32_t count;
    bool isRaffle;
    bool isHidden;
  } cases[] = {{"no way to go", {0, 0}, 2, false, false},
               {"a ticket", {3000, 0}, 1, true, false},
               {"a number left to chance", {30, 0}, 0, false, false},
               {"hidden on the way", {300, 0}, 3, false, true}};
  for (const auto& [name, target, count, isRaffle, isHidden] : cases) {
    SCOPED_TRACE(name);
    told.clear();
    Play(target, count, isRaffle);
    Run(0.5);
    // After half a second of a flight that takes two, nothing has landed. Hiding the node skips
    // state 0, so only the closing 1 is told, and the icons must still go back to the pool.
    if (isHidden) node->SetActive(false);
    Run(2);
    ASSERT_FALSE(told.empty());
    EXPECT_EQ(told.back().first, 1);
    EXPECT_EQ(told.size(), isHidden ? 1U : 2U);
    EXPECT_EQ(effect.pool->SpawnedCount(), 0);
  }
}

TEST_F(ResEffectTest, TheGuideWaitsForTheCommitteesEffect) {
  TutorialController& guide = TutorialController::Instance();
  SceneUnlockTalkController::Instance().OnGameOpened();
  const auto checks = [&] {
    return std::ranges::count_if(game.TakeLog(), [](const auto& line) { return line.find("暂停引导") != line.npos; });
  };
  // Empties the log, so that the counts below start from nothing.
  checks();
  for (const bool isTakenAway : {false, true}) {
    guide.isBuildingTransfer = true;
    engine::Ref<engine::Node> town = engine::Node::Make("Town", &engine::Scene::Root());
    town->Add<CommitteeUpgrade>();
    Run(4.2);
    EXPECT_TRUE(guide.isBuildingTransfer);
    EXPECT_EQ(checks(), 0);
    // Left alone, the effect ends by itself between 4.2 and 4.5 seconds. Destroyed before that, it
    // must clear isBuildingTransfer all the same, or the guide would stay held up.
    if (isTakenAway) town->Destroy();
    Run(0.3);
    EXPECT_FALSE(guide.isBuildingTransfer);
    EXPECT_EQ(checks(), 1);
    EXPECT_FALSE(town);
  }
}
