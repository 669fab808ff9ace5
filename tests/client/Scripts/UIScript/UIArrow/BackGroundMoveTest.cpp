/*
 * Drags the city between its two screens with a simulated pointer and checks where it comes to
 * rest. CityX reads the position, 0 for the left screen and -720 for the right one. Begin presses
 * and moves, and Drag adds the release and a second's rest. The tests cover the distance a drag
 * needs, drags that start on a button or are cancelled, and the lock set by the BackGroundMove
 * event.
 */
#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIArrow/BackGroundMove.h"
#include "client/Scripts/UIScript/UIArrow/UIArrow.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"
#include "engine/widgets/Pointer.h"
#include "tests/client/Play.h"

using engine::Pointer;
using engine::Vector2;

namespace {

class BackGroundMoveTest : public Play {
 protected:
  BackGroundMoveTest() { EnterGame(); }

  static float CityX() { return BackGroundController::Instance().uiBackGround->node->OffsetMin().x; }
  // Spreads the way evenly over the frames: {-90, 0} in 3 frames moves by 30 each time. The
  // pointer stays pressed, so the caller has to release or cancel it.
  static void Begin(Vector2 from, Vector2 way, int frames) {
    Pointer::Press(from);
    for (int i = 1; i <= frames; ++i) {
      Pointer::Move(from + way * (static_cast<float>(i) / frames));
      engine::App::Step();
    }
  }
  // Ends when the city rests again.
  static void Drag(Vector2 from, Vector2 way, int frames = 6) {
    Begin(from, way, frames);
    Pointer::Release(from + way);
    Run(1);
  }
  static Vector2 OnSign() { return Pointer::WorldToScreen(Find("Place0/Sign/buildBtn")->WorldRect().Center()); }

  static constexpr Vector2 meadow{360, 290};
};

}  // namespace

TEST_F(BackGroundMoveTest, ALongDragChangesTheScreenAndAShortOneSpringsBack) {
  // 120 is still too short and 121 is enough, so the limit itself springs back.
  Drag(meadow, {-120, 0});
  EXPECT_EQ(CityX(), 0);
  EXPECT_TRUE(Find("rightBtn"));
  Drag(meadow, {-121, 0});
  EXPECT_EQ(CityX(), -720);
  EXPECT_TRUE(Find("liftBtn"));
  EXPECT_FALSE(Find("rightBtn"));
  Drag(meadow, {-300, 0});
  EXPECT_EQ(CityX(), -720) << "the city ends here";
  Drag(meadow, {200, 0});
  EXPECT_EQ(CityX(), 0);
  Drag(meadow, {300, 0});
  EXPECT_EQ(CityX(), 0);

  Press("rightBtn");
  Run(1);
  EXPECT_EQ(CityX(), -720);
  Press("liftBtn");
  Run(1);
  EXPECT_EQ(CityX(), 0);
}

TEST_F(BackGroundMoveTest, ADragThatBeginsOnAButtonIsNoClick) {
  // A quick and a slow drag, both too short to change the screen, so the sign is back in its place
  // at the release.
  for (const int frames : {5, 40}) {
    Drag(OnSign(), {-100, 0}, frames);
    Run(2);
    EXPECT_EQ(BuildingController::Instance().GetCurUnlockPbNum(), 0) << frames;
    EXPECT_FALSE(Find("UIBuildingDetails")) << frames;
  }
  Press("Place0/Sign/buildBtn");
  RunUntilShown("Place0/UIProductBuilding");
}

TEST_F(BackGroundMoveTest, ACancelledDragLeavesEverythingUsable) {
  Begin(OnSign(), {-90, 0}, 3);
  EXPECT_LT(CityX(), 0);
  Pointer::Cancel();
  Run(1);
  EXPECT_EQ(CityX(), 0);
  Press("Place0/Sign/buildBtn");
  RunUntilShown("Place0/UIProductBuilding");
  // The cancelled drag must not leave the city stuck, so a full drag has to work straight after
  // it.
  Drag(meadow, {-200, 0});
  EXPECT_EQ(CityX(), -720);
}

TEST_F(BackGroundMoveTest, PopUpsAndTheGuideHoldTheCity) {
  EventCenter::Broadcast<EventMsgType::BackGroundMove>(true);
  Drag(meadow, {-200, 0});
  EXPECT_EQ(CityX(), 0);
  BackGroundMove& move = *BackGroundController::Instance().uiArrow->backGroundMove;
  // While the city is held, a plain call is refused and reports false; passing true gets past the
  // hold.
  EXPECT_FALSE(move.MoveScreen(false));
  Run(1);
  EXPECT_EQ(CityX(), 0);
  EXPECT_TRUE(move.MoveScreen(true)) << "the guide itself may move it";
  Run(1);
  EXPECT_EQ(CityX(), -720);
  EventCenter::Broadcast<EventMsgType::BackGroundMove>(false);
  Drag(meadow, {200, 0});
  EXPECT_EQ(CityX(), 0);
}
