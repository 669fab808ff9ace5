/*
 * Tests a slider's value, its limits, and the fill and knob that show it. The fixture parses a
 * slider with whole values from 0 to 10 and records each reported change, so the tests can check
 * what was reported as well as where the value ended.
 */
#include <cmath>

#include "engine/draw/Image.h"
#include "engine/draw/Template.h"
#include "engine/widgets/Slider.h"
#include "tests/engine/widgets/Touching.h"

using namespace engine;

namespace {

// A width of 200 for 10 values puts the knob 20 units further per value, starting at -100.
constexpr const char* bar = R"({"name": "bar", "size": [200, 40], "Image": {},
  "Slider": {"min": 0, "max": 10, "whole": true, "fill": "full", "handle": "knob"},
  "children": [{"name": "full", "Image": {"touchable": false}},
               {"name": "knob", "size": [20, 20]}]})";

class SliderTest : public TouchingTest {
 protected:
  void SetUp() override {
    TouchingTest::SetUp();
    slider = Template::Parse("bar", bar)->Instantiate(nullptr)->Get<Slider>();
    slider->onChange.Add(nullptr, [this](float value) { changes.push_back(value); });
  }
  Slider* slider;
  std::vector<float> changes;
};

}  // namespace

TEST_F(SliderTest, TheValueStaysWithinItsRange) {
  const struct {
    float wanted;
    float value;
  } cases[] = {{4, 4}, {4.4f, 4}, {11, 10}, {-3, 0}, {INFINITY, 10}, {NAN, 0}, {7, 7}, {-INFINITY, 0}};
  for (const auto& test : cases) {
    slider->SetValue(test.wanted);
    EXPECT_EQ(slider->Value(), test.value) << test.wanted;
    EXPECT_FLOAT_EQ(slider->node->Find("full")->Get<Image>()->FillAmount(), test.value / 10);
    EXPECT_FLOAT_EQ(slider->node->Find("knob")->LocalPosition().x, test.value * 20 - 100);
  }
  // 4.4 rounds to the 4 already set and reports nothing, hence seven changes from eight cases.
  EXPECT_EQ(changes, (std::vector<float>{4, 10, 0, 10, 0, 7, 0}));
}

TEST_F(SliderTest, ALowerMaximumTakesTheValueWithIt) {
  slider->SetValue(8);
  slider->SetMax(5);
  // Raising the maximum does not bring the 8 back.
  slider->SetMax(20);
  slider->SetMin(6);
  EXPECT_EQ(changes, (std::vector<float>{8, 5, 6}));
  // With both limits at 6 the fill must be 0, not the result of a division by zero.
  slider->SetMax(6);
  EXPECT_EQ(slider->node->Find("full")->Get<Image>()->FillAmount(), 0);
}

TEST_F(SliderTest, FollowsTheFingerWhileItMay) {
  const Vector2 middle = Middle(slider->node);
  // 55 right of the middle is 155 of 200, or 7.75, which rounds to 8.
  Swipe(middle, {55, 0}, 2);
  EXPECT_EQ(slider->Value(), 8);
  Swipe(middle, {500, 0}, 2);
  EXPECT_EQ(slider->Value(), 10);
  slider->SetInteractable(false);
  Swipe(middle, {-50, 0}, 2);
  EXPECT_EQ(slider->Value(), 10);
}
