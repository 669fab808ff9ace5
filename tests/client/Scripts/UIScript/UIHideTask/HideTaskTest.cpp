#include <set>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Request/Building.h"
#include "client/Scripts/Network/Request/UIHideTask.h"
#include "engine/draw/Renderer.h"
#include "tables/TableConfig.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Restarts.h"
#include "tests/client/Scripts/UIScript/UIHideTask/HiddenFigure.h"

namespace TaskWindow {
namespace {

// With the means for the committee's next level.
void EnterWithCommittee(Play& game, uint32_t level) {
  game.EnterGame(Village::Middle, [level](server::Context& context) {
    context.player.Get<server::City>().buildings[server::City::committee].level = level;
    HiddenStage(1, 0)(context);
  });
}

void UpgradeCommittee(Play& game) {
  NetWorkRequest::UpgradeBuilding(server::City::committee);
  game.Press("normalBtn_Gray");
  game.RunUntilGone("UIShowRewardsView");
}

void FindFourTimes(Play& game) {
  EnterWithCommittee(game, 1);
  for (int find = 1; find <= 4; ++find) EXPECT_EQ(FindFigure(game), std::to_string(find) + "/10");
}

void FindTheRest(Play& game) {
  game.EnterGame();
  Open(game);
  EXPECT_EQ(game.TextOf("HideTaskBG/Bar"), "4/10");
  Close(game);
  for (int find = 5; find <= 10; ++find) {
    EXPECT_FALSE(HasDot(game, "Task/Hidden"));
    EXPECT_EQ(FindFigure(game), std::to_string(find) + "/10");
  }
  EXPECT_TRUE(HasDot(game, "Task/Hidden"));
  const int32_t diamonds = Diamonds();
  Open(game);
  ClaimStage(game);
  EXPECT_EQ(Diamonds(), diamonds + 30);
  EXPECT_EQ(game.TextOf("HideTaskBG/Bar"), "0/10");
  EXPECT_FALSE(game.Find("Cover1"));
  EXPECT_TRUE(game.Find("Cover2"));
  Close(game);

  EXPECT_FALSE(game.Find("hideTaskItem")) << "stage 2 waits for committee 2";
  UpgradeCommittee(game);
  EXPECT_EQ(FindFigure(game), "1/10");
}

}  // namespace

TEST(HiddenTask, KeepsItsFindsAndGoesOnWithTheCommittee) { PlayWithRestarts({FindFourTimes, FindTheRest}); }

TEST_F(Play, TheLastHiddenStageRaisesTheStatueAtOnce) {
  EnterGame(Village::Middle, HiddenStage(4, 10));
  EXPECT_FALSE(Find("statueGo"));
  Open(*this);
  ClaimStage(*this);
  CloseReward(*this);
  EXPECT_TRUE(Find("finishHideTaskGo"));
  Close(*this);
  EXPECT_FALSE(Find("hideTaskItem"));
  const int32_t diamonds = Diamonds();
  Press("statueBtn");
  RunUntilGone("statueBtn");
  EXPECT_EQ(Diamonds(), diamonds + 50);
}

TEST_F(Play, TheHiddenTaskFailsWhenTheCommitteeOutgrowsIt) {
  EnterWithCommittee(*this, 2);
  RunUntilShown("hideTaskItem");
  UpgradeCommittee(*this);
  EXPECT_FALSE(Find("hideTaskItem"));
  Open(*this);
  EXPECT_TRUE(Find("finishHideTaskGo"));
  NetWorkRequest::ProgressHideTask();
  RunUntilAnswered();
  EXPECT_TRUE(HasLogged("HideTaskIDErr"));
}

// Whatever can be pressed in the city lies above the figure, and leaves its middle free.
class HidingPlaces : public Play, public testing::WithParamInterface<Village> {};

// As if every coin, supervisor and upgrade were offered at once.
static void ShowAllButtons(const engine::Node& city) {
  for (const MyButton* button : city.GetAllInChildren<MyButton>()) button->node->SetActive(true);
  Play::Run(0.01);
}

// Whole on the screen, with nothing before its middle.
static bool IsInSight(const engine::Node& button) {
  const engine::Rect area = button.WorldRect();
  if (area.x < -360 || area.Max().x > 360) return false;
  for (const engine::Vector2 corner : {engine::Vector2{-1, -1}, {-1, 1}, {1, -1}, {1, 1}}) {
    const engine::Vector2 place = area.Center() + engine::Vector2{corner.x * area.width, corner.y * area.height} / 5;
    if (engine::Pointer::At(engine::Pointer::WorldToScreen(place)) != &button) return false;
  }
  return true;
}

// The first control that loses taps to the figure's button.
static std::string CoveredBy(const engine::Node& button) {
  const engine::Rect area = button.WorldRect();
  for (const auto& below : engine::Renderer::VisibleGraphics()) {
    const engine::Node& node = *below.graphic->node;
    if (&node == &button) break;
    const engine::Rect rect = node.WorldRect();
    const bool overlaps =
        rect.x < area.Max().x && rect.Max().x > area.x && rect.y < area.Max().y && rect.Max().y > area.y;
    if (overlaps && below.graphic->TakesTouches() && Screen::ControlOf(node)) return node.Path();
  }
  return "";
}

TEST_P(HidingPlaces, CanBeTappedAndTakeNoOtherTaps) {
  EnterGame(GetParam(), HiddenStage(GetParam() == Village::New ? 1 : 4, 0));
  RunUntilShown("hideTaskItem");
  Run(1);
  std::set<std::pair<float, float>> places;
  for (const auto& stage : ConfigHelper::tableConfig->HideTask) {
    for (const auto& place : stage.taskPos) places.emplace(place.x, place.y);
  }
  for (int screen = 0; screen < 2; ++screen, ChangeScreen(*this)) {
    std::erase_if(places, [](const auto& place) {
      engine::Node* item = Find("hideTaskItem");
      item->SetLocalPosition({place.first, place.second});
      ShowAllButtons(*item->Parent());
      const engine::Node& button = *Find("hideTaskItem/btnClicked");
      EXPECT_EQ(CoveredBy(button), "") << place.first << ", " << place.second;
      return IsInSight(button);
    });
  }
  for (const auto& [x, y] : places) ADD_FAILURE() << "out of sight: " << x << ", " << y;
}
INSTANTIATE_TEST_SUITE_P(HiddenTask, HidingPlaces, testing::Values(Village::New, Village::Late),
                         [](const auto& info) { return info.param == Village::New ? "Signs" : "Buildings"; });

static const DroppedRequest hiddenTaskRequests[] = {
    {.name = "Find",
     .request = ProtoBufType::ProgressHideTask,
     .prepare =
         [](DroppedConnection& game) {
           game.EnterGame();
           WalkToFigure(game);
         },
     .send = [](DroppedConnection& game) { game.Press("btnClicked"); },
     .check = [](DroppedConnection& game,
                 bool reachedServer) { EXPECT_EQ(FindFigure(game), reachedServer ? "2/10" : "1/10"); }},
    {.name = "LastStage",
     .request = ProtoBufType::CompleteHideTask,
     .prepare =
         [](DroppedConnection& game) {
           game.EnterGame(Village::New, HiddenStage(4, 10));
           Open(game);
         },
     .send = [](DroppedConnection& game) { game.Press("btnGetHideRewards"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           EXPECT_EQ(game.Find("finishHideTaskGo") != nullptr, reachedServer);
           EXPECT_EQ(game.Find("statueGo") != nullptr, reachedServer);
           EXPECT_EQ(HasDot(game, "Task/Hidden"), !reachedServer);
         }},
};
DROPPED_CONNECTIONS(HiddenTask, hiddenTaskRequests);

}  // namespace TaskWindow
