/*
 * Plays small figures and particle effects on a simulated clock and checks what they show at given
 * times: a loudspeaker's repeated call, a change of skin, the fit of a figure to its rectangle, a
 * portrait's kisses and the order of particles. MakeFigure gives the figure that the tools act on,
 * and Clip tells what runs on its track 0.
 */
#include <gmock/gmock.h>

#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/EffectScript/ChangeSpineAni.h"
#include "client/Scripts/Tools/ParticleTools.h"
#include "client/Scripts/Tools/SkeletonGraphicRespectRectTransform.h"
#include "client/Scripts/Tools/SpineAnimationTool.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/draw/Template.h"
#include "tables/GeneralTables.h"
#include "tests/client/FrameWork/Game.h"

using engine::Figure;
using engine::Node;
using engine::Vector2;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class FiguresTest : public testing::Test {
 protected:
  static Figure* MakeFigure() {
    Figure* figure = Node::Make("Figure", nullptr)->Add<Figure>();
    figure->data = engine::FigureData::Parse("Speaker", R"({"size": [10, 10], "bones": [{"name": "body"}],
      "skins": {"default": {}, "gold": {}},
      "clips": {"idle": {"length": 1, "keys": {}}, "kiss": {"length": 1.5, "keys": {}}, "animation": {"length": 1, "keys": {}}}})");
    figure->startClip = "idle";
    figure->Initialize(true);
    return figure;
  }
  // A track with nothing on it reads as an empty name.
  static std::string Clip(const Figure* figure) { return figure->Current(0) ? figure->Current(0)->clip : ""; }

  Game game;
};

}  // namespace

TEST_F(FiguresTest, LoudspeakersAnnounceUntilTheyAreGone) {
  QuenmarkConfig::TableConfig tables;
  tables.General.resize(1);
  tables.General[0].General_Type = QuenmarkConfig::GeneralType::TyphonTime;
  tables.General[0].Int_Arg0 = 30;
  // The tables are handed over directly and not through Load, so the indexes are built by hand.
  tables.BuildIndexes();
  ConfigHelper::tableConfig = &tables;
  int announced = 0;
  Figure* figure = MakeFigure();
  auto* speaker = figure->node->Add<SpineAnimationTool>();
  // Three starts must count as one: after 61 seconds there are two calls, for 30 and 60, and not
  // six.
  for (int again = 0; again < 3; ++again) speaker->StartTyphonAnimation([&] { ++announced; });
  Game::Run(29);
  EXPECT_EQ(announced, 0);
  EXPECT_EQ(Clip(figure), "idle");
  Game::Run(32);
  EXPECT_EQ(announced, 2);
  EXPECT_EQ(Clip(figure), "animation");
  figure->node->Destroy();
  // Long enough for two more calls if the timer outlived its node.
  Game::Run(60);
  EXPECT_EQ(announced, 2);
}

TEST_F(FiguresTest, SkinsThatAreUnknownChangeNothing) {
  Figure* figure = MakeFigure();
  // Drops the lines from making the figure, since the next check wants exactly one.
  game.TakeLog();
  SpineAnimationTool::RefreshSpineSkin(*figure, "gold");
  EXPECT_THAT(game.TakeLog(), ElementsAre(HasSubstr("Speaker刷新皮肤名称:gold")));
  SpineAnimationTool::RefreshSpineSkin(*figure, "pink");
  EXPECT_THAT(game.TakeLog(), Contains(HasSubstr("Speaker的皮肤pink未找到")));
}

TEST_F(FiguresTest, AMatchedFigureIsScaledWithItsRectangle) {
  Figure* figure = MakeFigure();
  auto* fitter = figure->node->Add<SkeletonGraphicRespectRectTransform>();
  fitter->skeletonGraphic = figure;
  figure->node->SetSize({20, 50});
  // There is nothing to scale by until the bounds are cached.
  EXPECT_FALSE(fitter->RespectRectTranform());
  ASSERT_TRUE(fitter->CacheRectTransformWithBounds());
  // The 10 by 10 figure fits into 20 by 50 at twice its size, the smaller of 2 and 5, and the
  // rectangle shrinks to match.
  EXPECT_EQ(figure->node->Size(), Vector2(20, 20));
  figure->node->SetSize({40, 10});
  Game::Run(0.1f);
  // 40 by 10 would allow 4 and 1; the smaller one is used for both directions.
  EXPECT_EQ(figure->Scale(), Vector2(1, 1));
  fitter->m_preserveAspectRatio = false;
  fitter->RespectRectTransform();
  // Now the width scales by 4 and the height by 1. In the figure's own units the corner is (5,
  // 10): half its width and its full height.
  EXPECT_EQ(figure->FromWorld(figure->node->WorldRect().Max()), Vector2(5, 10)) << "corner lies on corner";
}

TEST_F(FiguresTest, PortraitsKissNowAndThen) {
  Figure* figure = MakeFigure();
  auto* portrait = figure->node->Add<ChangeSpineAni>();
  portrait->skeletonGraphic = figure;
  portrait->intervalTime = {3, 6};
  portrait->StartIdle();
  Game::Run(2);
  // At 4.5 seconds in all the first wait could be over, while the new one, of at least 3, has come
  // to 2.5.
  portrait->StartIdle();
  Game::Run(2.5);
  EXPECT_EQ(Clip(figure), "idle") << "the wait began anew";
  float waited = 2.5f;
  for (; waited < 6 && Clip(figure) != "kiss"; waited += 0.25f) Game::Run(0.25);
  EXPECT_LT(waited, 6);

  // Equal ends make the wait exact: a kiss from about 4 to 5.5, then 4 seconds from its end, so
  // the next begins near 9.5 and is seen at 10.25.
  portrait->intervalTime = {4, 4};
  portrait->StartIdle();
  Game::Run(4.25);
  EXPECT_EQ(Clip(figure), "kiss");
  Game::Run(1.75);
  EXPECT_EQ(Clip(figure), "idle");
  Game::Run(4.25);
  EXPECT_EQ(Clip(figure), "kiss");
  Game::Run(2);
  figure->node->SetActive(false);
  figure->node->SetActive(true);
  Game::Run(10);
  EXPECT_EQ(Clip(figure), "idle") << "hiding it has ended that";
}

TEST_F(FiguresTest, ParticlesPlayOneAfterAnother) {
  Node* effect = engine::Template::Parse("effect", R"({"active": false,
    "ParticleTools": {"particles": ["A", "B"], "delays": [0.5, 1], "playCount": 2, "playDelayTime": 2},
    "children": [{"name": "A", "Particles": {"playsByItself": false, "duration": 0.1, "lifetime": 0.1}},
                 {"name": "B", "Particles": {"playsByItself": false, "duration": 0.1, "lifetime": 0.1}}]})")
                     ->Instantiate(nullptr);
  // Which one begins in which quarter of a second.
  const auto play = [&](int quarters) {
    std::string begun;
    std::string playing;
    for (int i = 1; i <= quarters; ++i) {
      engine::App::Step(0.25f);
      for (const std::string name : {"A", "B"}) {
        const bool plays = effect->Find(name)->Get<engine::Particles>()->Playing();
        // The variable playing holds the last one begun, so a burst that spans several steps is
        // noted once.
        if (plays && playing != name) begun += (playing = name) + std::to_string(i) + " ";
      }
    }
    return begun;
  };
  effect->SetActive(true);
  EXPECT_EQ(play(1), "");
  // Hiding discards the quarter already waited, so the delays start anew when it is shown.
  effect->SetActive(false);
  effect->SetActive(true);
  // A comes after 0.5 seconds and B 1 second later, in quarters 2 and 6. The second round waits 2
  // seconds and repeats the delays: 6 + 8 + 2 is 16. A third round would show as A30.
  EXPECT_EQ(play(40), "A2 B6 A16 B20 ");
}
