/*
 * Checks eases and tweens by stepping the app by hand and comparing a node's values with the
 * expected ones. The fixture's moves are linear, so half the time is half the way, and its
 * callbacks append words to one string that shows what was called and in which order. The tests
 * cover when a start value is read, how loops and sequences divide their time, and what happens
 * when a callback or the loss of the target ends a tween early.
 */
#include <gtest/gtest.h>

#include "engine/app/App.h"
#include "engine/draw/Label.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"

using namespace engine;

namespace {

class TweenTest : public testing::Test {
 protected:
  void SetUp() override {
    App::Start({.headless = true, .fast = true});
    node = Node::Make("node", nullptr);
  }
  float X() const { return node->AnchoredPosition().x; }
  Tween MoveX(float to, float seconds) { return Tween::MoveX(node, to, seconds).SetEase(Ease::Linear); }
  Ref<Node> node;
  std::string calls;
  std::function<void()> Note(const char* what) {
    return [this, what] { calls += what; };
  }
};

}  // namespace

TEST(EaseTest, Curves) {
  // Values at half time, such as 0.5 cubed = 0.125 for InCubic and 1 - 0.125 = 0.875 for OutCubic.
  // InBack dips below 0 and OutBack rises above 1, so results must not be clamped.
  const struct {
    Ease ease;
    float half;
  } cases[] = {{Ease::Linear, 0.5f},      {Ease::InQuad, 0.25f},      {Ease::OutQuad, 0.75f},
               {Ease::InCubic, 0.125f},   {Ease::OutCubic, 0.875f},   {Ease::InQuart, 0.0625f},
               {Ease::OutQuart, 0.9375f}, {Ease::InQuint, 0.03125f},  {Ease::OutQuint, 0.96875f},
               {Ease::InSine, 0.29289f},  {Ease::OutSine, 0.70711f},  {Ease::InBack, -0.0877f},
               {Ease::OutBack, 1.0877f},  {Ease::OutBounce, 0.7656f}, {Ease::OutElastic, 1.0156f}};
  for (const auto& [ease, half] : cases) {
    EXPECT_NEAR(Apply(ease, 0.5f), half, 1e-3f) << EnumNames(ease)[static_cast<int>(ease)];
  }
  // The names are indexed by the enum's values and end with a null, so an ease added there is
  // tested here without being listed.
  for (int i = 0; EnumNames(Ease{})[i]; ++i) {
    const Ease ease = static_cast<Ease>(i);
    const std::string name = EnumNames(ease)[i];
    EXPECT_EQ(Apply(ease, 0), 0) << name;
    EXPECT_EQ(Apply(ease, 1), 1) << name;
    EXPECT_NEAR(Apply(ease, 0.001f), 0, 0.02f) << name;
    EXPECT_NEAR(Apply(ease, 0.999f), 1, 0.02f) << name;
    if (name.starts_with("InOut")) {
      EXPECT_NEAR(Apply(ease, 0.5f), 0.5f, 1e-5f) << name;
    }
  }
}

TEST_F(TweenTest, ReadsItsStartAfterTheDelay) {
  MoveX(100, 0.2f).SetDelay(0.2f);
  App::Step(0.1f);
  node->SetAnchoredPosition({50, 7});
  App::Step(0.1f);
  EXPECT_EQ(X(), 50);
  App::Step(0.1f);
  // The start was read when the delay ended, so it is the 50 set meanwhile, and halfway to 100 is
  // 75.
  EXPECT_NEAR(X(), 75, 0.01f);
  App::Step(0.1f);
  EXPECT_EQ(node->AnchoredPosition(), (Vector2{100, 7}));
}

TEST_F(TweenTest, LastUpdateShowsTheEndAndThenItCompletesOnce) {
  std::vector<float> seen;
  Tween tween = MoveX(0.3f, 0.3f).OnUpdate([&] { seen.push_back(X()); }).OnComplete(Note("done "));
  for (int i = 0; i < 20; ++i) App::Step(0.1f);
  // Three steps of 0.1 must make three updates: rounding may neither ask for a fourth nor leave
  // the last short of 0.3.
  ASSERT_EQ(seen.size(), 3u);
  EXPECT_EQ(seen.back(), 0.3f);
  EXPECT_EQ(calls, "done ");
  EXPECT_FALSE(tween.Running());
  tween.Kill(true);
  EXPECT_EQ(calls, "done ");
}

TEST_F(TweenTest, EndlessLoopsBeginFromTheFirstStart) {
  node->SetAnchoredPosition({10, 0});
  Tween tween = MoveX(20, 0.2f).SetLoops(-1);
  // 41 steps are 20 turns of 0.2 s and a half. If a turn began where the last one ended, x would
  // stay at 20.
  for (int i = 0; i < 41; ++i) App::Step(0.1f);
  EXPECT_NEAR(X(), 15, 0.01f);
  EXPECT_TRUE(tween.Running());
  tween.Kill();

  MoveX(0, 0.2f).SetLoops(2, true).OnComplete(Note("back"));
  App::Step(0.2f);
  EXPECT_NEAR(X(), 0, 0.01f);
  App::Step(0.2f);
  EXPECT_NEAR(X(), 15, 0.01f);
  EXPECT_EQ(calls, "back");
}

TEST_F(TweenTest, KilledInsideACallbackItStaysAndDoesNotComplete) {
  Tween tween = MoveX(100, 0.3f).OnComplete(Note("done"));
  tween.OnUpdate([&] { tween.Kill(); });
  for (int i = 0; i < 5; ++i) App::Step(0.1f);
  EXPECT_NEAR(X(), 33.3f, 0.1f);
  EXPECT_EQ(calls, "");
}

TEST_F(TweenTest, KilledToCompleteItJumpsToTheEnd) {
  Tween sequence = Tween::Sequence();
  sequence.Append(MoveX(10, 1)).AppendCallback(Note("a")).Append(MoveX(30, 1)).AppendCallback(Note("b"));
  sequence.OnComplete([&] {
    calls += "c";
    // The sequence is completing already, so this must not call the completion again.
    sequence.Kill(true);
  });
  App::Step(0.1f);
  sequence.Kill(true);
  EXPECT_EQ(X(), 30);
  EXPECT_EQ(calls, "abc");
}

TEST_F(TweenTest, CompletionMayStartTheNextOne) {
  MoveX(10, 0.1f).OnComplete([this] {
    calls += "first ";
    // Even with a length of 0 it waits for the next step, so x is still 10 after this one.
    MoveX(20, 0).OnComplete(Note("second "));
  });
  App::Step(0.1f);
  EXPECT_EQ(calls, "first ");
  EXPECT_EQ(X(), 10);
  App::Step(0.1f);
  EXPECT_EQ(calls, "first second ");
  EXPECT_EQ(X(), 20);
}

TEST_F(TweenTest, EndsQuietlyWithItsTarget) {
  Tween plain = MoveX(10, 0.2f).OnUpdate(Note("update")).OnComplete(Note("done"));
  Tween sequence = Tween::Sequence().Append(MoveX(10, 0.2f)).AppendCallback(Note("called")).OnComplete(Note("done"));
  Tween owned = Tween::Sequence(node).InsertCallback(0.2f, Note("late"));
  // It has no target, so it alone outlives the node.
  Tween free = Tween::Sequence().InsertCallback(0.2f, Note("free"));
  node->Destroy();
  EXPECT_FALSE(plain.Running());
  for (int i = 0; i < 5; ++i) App::Step(0.1f);
  EXPECT_EQ(calls, "free");
}

TEST_F(TweenTest, RunsOnWhileItsTargetIsHidden) {
  MoveX(10, 0.2f);
  node->SetActive(false);
  App::Step(0.2f);
  EXPECT_EQ(X(), 10);
}

TEST_F(TweenTest, TheLatestOfSeveralOnOneValueWins) {
  MoveX(100, 0.2f).OnComplete(Note("one "));
  MoveX(-100, 0.2f).OnComplete(Note("two "));
  App::Step(0.1f);
  EXPECT_LT(X(), 0);
  App::Step(0.1f);
  // Both run to their end, and the one made later writes last.
  EXPECT_EQ(X(), -100);
  EXPECT_EQ(calls, "one two ");
}

TEST_F(TweenTest, SequencePlaysItsPartsInTime) {
  node->SetOpacity(0.3f);
  // The move takes 0 to 0.2 with the scaling beside it, the pause lasts to 0.4 and the fade to
  // 0.6.
  Tween::Sequence()
      .Append(MoveX(10, 0.2f))
      .Join(Tween::Scale(node, {2, 2}, 0.1f))
      .AppendCallback(Note("moved "))
      .AppendInterval(0.2f)
      .Append(Tween::Fade(node, 0, 0.2f).SetEase(Ease::Linear).From([this] { node->SetOpacity(1); }))
      .InsertCallback(0.6f, Note("end "))
      .OnComplete(Note("complete"));
  App::Step(0.1f);
  EXPECT_NEAR(X(), 5, 0.01f);
  EXPECT_EQ(node->Scale().x, 2);
  App::Step(0.1f);
  EXPECT_EQ(calls, "moved ");
  App::Step(0.1f);
  // From is not called before the fade begins at 0.4, so the opacity is untouched during the
  // pause.
  EXPECT_EQ(node->Opacity(), 0.3f);
  App::Step(0.2f);
  EXPECT_NEAR(node->Opacity(), 0.5f, 0.01f);
  App::Step(0.1f);
  EXPECT_EQ(node->Opacity(), 0);
  EXPECT_EQ(calls, "moved end complete");
}

TEST_F(TweenTest, SequenceMayBeKilledFromItsLastCallback) {
  Tween sequence = Tween::Sequence().Join(MoveX(10, 0.2f)).SetEase(Ease::InQuad).OnComplete(Note("complete"));
  sequence.AppendCallback([&] {
    calls += "last ";
    sequence.Kill();
  });
  App::Step(0.1f);
  // The ease bends the time of the whole sequence: 0.5 squared is a quarter, and a quarter of the
  // way to 10 is 2.5.
  EXPECT_NEAR(X(), 2.5f, 0.01f);
  App::Step(0.1f);
  App::Step(0.1f);
  EXPECT_EQ(X(), 10);
  EXPECT_EQ(calls, "last ");
}

TEST_F(TweenTest, SequenceLoopsFromTheFirstStart) {
  node->SetAnchoredPosition({5, 0});
  Tween::Sequence().Append(MoveX(10, 0.2f)).AppendCallback(Note("x")).Append(MoveX(20, 0.2f)).SetLoops(2);
  App::Step(0.3f);
  EXPECT_NEAR(X(), 15, 0.01f);
  App::Step(0.2f);
  // This is 0.1 into the second turn, halfway from the first start, 5, to 10.
  EXPECT_NEAR(X(), 7.5f, 0.01f);
  App::Step(0.3f);
  EXPECT_EQ(X(), 20);
  EXPECT_EQ(calls, "xx");
}

TEST_F(TweenTest, KillsAndPausesAllOfATarget) {
  Node* other = Node::Make("other", nullptr);
  MoveX(10, 0.2f);
  Tween::Sequence().Append(Tween::MoveX(other, 10, 0.2f)).Join(Tween::Fade(node, 0, 0.2f));
  Tween unrelated = Tween::MoveY(other, 10, 0.2f);
  // A sequence stands still as a whole if one of its parts belongs to the target, so the other
  // node's x waits too, while unrelated goes on.
  Tween::PauseAll(node);
  App::Step(0.1f);
  EXPECT_EQ(X(), 0);
  EXPECT_EQ(other->AnchoredPosition().x, 0);
  Tween::ResumeAll(node);
  App::Step(0.1f);
  EXPECT_NEAR(X(), 5, 0.01f);
  Tween::KillAll(node);
  App::Step(0.1f);
  EXPECT_NEAR(X(), 5, 0.01f);
  // No ease was set for the fade; 0.25 left at half time is what OutQuad gives.
  EXPECT_NEAR(node->Opacity(), 0.25f, 0.01f);
  EXPECT_EQ(other->AnchoredPosition().y, 10);
}

TEST_F(TweenTest, ThrowingCallbackIsNotTheEnd) {
  MoveX(10, 0.2f).OnUpdate([] { throw std::runtime_error("on purpose"); }).OnComplete(Note("done"));
  App::Step(0.1f);
  App::Step(0.1f);
  EXPECT_EQ(X(), 10);
  EXPECT_EQ(calls, "done");
}

TEST_F(TweenTest, TurnsTheShortWayOrThroughAllTurns) {
  node->SetRotation(350);
  Tween::RotateShortWay(node, 10, 0.2f).SetEase(Ease::Linear);
  App::Step(0.1f);
  // The short way runs from -10 to 10, with 0 in the middle. Rotate below goes the full 720
  // degrees and so passes 370.
  EXPECT_NEAR(node->Rotation(), 0, 0.01f);
  App::Step(0.1f);
  EXPECT_EQ(node->Rotation(), 10);
  Tween::Rotate(node, 730, 0.2f).SetEase(Ease::Linear);
  App::Step(0.1f);
  EXPECT_NEAR(node->Rotation(), 370, 0.01f);
}

TEST_F(TweenTest, TypesWholeCharactersAndTagsCostNothing) {
  auto* label = Node::Make("label", nullptr)->Add<Label>();
  label->node->SetSize({400, 100});
  label->SetText("before");
  // All of these characters are equally wide.
  const auto characters = [&] {
    Mesh mesh;
    label->Fill(mesh);
    float width = 0;
    for (size_t i = 0; i + 3 < mesh.vertices.size(); i += 4) {
      width += mesh.vertices[i + 1].position.x - mesh.vertices[i].position.x;
    }
    // Each character is as wide as the font size, so the sum of the widths counts them.
    return std::lround(width / static_cast<float>(label->FontSize()));
  };
  Tween typing = Tween::Type(label, "你好<color=#FF0000>世界</color>", 0.4f);
  App::Step(0.1f);
  EXPECT_EQ(characters(), 1);
  App::Step(0.2f);
  // The third character stands inside the colour tag, whose own letters take no typing time.
  EXPECT_EQ(characters(), 3);
  typing.Kill();
  App::Step(0.2f);
  EXPECT_EQ(characters(), 3);
  label->SetText("你好<color=#FF0000>世界</color>");
  EXPECT_EQ(characters(), 4);
}

TEST_F(TweenTest, CompletingByKillLetsTheCallbackUseTheHandle) {
  // The callback replaces the very handle whose Kill is calling it, so the tween must live on
  // until that call returns.
  Tween handle = MoveX(10, 1).OnComplete([&] { handle = MoveX(20, 1).OnComplete([&] { handle = {}; }); });
  handle.Kill(true);
  EXPECT_TRUE(handle.Running()) << "the follow-up";
  handle.Kill(true);
  EXPECT_EQ(X(), 20);
}
