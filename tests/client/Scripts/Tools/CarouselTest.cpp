/*
 * Drives a ring of cells by finger, by index and by its own timer, a number of steps at a time,
 * and checks which cells the window shows, which one rests in the middle and which indexes are
 * reported. Make builds the strip and has to run first in a test; Seen and Middle then read the
 * cells' places relative to the middle of the window.
 */
#include <gmock/gmock.h>

#include "client/Scripts/Tools/Carousel.h"
#include "engine/draw/Template.h"
#include "tests/engine/widgets/Touching.h"

using namespace engine;
using testing::ElementsAre;

namespace {

// Cells 90 wide with 10 between them; the middle of the window is the place of rest.
class CarouselTest : public TouchingTest {
 protected:
  void Make(int cells, const std::string& fields = "") {
    carousel = Template::Parse("strip", R"({"size": [290, 100], "Image": {}, "Carousel": {"CellSize": [90, 90],
      "Spacing": [10, 10])" + fields + "}}")
                   ->Instantiate(nullptr)
                   ->Get<Carousel>();
    for (int i = 0; i < cells; ++i) {
      Node* cell = Node::Make(std::to_string(i), nullptr);
      cell->SetSizeDelta({90, 90});
      carousel->AddChild(cell);
    }
    carousel->OnIndexChange = [this](int index) { told.push_back(index); };
    Steps(cells);
  }
  // The cells that the window shows, from its start.
  std::string Seen() const {
    std::string seen;
    for (int i = 0; i < carousel->CellCount(); ++i) {
      const Node* cell = carousel->node->Child(i);
      // Cells lie 100 apart, so those at -100, 0 and 100 count and one at 200 doesn't. The names
      // come in child order, which follows the places: 4 stands before 0 in "401".
      if (std::abs(cell->LocalPosition().x) < 150) seen += cell->name;
    }
    return seen;
  }
  float Middle() const {
    float nearest = 1000;
    for (int i = 0; i < carousel->CellCount(); ++i) {
      const float x = carousel->node->Child(i)->LocalPosition().x;
      if (std::abs(x) < std::abs(nearest)) nearest = x;
    }
    return nearest;
  }

  Carousel* carousel = nullptr;
  std::vector<int> told;
};

}  // namespace

TEST_F(CarouselTest, ADragEndsWithACellInTheMiddle) {
  Make(5);
  EXPECT_EQ(Seen(), "401");
  const Vector2 finger = Pull(TouchingTest::Middle(carousel->node), {-156, 0}, 6);
  // Of the 156 pulled the strip has followed 130, which brings cell 1 from 100 to -30.
  EXPECT_NEAR(Middle(), -30, 0.01);
  Pointer::Release(finger);
  Steps(4);
  // Four steps have closed 12 of the 30; the eight after them are more than the rest needs.
  EXPECT_NEAR(Middle(), -18, 0.01) << "four tenths of the way";
  Steps(8);
  EXPECT_NEAR(Middle(), 0, 0.01);
  EXPECT_EQ(Seen(), "012");
  EXPECT_EQ(carousel->CurrentIndex(), 1);
  Swipe(TouchingTest::Middle(carousel->node), {270, 0}, 9);
  Steps(12);
  EXPECT_EQ(Seen(), "340");
  // The swipe back from 1 passes 0 and ends at 4, and both are reported.
  EXPECT_THAT(told, ElementsAre(1, 0, 4));
}

TEST_F(CarouselTest, TheNumbersGoRound) {
  Make(5, R"(, "TweenStepCount": 4)");
  for (const int index : {2, 4, 5, -1}) {
    carousel->MoveToIndex(index);
    // A request made while the strip is still moving is dropped: the index stays that of the first
    // one, with 5 read as 0 and -1 as 4.
    carousel->MoveToIndex(3);
    Steps(8);
    EXPECT_EQ(carousel->CurrentIndex(), (index + 5) % 5);
    EXPECT_NEAR(Middle(), 0, 0.01);
  }
  EXPECT_EQ(Seen(), "340");
}

TEST_F(CarouselTest, MovesOnByItselfUnlessItIsHeld) {
  Make(4, R"(, "AutoLoop": true, "TweenStepCount": 2)");
  Steps(34);
  EXPECT_EQ(carousel->CurrentIndex(), 1);
  // 20 is less than half of the 100 between cells, so the release goes back to cell 1 and the next
  // move has to come from the timer.
  const Vector2 finger = Pull(TouchingTest::Middle(carousel->node), {20, 0}, 2);
  Steps(60);
  EXPECT_EQ(carousel->CurrentIndex(), 1);
  Pointer::Release(finger);
  Steps(36);
  EXPECT_EQ(carousel->CurrentIndex(), 2);
}

TEST_F(CarouselTest, AShortStripStandsStill) {
  Make(2, R"(, "AutoLoop": true)");
  // Two cells take 190 of the 290, so swipe, index and timer all have to leave them in place.
  Swipe(TouchingTest::Middle(carousel->node), {-100, 0}, 4);
  carousel->MoveToIndex(1);
  Steps(60);
  EXPECT_EQ(Seen(), "01");
  EXPECT_EQ(carousel->node->Child(0)->LocalPosition().x, 0);

  // Cells of another show: the numbers count from the new first one.
  carousel->node->ClearChildren();
  Steps(1);
  for (int i = 0; i < 4; ++i) carousel->AddChild(Node::Make("n", nullptr));
  Steps(40);
  EXPECT_GE(carousel->CurrentIndex(), 0);
  EXPECT_LT(carousel->CurrentIndex(), 4);
}
