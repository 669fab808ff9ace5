/*
 * Tests how a scroll view shares touches with the buttons inside it and the view around it, and
 * how it moves by drag, glide, wheel, setter and tween. The view is built from a template, with
 * counters on its move and click events. Gestures run frame by frame through the pointer, since
 * speed and the return from beyond an end depend on frames.
 */
#include "engine/draw/Template.h"
#include "engine/motion/Tween.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Pointer.h"
#include "engine/widgets/ScrollView.h"
#include "tests/engine/widgets/Touching.h"

using namespace engine;

namespace {

// Content of 1400 in a view of 400 leaves offsets from 0 to 1000. The button covers the middle of
// the view, so drags from there begin on it.
constexpr const char* view = R"({"name": "view", "size": [300, 400], "Image": {}, "ClipArea": {}, "ScrollView": {},
  "children": [{"name": "content", "anchor": "stretchTop", "size": [0, 1400],
                "children": [{"name": "button", "anchor": "top", "size": [200, 390], "Image": {}, "Button": {}}]}]})";

class ScrollViewTest : public TouchingTest {
 protected:
  void SetUp() override {
    TouchingTest::SetUp();
    scroll = Template::Parse("view", view)->Instantiate(nullptr)->Get<ScrollView>();
    scroll->onMove.Add(nullptr, [this] { ++moves; });
    button = scroll->content->Child(0)->Get<Button>();
    button->onClick.Add(nullptr, [this] { ++clicks; });
    Steps(2);
  }
  float Offset() const { return scroll->Offset().y; }
  ScrollView* scroll;
  Button* button;
  int moves = 0;
  int clicks = 0;
};

}  // namespace

TEST_F(ScrollViewTest, TakesADragFromTheButtonsInIt) {
  EXPECT_EQ(moves, 0);
  Pointer::Tap(*button->node);
  EXPECT_EQ(clicks, 1);
  const Vector2 start = Middle(scroll->node);
  // Ten units a frame: the first step is too short to start the drag and is not made up for, which
  // leaves 90 of 100. The steps of 50 further down lose nothing.
  const Vector2 end = Pull(start, {0, 100}, 10);
  EXPECT_TRUE(scroll->Dragging());
  EXPECT_EQ(button->node->Scale().x, 1);
  EXPECT_EQ(Offset(), 90);
  EXPECT_FLOAT_EQ(scroll->content->AnchoredPosition().y, 90);
  Pointer::Release(end);
  EXPECT_EQ(clicks, 1);
  // Ten units a frame at 300 a second means 30 frames a second.
  EXPECT_NEAR(scroll->Velocity().y, 300, 1);
  Steps(5);
  EXPECT_GT(Offset(), 110);
  // A press stops the glide where it is.
  Pointer::Press(start);
  const float caught = Offset();
  Steps(3);
  EXPECT_EQ(Offset(), caught);
}

TEST_F(ScrollViewTest, LeavesASlippedTapToTheButtonsWhereNothingScrolls) {
  const Vector2 start = Middle(button->node);
  Swipe(start, {0, 25}, 2);
  EXPECT_EQ(clicks, 0);
  // Content as tall as the view has nothing to scroll, so the same slip now counts as a click.
  scroll->content->SetSizeDelta({0, 400});
  Swipe(start, {0, 25}, 2);
  EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollViewTest, TheSpeedIsThatOfTheLastFrames) {
  const Vector2 end = Pull(Middle(scroll->node), {0, 200}, 4);
  // The finger rests for four frames before it lifts, so the earlier movement no longer gives any
  // speed.
  Steps(4);
  Pointer::Release(end);
  EXPECT_EQ(scroll->Velocity(), Vector2{});
  Steps(3);
  EXPECT_EQ(Offset(), 200);
}

TEST_F(ScrollViewTest, ReturnsFromBeyondItsEnds) {
  const struct {
    float start;
    float way;
    float between;
    // Beyond an end the content follows at half the way: from 980, 20 units reach 1000 and the
    // other 20 count as 10, which gives 1010.
    float end;
  } cases[] = {{0, -100, -50, 0}, {1000, 100, 1050, 1000}, {980, 40, 1010, 1000}};
  for (const auto& test : cases) {
    scroll->SetOffset({0, test.start});
    const Vector2 end = Pull(Middle(scroll->node), {0, test.way}, 1);
    EXPECT_FLOAT_EQ(Offset(), test.between);
    Steps(4);
    Pointer::Release(end);
    Steps(40);
    EXPECT_EQ(Offset(), test.end);
    const int before = moves;
    Steps(5);
    EXPECT_EQ(moves, before);
  }
}

TEST_F(ScrollViewTest, WhoeverSetsThePlaceHasItToHimself) {
  Swipe(Middle(scroll->node), {0, 200}, 3);
  Steps(1);
  // Position 1 is the top and 0 the bottom, so 0.25 lies at 750 of 1000. Setting it must also end
  // the glide of the swipe.
  scroll->SetVerticalPosition(0.25f);
  Steps(3);
  EXPECT_FLOAT_EQ(Offset(), 750);
  EXPECT_FLOAT_EQ(scroll->VerticalPosition(), 0.25f);

  Swipe(Middle(scroll->node), {0, -200}, 3);
  moves = 0;
  // The tween moves the content node directly; the view has to take over that place and report the
  // moves.
  Tween::MoveY(scroll->content, 300, 0.2f);
  Steps(10);
  EXPECT_EQ(Offset(), 300);
  EXPECT_GE(moves, 5);

  // Content shorter than the view has no range, and the offset must stay 0.
  scroll->content->SetSizeDelta({0, 200});
  scroll->SetOffset({});
  scroll->SetVerticalPosition(0);
  EXPECT_EQ(Offset(), 0);
}

TEST_F(ScrollViewTest, LeavesTheOtherDirectionToWhatLiesAround) {
  Node* pages = Node::Make("pages", nullptr);
  pages->SetSizeDelta({300, 400});
  Node* content = Node::Make("content", pages);
  content->SetSizeDelta({900, 400});
  ScrollView* around = pages->Add<ScrollView>();
  around->content = content;
  around->horizontal = true;
  around->vertical = false;
  around->SetOffset({300, 0});
  scroll->node->SetParent(content);
  // The larger part of the movement decides which view gets the drag; the other one stays exactly
  // where it was.
  Swipe(Middle(scroll->node), {-100, 20}, 4);
  EXPECT_EQ(around->Offset().x, 400);
  EXPECT_EQ(Offset(), 0);
  around->SetOffset({300, 0});
  Swipe(Middle(scroll->node), {20, 100}, 4);
  EXPECT_EQ(around->Offset().x, 300);
  EXPECT_EQ(Offset(), 100);
}

TEST_F(ScrollViewTest, TheWheelStopsAtTheEnds) {
  Pointer::Move(Middle(scroll->node));
  Pointer::Wheel(-1);
  const float step = Offset();
  EXPECT_GT(step, 0);
  for (int i = 0; i < 30; ++i) Pointer::Wheel(-1);
  EXPECT_EQ(Offset(), 1000);
  for (int i = 0; i < 30; ++i) Pointer::Wheel(1);
  EXPECT_EQ(Offset(), 0);
}
