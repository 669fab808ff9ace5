#include <gtest/gtest.h>

#include "engine/app/App.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/draw/Template.h"
#include "engine/scene/Node.h"
#include "engine/scene/Type.h"

using namespace engine;

namespace {

std::string calls;

class Witness : public Component {
 public:
  std::string label = "w";
  Ref<Node> friendly;
  Ref<Witness> optional;
  int number = 0;
  void Say(const char* what) { calls += label + ":" + what + " "; }
  void Awake() override { Say("awake"); }
  void OnEnable() override { Say("enable"); }
  void Start() override { Say("start"); }
  void Update() override { Say("update"); }
  void LateUpdate() override { Say("late"); }
  void OnDisable() override { Say("disable"); }
  void OnDestroy() override { Say("destroy"); }
};

class Thrower : public Component {
 public:
  void Update() override { throw std::runtime_error("on purpose"); }
};

std::string TakeCalls() {
  std::string taken;
  std::swap(taken, calls);
  return taken;
}

class SceneTest : public testing::Test {
 protected:
  void SetUp() override { App::Start({.headless = true, .fast = true}); }
};

}  // namespace

COMPONENT(Witness, engine::Component, FIELD(label), FIELD(number), FIELD(friendly), OPTIONAL_FIELD(optional))

TEST_F(SceneTest, MomentsComeInTheirOrder) {
  Node* parent = Node::Make("parent", nullptr);
  Node* node = Node::Make("node", parent);
  parent->SetActive(false);
  Witness* witness = node->Add<Witness>();
  EXPECT_EQ(TakeCalls(), "");
  parent->SetActive(true);
  EXPECT_EQ(TakeCalls(), "w:awake w:enable ");
  App::Step();
  EXPECT_EQ(TakeCalls(), "w:start w:update w:late ");
  witness->SetEnabled(false);
  witness->SetEnabled(false);
  App::Step();
  witness->SetEnabled(true);
  EXPECT_EQ(TakeCalls(), "w:disable w:enable ");
  App::Step();
  parent->Destroy();
  EXPECT_EQ(TakeCalls(), "w:update w:late w:disable w:destroy ");
}

namespace {

class Opener : public Component {
 public:
  void Awake() override {
    Node* below = node->Child(0);
    EXPECT_TRUE(below->ActiveInHierarchy());
    below->Add<Witness>();
  }
};

}  // namespace

TEST_F(SceneTest, WhatLiesBelowCountsAsActiveDuringAwake) {
  Node* node = Node::Make("node", nullptr);
  node->SetActive(false);
  Node::Make("below", node);
  node->Add<Opener>();
  node->SetActive(true);
  EXPECT_EQ(TakeCalls(), "w:awake w:enable ");
}

TEST_F(SceneTest, DestroyedObjectsReadAsNullAtOnceAndCountUntilTheFrameEnds) {
  Node* parent = Node::Make("parent", nullptr);
  for (int i = 0; i < 3; ++i) Node::Make("child", parent)->Add<Witness>();
  const Ref<Node> child = parent->Child(1);
  const Ref<Witness> witness = parent->Child(1)->Get<Witness>();
  for (int i = 0; i < parent->ChildCount(); ++i) parent->Child(i)->Destroy();
  EXPECT_FALSE(child);
  EXPECT_FALSE(witness);
  EXPECT_EQ(parent->ChildCount(), 3);
  EXPECT_FALSE(parent->GetInChildren<Witness>());
  App::Step();
  EXPECT_EQ(parent->ChildCount(), 0);

  Node::Make("child", parent);
  parent->ClearChildren();
  EXPECT_EQ(parent->ChildCount(), 0);
}

TEST_F(SceneTest, OneThatThrowsKeepsNobodyFromTheirTurn) {
  Node* node = Node::Make("node", nullptr);
  node->Add<Thrower>();
  node->Add<Witness>();
  App::Step();
  EXPECT_EQ(TakeCalls(), "w:awake w:enable w:start w:update w:late ");
}

namespace {

Job CountFrames(int* count) {
  struct Guard {
    int* count;
    ~Guard() { *count += 100; }
  } guard{count};
  for (int i = 0; i < 3; ++i) {
    ++*count;
    co_await NextFrame();
  }
}

}  // namespace

TEST_F(SceneTest, JobsEndWithTheirOwner) {
  Node* node = Node::Make("node", nullptr);
  int owned = 0;
  int free = 0;
  node->Add<Witness>()->StartJob(CountFrames(&owned));
  Job::StartNextFrame(CountFrames(&free));
  EXPECT_EQ(owned, 1);
  EXPECT_EQ(free, 0);
  App::Step();
  node->SetActive(false);
  node->SetActive(true);
  EXPECT_EQ(owned, 102);
  for (int i = 0; i < 5; ++i) App::Step();
  EXPECT_EQ(owned, 102);
  EXPECT_EQ(free, 103);
}

namespace {

Job WaitFor(std::function<bool()> ready) {
  JobWait wait = Until(std::move(ready));
  co_await wait;
}

}  // namespace

TEST_F(SceneTest, AWaitMayEndItsOwnJob) {
  Node* node = Node::Make("node", nullptr);
  auto state = std::make_shared<int>();
  const std::weak_ptr<int> known = state;
  bool lived = false;
  const JobHandle job = node->Add<Witness>()->StartJob(WaitFor([&, state = std::move(state)] {
    node->SetActive(false);
    lived = !known.expired();
    return true;
  }));
  App::Step();
  EXPECT_TRUE(lived) << "what the wait holds is there until it has answered";
  EXPECT_FALSE(job.Running());
  EXPECT_TRUE(known.expired());
}

TEST_F(SceneTest, DelayedCallsOutliveHidingButNotDestruction) {
  int called = 0;
  Node* hidden = Node::Make("hidden", nullptr);
  Node* destroyed = Node::Make("destroyed", nullptr);
  hidden->Add<Witness>()->Invoke(0.1f, [&] { ++called; });
  destroyed->Add<Witness>()->Invoke(0.1f, [&] { called += 10; });
  hidden->SetActive(false);
  destroyed->Destroy();
  for (int i = 0; i < 5; ++i) App::Step();
  EXPECT_EQ(called, 1);
}

TEST_F(SceneTest, PlacesFollowAnchorsPivotAndParents) {
  Node* parent = Node::Make("parent", nullptr);
  parent->SetSizeDelta({200, 100});
  parent->SetPivot({0, 0});
  parent->SetAnchoredPosition({10, 20});
  Node* child = Node::Make("child", parent);
  child->SetAnchors({0, 0}, {1, 1});
  child->SetOffsets({5, 6}, {-7, -8});
  EXPECT_EQ(child->WorldRect(), (Rect{15, 26, 188, 86}));
  parent->SetScale(2);
  EXPECT_EQ(child->WorldRect(), (Rect{20, 32, 376, 172}));
  const Vector2 place = child->WorldPosition();
  child->SetParent(nullptr, true);
  EXPECT_EQ(child->WorldPosition(), place);
  EXPECT_EQ(child->Scale(), (Vector2{2, 2}));
}

constexpr const char* form = R"({"name": "form", "size": [300, 200],
  "Witness": {"label": "form", "optional": "row/inner"},
  "children": [
    {"name": "friendly", "active": false},
    {"name": "row", "anchor": "stretchTop", "size": [0, 40],
     "children": [{"name": "inner", "Witness": {"label": "inner", "friendly": "/friendly", "number": 7}}]}]})";

TEST_F(SceneTest, TemplatesFillComponentsAndCopiesReferToTheirOwn) {
  const auto made = Template::Parse("form", form);
  EXPECT_EQ(TakeCalls(), "");
  Node* first = made->Instantiate(nullptr);
  Node* second = first->Clone(nullptr);
  EXPECT_EQ(second->name, "form");
  EXPECT_EQ(TakeCalls(),
            "form:awake form:enable inner:awake inner:enable form:awake form:enable inner:awake inner:enable ");
  const Witness* witness = second->Get<Witness>();
  EXPECT_EQ(witness->friendly.get(), second->Find("friendly"));
  EXPECT_EQ(witness->optional->number, 7);
  EXPECT_EQ(witness->optional->friendly.get(), second->Find("friendly"));
  EXPECT_EQ(second->Find("row")->Size(), (Vector2{300, 40}));
}

TEST(TemplateTest, ErrorsNameTemplateNodeAndField) {
  const struct {
    const char* json;
    const char* error;
  } cases[] = {
      {R"({"name": "a", "Witness": {}})", "t, node \"a\", Witness.friendly: there is no node of this name below"},
      {R"({"name": "a", "Witness": {"number": "x", "friendly": "."}})",
       "t, node \"a\", Witness.number: a whole number was expected"},
      {R"({"name": "a", "Witness": {"friendly": ".", "optional": "b"}, "children": [{"name": "b"}]})",
       "t, node \"a\", Witness.optional: \"b\" has no component of the field's type"},
      {R"({"name": "a", "Witness": {"friendly": ".", "nubmer": 1}})",
       "t, node \"a\", Witness: there is no field \"nubmer\""},
      {R"({"name": "a", "children": [{"name": "b", "Nothing": {}}]})",
       "t, node \"a/b\": there is no component class \"Nothing\""},
      {R"({"name": "a", "children": [{"name": 3}]})", "t, node \"a/Node\", \"name\": a text was expected"},
      {R"({"name": "a", "children": [3]})", "t, node \"a/Node\": an object was expected"},
      {R"({"name": "a", "children": {"b": 3}})", "t, node \"a\", \"children\": a list was expected"},
      {R"({"name": "a", "Witness": {"friendly": ".", "enabled": 1}})",
       "t, node \"a\", Witness.enabled: true or false was expected"},
      {R"({"name": "a", "widht": 3})", "t, node \"a\", \"widht\": nodes have no such member"},
      {"[", "t: this is no JSON object"},
  };
  for (const auto& test : cases) {
    try {
      Template::Parse("t", test.json);
      ADD_FAILURE() << test.json;
    } catch (const TemplateError& error) {
      EXPECT_STREQ(error.what(), test.error);
    }
  }
}

class ParentDestroyer : public Witness {
 public:
  void OnDestroy() override {
    Witness::OnDestroy();
    node->Parent()->Destroy();
  }
};
COMPONENT(ParentDestroyer, engine::Component)

TEST_F(SceneTest, OnDestroyRunsOnceWhenItDestroysAnAncestor) {
  const Ref<Node> parent = Node::Make("parent", nullptr);
  Node* child = Node::Make("child", parent);
  child->Add<ParentDestroyer>();
  TakeCalls();
  child->Destroy();
  EXPECT_EQ(TakeCalls(), "w:disable w:destroy ");
  EXPECT_FALSE(parent);
  App::Step();
}

[[gnu::noinline]] static void RenameThrough(const Ref<Node>& node) { node->name = "renamed"; }

TEST_F(SceneTest, ADeadRefThrowsAndTheLogTellsWhere) {
  const Ref<Node> dead = Node::Make("node", nullptr);
  dead->Destroy();
  std::string stack;
  const auto stopListening = ListenToLog([&](const LogEntry& entry) { stack = entry.stack; }, false);
  EXPECT_FALSE(Guard("test", [&] { RenameThrough(dead); }));
  stopListening();
  EXPECT_NE(stack.find("RenameThrough"), std::string::npos) << stack;
}
