/*
 * Tests a pool that hands out copies of template nodes and takes them back for another use. The
 * fixture builds one pool with two templates and a separate row node under which the copies
 * appear. The tests then spawn, return, destroy and hide copies, and step frames where a delay or
 * the layout needs them.
 */
#include "engine/widgets/Layout.h"
#include "engine/widgets/Pool.h"
#include "tests/engine/widgets/Touching.h"

using namespace engine;

namespace {

class PoolTest : public TouchingTest {
 protected:
  void SetUp() override {
    TouchingTest::SetUp();
    Node* node = Node::Make("pool", nullptr);
    // The pool is set up while its node is inactive, so name, templates and parent are in place by
    // the time the node is switched on.
    node->SetActive(false);
    pool = node->Add<Pool>();
    pool->poolName = "flights";
    for (const char* name : {"gold", "gift"}) pool->templates.emplace_back(Node::Make(name, node));
    row = Node::Make("row", nullptr);
    pool->parent = row;
    node->SetActive(true);
  }
  Pool* pool;
  Node* row;
};

}  // namespace

TEST_F(PoolTest, ReturnedCopiesComeBackAsGoodAsNew) {
  EXPECT_EQ(Pool::Find("flights"), pool);
  EXPECT_EQ(Pool::Find("other"), nullptr);
  EXPECT_EQ(pool->Spawn("silver"), nullptr);
  Node* first = pool->Spawn();
  Node* second = pool->Spawn("gold");
  Node* gift = pool->Spawn("gift");
  EXPECT_EQ(first->name, "gold");
  EXPECT_TRUE(first->ActiveInHierarchy());
  EXPECT_EQ(gift->SiblingIndex(), 2);
  first->SetAnchoredPosition({50, 50});
  first->SetScale(0.1f);
  first->SetOpacity(0);
  pool->Despawn(first);
  // A second return of the same copy must count for nothing: three spawned less one leaves 2.
  pool->Despawn(first);
  EXPECT_EQ(pool->SpawnedCount(), 2);
  EXPECT_EQ(row->ChildCount(), 2);
  EXPECT_FALSE(first->ActiveSelf());
  EXPECT_EQ(pool->Spawn(), first);
  EXPECT_EQ(row->Child(2), first);
  EXPECT_EQ(first->AnchoredPosition(), Vector2{});
  EXPECT_EQ(first->Scale().x, 1);
  EXPECT_EQ(first->Opacity(), 1);

  // One copy is destroyed instead of returned, and the row never came from the pool; neither may
  // upset the count.
  second->Destroy();
  pool->DespawnAll();
  pool->Despawn(row);
  Steps(1);
  EXPECT_EQ(row->ChildCount(), 0);
  EXPECT_EQ(pool->SpawnedCount(), 0);
}

// A return by hand cancels the delayed one still pending. Otherwise it would switch the copy off
// during its next use.
TEST_F(PoolTest, ALateReturnLeavesTheNextUseAlone) {
  Node* copy = pool->Spawn();
  pool->Despawn(copy, 0.1f);
  pool->Despawn(copy);
  EXPECT_EQ(pool->Spawn(), copy);
  Steps(5);
  EXPECT_TRUE(copy->ActiveSelf());
  pool->Despawn(copy, 0.1f);
  Steps(2);
  EXPECT_TRUE(copy->ActiveSelf());
  Steps(2);
  EXPECT_FALSE(copy->ActiveSelf());
}

TEST_F(PoolTest, CopiesThatComeBackWithinAFrameAreLaidOutAnew) {
  row->Add<Layout>();
  const auto places = [this] {
    return std::pair(row->Child(0)->AnchoredPosition().x, row->Child(1)->AnchoredPosition().x);
  };
  for (int round = 0; round < 2; ++round) {
    pool->DespawnAll();
    // Coming back resets a copy's position, so the layout must run again although the row has as
    // many children as before.
    for (int i = 0; i < 2; ++i) pool->Spawn();
    Steps(1);
    EXPECT_EQ(places(), std::pair(-50.0f, 50.0f)) << round;
  }
}

namespace {
class ReturnsAll : public Component {
 public:
  Pool* pool = nullptr;
  void OnDisable() override { pool->DespawnAll(); }
};
}  // namespace

TEST_F(PoolTest, AllCanBeReturnedWhileTheirRowIsHidden) {
  // Returning copies takes children out of the very list being switched off. The owner sits above,
  // before, between or after them, and the last node must still be reached each time.
  for (const int place : {-1, 0, 2, 3}) {  // -1: above the row
    Node* list = Node::Make("list", nullptr);
    Node* content = Node::Make("content", list);
    for (int i = 0; i < 3; ++i) pool->Spawn(content);
    Node* owner = place < 0 ? list : Node::Make("owner", content);
    owner->Add<ReturnsAll>()->pool = pool;
    if (place >= 0) owner->SetSiblingIndex(place);
    Node* last = Node::Make("last", content);
    list->SetActive(false);
    EXPECT_EQ(pool->SpawnedCount(), 0);
    EXPECT_EQ(content->ChildCount(), place < 0 ? 1 : 2);
    EXPECT_FALSE(last->ActiveInHierarchy()) << place;
    list->SetActive(true);
    EXPECT_TRUE(last->ActiveInHierarchy()) << place;
  }
}
