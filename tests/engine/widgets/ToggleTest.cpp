/*
 * Tests toggles that share a group, where turning one on turns the others off. Three boxes stand
 * side by side without overlapping, so a tap reaches just one. Each change is written as the
 * toggle's index with + or -, which lets a test check the order of calls too.
 */
#include "engine/widgets/Pointer.h"
#include "engine/widgets/Toggle.h"
#include "tests/engine/widgets/Touching.h"

using namespace engine;

namespace {

class ToggleTest : public TouchingTest {
 protected:
  void SetUp() override {
    TouchingTest::SetUp();
    group = Node::Make("group", nullptr)->Add<ToggleGroup>();
    for (int i = 0; i < 3; ++i) {
      toggles[i] = Box("toggle", group->node, {static_cast<float>(i) * 100, 0}, {90, 90})->Add<Toggle>();
      toggles[i]->SetGroup(group);
      toggles[i]->onChange.Add(nullptr, [this, i](bool on) { changes += std::to_string(i) + (on ? "+" : "-"); });
    }
  }
  // Empties the record, so each check sees only what happened since the one before.
  std::string Take() { return std::exchange(changes, {}); }
  ToggleGroup* group;
  Toggle* toggles[3];
  std::string changes;
};

}  // namespace

TEST_F(ToggleTest, AtMostOneOfAGroupIsOn) {
  EXPECT_EQ(group->On(), nullptr);
  Pointer::Tap(*toggles[0]->node);
  EXPECT_EQ(Take(), "0+");
  Pointer::Tap(*toggles[2]->node);
  EXPECT_EQ(Take(), "0-2+");
  Pointer::Tap(*toggles[2]->node);
  EXPECT_EQ(Take(), "");
  EXPECT_EQ(group->On(), toggles[2]);
  // The group keeps its last toggle on against taps and SetOn alike; only SetAllOff gets past that
  // while allowAllOff is false.
  toggles[2]->SetOn(false);
  EXPECT_TRUE(toggles[2]->IsOn());
  group->SetAllOff();
  EXPECT_EQ(Take(), "2-");
  EXPECT_EQ(group->On(), nullptr);

  group->allowAllOff = true;
  toggles[1]->SetInteractable(false);
  Pointer::Tap(*toggles[1]->node);
  EXPECT_EQ(Take(), "");
  toggles[1]->SetOn(true);
  toggles[1]->SetOn(false);
  EXPECT_EQ(Take(), "1+1-");
}

TEST_F(ToggleTest, SettingQuietlyTouchesNobodyElse) {
  toggles[0]->SetOnWithoutNotify(true);
  toggles[1]->SetOnWithoutNotify(true);
  EXPECT_TRUE(toggles[0]->IsOn());
  EXPECT_EQ(Take(), "");
  // Quiet setting left two on at once, and the next ordinary change clears both.
  toggles[2]->SetOn(true);
  EXPECT_EQ(Take(), "0-1-2+");
}

TEST_F(ToggleTest, MembersComeAndGo) {
  toggles[0]->SetOn(true);
  toggles[0]->SetGroup(nullptr);
  toggles[1]->SetOn(true);
  EXPECT_EQ(Take(), "0+1+");
  // Joining while on counts as being turned on, so toggle 1 has to give way.
  toggles[0]->SetGroup(group);
  EXPECT_EQ(Take(), "1-");
  toggles[0]->node->Destroy();
  EXPECT_EQ(group->On(), nullptr);
  toggles[2]->SetOn(true);
  EXPECT_EQ(Take(), "2+");
}
