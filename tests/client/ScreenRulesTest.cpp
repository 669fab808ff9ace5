/*
 * Instantiates one form whose children keep or break the screen rules, steps the engine once, and
 * checks both what FindScreenFaults reports and what ListPressable offers.
 */
#include <gmock/gmock.h>

#include "client/Screen.h"
#include "engine/draw/Template.h"
#include "engine/scene/Node.h"
#include "tests/client/FrameWork/Game.h"
#include "tests/client/ScreenRules.h"

TEST(ScreenRules, FindWhatAPlayerCanNotReadOrPress) {
  Game game;
  // Later siblings lie above earlier ones, so Mask hides Behind, whose 40 by 40 button goes
  // unreported. Scaled shows letters of 40 * 0.5 = 20, under 24, though its fontSize alone would
  // pass.
  engine::Template::Parse("Form", R"({"name": "Form", "anchor": "stretch", "children": [
    {"name": "Behind", "size": [40, 40], "Image": {}, "Button": {}},
    {"name": "Mask", "anchor": "stretch", "Image": {}},
    {"name": "Fine", "pos": [0, 500], "size": [88, 88], "Image": {}, "Button": {}},
    {"name": "Small", "pos": [0, 400], "size": [200, 80], "Image": {}, "Button": {}},
    {"name": "Outside", "pos": [340, 300], "Image": {}, "Button": {}},
    {"name": "Covered", "pos": [0, 200], "Image": {}, "Button": {}},
    {"name": "Cover", "pos": [0, 200], "Image": {}},
    {"name": "Scaled", "scale": 0.5, "Label": {"text": "a", "fontSize": 40}},
    {"name": "Speech", "pos": [300, -300], "size": [200, 40], "Label": {"text": "a", "fontSize": 24}},
    {"name": "Unfilled", "Label": {"text": "{0}", "fontSize": 24}}]})")
      ->Instantiate(nullptr);
  engine::App::Step();
  using testing::Key;
  // The map sorts its keys, so the order here is alphabetical, not that of the form.
  EXPECT_THAT(FindScreenFaults(),
              testing::ElementsAre(Key("Form/Covered: out of reach"), Key("Form/Outside: off the canvas"),
                                   Key("Form/Scaled: letters under 24"), Key("Form/Small: a button under 88"),
                                   Key("Form/Speech: the screen's edge cuts the text"),
                                   Key("Form/Unfilled: a placeholder is left")));
  // Being small or off the canvas doesn't keep a button from this list, but lying beneath Cover or
  // Mask does.
  EXPECT_EQ(Screen::ListPressable(), "Fine, Outside, Small");
  engine::App::End();
}
