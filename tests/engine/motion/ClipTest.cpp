/*
 * Plays clips through the two components that run them, Animator and ClipPlayer, and checks how
 * faulty JSON is reported. Most tests parse a template, instantiate it, show or trigger it and
 * then move time by hand with App::Step, so the expected values follow from the keys. The fixture
 * starts the app before each test, ahead of any node. One test needs no node and asks a bare Clip
 * which moments lie in a span of time.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/app/App.h"
#include "engine/draw/Template.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Clip.h"
#include "engine/scene/Node.h"
#include "engine/scene/Type.h"

using namespace engine;
using testing::HasSubstr;

namespace {

// What stands before the dot names a child; with nothing there the node itself is meant. Absent
// names no child, and its key must do no harm. Exit states no length, so its longest track gives
// it 0.6.
constexpr const char* form = R"({"name": "Form", "active": false,
  "Animator": {"start": "Idle", "clips": [
    {"name": "Idle", "length": 2},
    {"name": "Enter", "ease": "Linear", "next": "Idle", "moments": [[0, "begin"], [0.2, "end"]],
     "keys": {"Panel.scale": [[0, 0], [0.2, 1]], ".opacity": [[0, 0.5], [0.2, 1]], "Absent.x": [[0, 5]]}},
    {"name": "Exit", "ease": "Linear", "keys": {"Panel.x": [[0, 0], [0.4, 100]], "Panel.active": [[0, 1], [0.4, 0]], ".active": [[0, 1], [0.6, 0]]}},
    {"name": "UI_Btn_Press", "loop": true, "keys": {".rotation": [[0, 0], [0.1, 5]]}}]},
  "children": [{"name": "Panel", "scale": [-1, 1]}]})";

class ClipTest : public testing::Test {
 protected:
  void SetUp() override { App::Start({.headless = true, .fast = true}); }
  Node* Make(const std::string& json) { return Template::Parse("Test.prefab", json)->Instantiate(nullptr); }
};

}  // namespace

TEST_F(ClipTest, AnimatorKnowsItsStartAsSoonAsItIsShown) {
  Node* node = Make(form);
  auto* animator = node->Get<Animator>();
  // The trigger comes while the node is still hidden and is not kept: once shown, the animator
  // plays Idle, not Enter.
  animator->SetTrigger("OnEnter");
  EXPECT_EQ(animator->CurrentLength(), 0);
  node->SetActive(true);
  EXPECT_EQ(animator->Current(), "Idle");
  EXPECT_EQ(animator->CurrentLength(), 2);
  EXPECT_FLOAT_EQ(animator->Length("Exit"), 0.6f);
  EXPECT_EQ(animator->Length("None"), 0);
}

TEST_F(ClipTest, TriggerPlaysItsClipAndWhatFollows) {
  Node* node = Make(form);
  node->SetActive(true);
  auto* animator = node->Get<Animator>();
  std::string moments;
  animator->onMoment.Add(nullptr, [&](const std::string& name) { moments += name + " "; });
  animator->SetTrigger("OnEnter");
  EXPECT_EQ(node->Opacity(), 0.5f);
  App::Step(0.1f);
  EXPECT_NEAR(node->Child(0)->Scale().x, 0.5f, 0.01f);
  EXPECT_EQ(moments, "begin ");
  App::Step(0.1f);
  // Idle has no keys, so the last values of Enter stay and the scale does not go back to the
  // template's -1.
  EXPECT_EQ(node->Child(0)->Scale().x, 1);
  EXPECT_EQ(node->Opacity(), 1);
  EXPECT_EQ(moments, "begin end ");
  EXPECT_EQ(animator->Current(), "Idle");
  animator->SetTrigger("Unknown");
  EXPECT_EQ(animator->Current(), "Idle");
}

TEST_F(ClipTest, HiddenAnimatorTakesItsChangesBack) {
  Node* node = Make(form);
  node->SetActive(true);
  auto* animator = node->Get<Animator>();
  animator->SetTrigger("OnEnter");
  App::Step(0.1f);
  animator->SetTrigger("OnExit");
  // After 0.5 s both Panel tracks, 0.4 long, have ended, but the root's own track runs to 0.6, so
  // Exit is still the present clip.
  for (int i = 0; i < 5; ++i) App::Step(0.1f);
  EXPECT_FALSE(node->Child(0)->ActiveSelf());
  EXPECT_EQ(node->Child(0)->AnchoredPosition().x, 100);
  EXPECT_EQ(animator->Current(), "Exit");
  App::Step(0.1f);
  App::Step(0.1f);
  EXPECT_FALSE(node->ActiveSelf());
  // Exit has hidden its own node at 0.6. Hiding takes back what the clips changed, so the next
  // showing starts from the template's values.
  EXPECT_TRUE(node->Child(0)->ActiveSelf());
  EXPECT_EQ(node->Child(0)->AnchoredPosition().x, 0);
  EXPECT_EQ(node->Child(0)->Scale(), (Vector2{-1, 1}));
  EXPECT_EQ(node->Opacity(), 1);
  node->SetActive(true);
  EXPECT_EQ(animator->Current(), "Idle");
}

TEST_F(ClipTest, FlagPlaysItsClipWhileItIsSet) {
  Node* node = Make(form);
  node->SetActive(true);
  auto* animator = node->Get<Animator>();
  animator->SetFlag("UI_Btn_Press", true);
  App::Step(0.05f);
  // Setting a flag that is already set must not restart the clip, or the rotation would be back at
  // 0.
  animator->SetFlag("UI_Btn_Press", true);
  EXPECT_GT(node->Rotation(), 1);
  animator->SetFlag("UI_Btn_Press", false);
  EXPECT_EQ(animator->Current(), "Idle");
}

TEST_F(ClipTest, PlayerBeginsAnewWheneverItIsShown) {
  Node* node = Make(R"({"name": "Card", "ClipPlayer": {"clips": [
    {"name": "Rise", "ease": "Linear", "keys": {".y": [[0, 0], [0.2, 20]]}},
    {"name": "Fall", "ease": "Linear", "keys": {".y": [[0, 20], [0.4, 0]]}}]}})");
  auto* player = node->Get<ClipPlayer>();
  const auto y = [&] { return node->AnchoredPosition().y; };
  App::Step(0.1f);
  EXPECT_NEAR(y(), 10, 0.01f);
  node->SetActive(false);
  node->SetActive(true);
  EXPECT_EQ(y(), 0);
  for (int i = 0; i < 3; ++i) App::Step(0.1f);
  EXPECT_EQ(y(), 20);
  EXPECT_FALSE(player->Playing());

  player->speed = 0.5f;
  EXPECT_TRUE(player->Play("Fall"));
  // At half speed 0.2 s move the clip by 0.1 of its 0.4, a quarter of the way from 20 to 0.
  App::Step(0.2f);
  EXPECT_NEAR(y(), 15, 0.01f);
  EXPECT_FALSE(player->Play("None"));
  player->SetTime(player->Length("Fall"));
  player->Stop();
  App::Step(0.1f);
  EXPECT_EQ(y(), 0);

  player->defaultClip = "Fall";
  EXPECT_FLOAT_EQ(player->DefaultLength(), 0.4f);
}

TEST_F(ClipTest, EachMomentPassesOnceATurn) {
  Clip clip;
  clip.length = 1;
  clip.moments = {{0, "a"}, {0.5f, "b"}, {1, "c"}};
  for (const double step : {0.1, 0.25, 0.3, 1.0, 2.5}) {
    std::map<std::string, int> count;
    const double turns = 10;
    for (double time = 0; time < turns; time += step) {
      // In a looping clip a span includes its start but not its end, so neighbouring spans do not
      // count a moment twice. The last span is cut at 10, and a step of 2.5 passes several turns
      // in one call.
      for (const auto& name : clip.MomentsBetween(time, std::min(time + step, turns), true)) ++count[name];
    }
    EXPECT_EQ(count["a"], 10) << step;
    EXPECT_EQ(count["b"], 10) << step;
    EXPECT_EQ(count["c"], 9) << step;  // the tenth comes with the next turn
  }
  // Without looping nothing repeats after 1, and the moment at the very end is passed too.
  EXPECT_THAT(clip.MomentsBetween(0.5, 3, false), testing::ElementsAre("b", "c"));
}

TEST_F(ClipTest, FaultyClipsNameTheirPlace) {
  // Each faulty clip stands beside the text its error must contain; .x[1] is the key, counted from
  // 0, whose time goes back.
  const std::pair<const char*, const char*> cases[] = {
      {R"({"lenght": 1})", "lenght"},
      {R"({"keys": {"Panel.colour": [[0, 1]]}})", "Panel.colour"},
      {R"({"keys": {"Panel": [[0, 1]]}})", "Panel"},
      {R"({"keys": {".x": []}})", ".x"},
      {R"({"keys": {".x": [[1, 0], [0, 1]]}})", ".x[1]"},
      {R"({"keys": {".x": [[0, "one"]]}})", "a number"},
      {R"({"ease": "Springy"})", "Springy"},
  };
  for (const auto& [clip, told] : cases) {
    try {
      Template::Parse("Test.prefab", std::string(R"({"ClipPlayer": {"clips": [)") + clip + "]}}");
      ADD_FAILURE() << clip;
    } catch (const TemplateError& error) {
      EXPECT_THAT(error.what(), HasSubstr("Test.prefab"));
      EXPECT_THAT(error.what(), HasSubstr(told));
    }
  }
}
