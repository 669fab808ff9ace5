#include "engine/draw/Image.h"
#include "engine/scene/Type.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Pointer.h"
#include "tests/engine/widgets/Touching.h"

using namespace engine;

namespace {

std::string heard;

class Ear : public Component, public PointerDown, public PointerUp, public PointerExit, public PointerClick {
 public:
  void OnPointerDown(const PointerEvent&) override { heard += "down "; }
  void OnPointerUp(const PointerEvent&) override { heard += "up "; }
  void OnPointerExit(const PointerEvent&) override { heard += "exit "; }
  void OnPointerClick(const PointerEvent&) override { heard += "click "; }
};

class DragEar : public Component, public PointerDrag {
 public:
  void OnPress(const PointerEvent&) override { heard += "press "; }
  void OnBeginDrag(const PointerEvent&) override { heard += "begin "; }
  void OnDrag(const PointerEvent&) override { heard += "drag "; }
  void OnEndDrag(const PointerEvent&) override { heard += "end "; }
};

class PointerTest : public TouchingTest {};

}  // namespace

TEST_F(PointerTest, EachPressTellsItsStory) {
  const struct {
    const char* name;
    std::vector<Vector2> moves;
    bool cancelled;
    const char* alone;
    const char* belowADrag;
  } cases[] = {
      {"tap", {}, false, "down up click ", "down press up click "},
      {"trembling", {{4, 0}, {8, 3}, {1, 0}}, false, "down up click ", "down press up click "},
      {"slow drag and back",
       {{4, 0}, {12, 0}, {20, 0}, {4, 0}},
       false,
       "down up click ",
       "down press up begin drag drag end "},
      {"swipe and back", {{40, 0}, {4, 0}}, false, "down up ", "down press up begin drag drag end "},
      {"leaving", {{200, 0}}, false, "down exit up ", "down press exit up begin drag end "},
      {"cancelled", {{4, 0}}, true, "down up ", "down press up "},
  };
  Node* parent = Box("parent", nullptr, {}, {300, 300});
  Node* node = Box("node", parent, {}, {100, 100});
  node->Add<Ear>();
  Component* drags = parent->Add<DragEar>();
  for (const bool below : {false, true}) {
    drags->SetEnabled(below);
    for (const auto& test : cases) {
      heard.clear();
      Pointer::Press(Middle(node));
      for (const Vector2 move : test.moves) Pointer::Move(Middle(node) + move);
      if (test.cancelled) {
        App::SendFocus(false);
      } else {
        Pointer::Release(Pointer::Position());
      }
      EXPECT_EQ(heard, below ? test.belowADrag : test.alone) << test.name;
      EXPECT_EQ(Pointer::TouchCount(), 0);
    }
  }
}

TEST_F(PointerTest, AFingerMaySlipOffTheEdge) {
  Node* node = Box("node", nullptr, {}, {100, 100});
  node->Add<Ear>();
  Box("neighbour", nullptr, {100, 0}, {100, 100})->Add<Button>();
  heard.clear();
  for (const float slip : {20, 40}) {
    Pointer::Press(Middle(node) + Vector2{45, 0});
    Pointer::Release(Middle(node) + Vector2{45 + slip, 0});
  }
  EXPECT_EQ(heard, "down up click down exit up ");
}

TEST_F(PointerTest, ADoubleTapReachesWhatComesUnderTheFingerUnlessThatIsGuarded) {
  for (const bool isGuarded : {false, true}) {
    for (const bool comesByItself : {false, true}) {
      Node* next = Box("next", nullptr, {}, {100, 100});
      next->Add<Ear>();
      if (isGuarded) next->Add<DoubleTapGuard>();
      Node* first = Box("first", nullptr, {}, {100, 100});
      first->Add<Button>()->onClick.Add(first, [=] { first->SetActive(false); });
      heard.clear();
      for (int tap = 0; tap < 5; ++tap) {
        Pointer::Press(Middle(next));
        if (comesByItself) first->SetActive(false);
        Pointer::Release(Middle(next));
        Steps(7);
      }
      EXPECT_EQ(heard, isGuarded ? "down up down up down up down up click "
                                 : "down up click down up click down up click down up click ");
    }
  }
}

TEST_F(PointerTest, AGuardedButtonMayBeHitAtTheSecondTry) {
  Node* node = Box("node", nullptr, {}, {100, 100});
  node->Add<Ear>();
  node->Add<DoubleTapGuard>();
  heard.clear();
  for (const float off : {60.0f, 40.0f}) {
    Pointer::Press(Middle(node) + Vector2{0, off});
    Pointer::Release(Middle(node) + Vector2{0, off});
  }
  EXPECT_EQ(heard, "down up click ");
}

TEST_F(PointerTest, ABlockerMayLetGoAfterAWhile) {
  Node* node = Box("node", nullptr, {}, {100, 100});
  node->Add<Ear>();
  node->Add<PressBlocker>()->seconds = 0.5f;
  heard.clear();
  for (int tap = 0; tap < 3; ++tap) {
    Pointer::Press(Middle(node));
    Pointer::Release(Middle(node));
    Steps(10);
  }
  EXPECT_EQ(heard, "down up click ");
}

TEST_F(PointerTest, ReleaseComesAlsoWhenTheNodeIsHiddenMeanwhile) {
  Node* node = Box("node", nullptr, {}, {100, 100});
  node->Add<Ear>();
  heard.clear();
  Pointer::Press(Middle(node));
  node->SetActive(false);
  Pointer::Release(Middle(node));
  EXPECT_EQ(heard, "down up ");
  node->SetActive(true);
  Pointer::Press(Middle(node));
  node->Destroy();
  Steps(1);
  Pointer::Release({360, 640});
  EXPECT_EQ(heard, "down up down ");
}

TEST_F(PointerTest, OneFingerIsFollowedUnlessSeveralAreAllowed) {
  Node* node = Box("node", nullptr, {}, {100, 100});
  node->Add<Ear>();
  for (const bool several : {false, true}) {
    Pointer::SetMultiTouch(several);
    heard.clear();
    Pointer::Press({1, 1}, 7);
    EXPECT_FALSE(Pointer::WentDown());
    Pointer::Press(Middle(node), 8);
    EXPECT_EQ(Pointer::TouchCount(), several ? 2 : 1);
    EXPECT_EQ(Pointer::Position(), (Vector2{1, 1}));
    Steps(1);
    EXPECT_TRUE(Pointer::WentDown());
    Steps(1);
    EXPECT_FALSE(Pointer::WentDown());
    Pointer::Release(Middle(node), 8);
    Pointer::Release({1, 1}, 7);
    EXPECT_EQ(heard, several ? "down up click " : "");
  }
}

TEST_F(PointerTest, OnlyWhatAFingerCouldTouchIsReached) {
  Node* canvas = Node::Make("canvas", nullptr);
  canvas->Add<Canvas>();
  Node* frame = Box("frame", canvas, {0, 0}, {300, 300});
  frame->Add<ClipArea>();
  const struct {
    const char* name;
    std::function<void(Node&)> change;
    bool reached;
  } cases[] = {
      {"plain", [](Node&) {}, true},
      {"transparent",
       [](Node& node) {
         node.Get<Image>()->SetColor({1, 1, 1, 0});
       },
       true},
      {"faded", [](Node& node) { node.SetOpacity(0); }, true},
      {"turned", [](Node& node) { node.SetRotation(45); }, true},
      {"hidden", [](Node& node) { node.SetActive(false); }, false},
      {"flat", [](Node& node) { node.SetScale(0); }, false},
      {"takes no touches", [](Node& node) { node.Get<Image>()->SetTakesTouches(false); }, false},
      {"clipped away",
       [](Node& node) {
         node.SetAnchoredPosition({250, 0});
       },
       false},
      {"clipped in its middle",
       [](Node& node) {
         node.SetAnchoredPosition({160, 0});
       },
       true},
      {"off the screen",
       [](Node& node) {
         node.SetParent(nullptr), node.SetAnchoredPosition({450, 0});
       },
       false},
      {"covered",
       [&](Node&) {
         Box("cover", frame, {}, {120, 120});
       },
       false},
      {"covered by its own part",
       [&](Node& node) {
         Box("part", &node, {}, {120, 120});
       },
       true},
      {"on a canvas that is off", [&](Node&) { canvas->Get<Canvas>()->SetEnabled(false); }, false},
  };
  for (const auto& test : cases) {
    Node* node = Box("node", frame, {}, {100, 100});
    int clicks = 0;
    node->Add<Button>()->onClick.Add(nullptr, [&] { ++clicks; });
    test.change(*node);
    EXPECT_EQ(Pointer::CanReach(*node), test.reached) << test.name;
    Pointer::Tap(*node);
    EXPECT_EQ(clicks, test.reached) << test.name;
    frame->ClearChildren();
    node->Destroy();
  }
}

TEST_F(PointerTest, APressAreaHearsWhatNothingInFrontKeepsFromIt) {
  Node* city = Box("city", nullptr, {}, {720, 1280});
  city->Add<PressThrough>();
  Node* house = Box("house", city, {}, {100, 100});
  int clicks = 0;
  house->Add<Button>()->onClick.Add(nullptr, [&] { ++clicks; });
  Node* canvas = Node::Make("canvas", nullptr);
  canvas->Add<Canvas>();
  Node* ground = Node::Make("ground", canvas);
  ground->SetSizeDelta({720, 600});
  PressArea* area = ground->Add<PressArea>();
  area->onPress = [](const PointerEvent&) { heard += "press "; };
  area->onHold = [](const PointerEvent&) { heard += "hold "; };
  area->onRelease = [](const PointerEvent&) { heard += "release "; };
  const auto touch = [&](Vector2 place) {
    heard.clear();
    Pointer::Press(Pointer::WorldToScreen(place));
    Steps(2);
    Pointer::Release(Pointer::WorldToScreen(place));
    return heard;
  };
  EXPECT_EQ(touch({200, 0}), "press hold hold release ");
  EXPECT_EQ(touch({200, 400}), "");
  EXPECT_EQ(touch({0, 0}), "press hold hold release ");
  EXPECT_EQ(clicks, 1);
  Node* window = Box("window", nullptr, {}, {300, 300});
  EXPECT_EQ(touch({100, 0}), "");
  window->SetActive(false);
  canvas->Get<Canvas>()->SetEnabled(false);
  EXPECT_EQ(touch({0, 0}), "");

  canvas->Get<Canvas>()->SetEnabled(true);
  heard.clear();
  Pointer::Press({360, 640});
  canvas->Get<Canvas>()->SetEnabled(false);
  Steps(2);
  EXPECT_EQ(heard, "press release ");
  Pointer::Release({360, 640});
  EXPECT_EQ(heard, "press release ");
}

TEST_F(PointerTest, ButtonsSinkAndRiseAndClickOnlyWhenTheyMay) {
  Node* node = Box("node", nullptr, {}, {100, 100});
  Button* button = node->Add<Button>();
  int clicks = 0;
  button->onClick.Add(nullptr, [&] { ++clicks; });
  Pointer::Press(Middle(node));
  EXPECT_LT(node->Scale().x, 1);
  button->SetInteractable(false);
  Pointer::Release(Middle(node));
  EXPECT_EQ(node->Scale().x, 1);
  Pointer::Tap(*node);
  EXPECT_EQ(clicks, 0);
  button->SetInteractable(true);
  Pointer::Press(Middle(node));
  node->SetActive(false);
  node->SetActive(true);
  EXPECT_EQ(node->Scale().x, 1);
  Pointer::Cancel();
  Pointer::Tap(*node);
  EXPECT_EQ(clicks, 1);
  const Vector2 nearEdge = Middle(node) + Vector2{49, 0};
  Pointer::Press(nearEdge);
  Pointer::Release(nearEdge);
  EXPECT_EQ(clicks, 2);
}
