#include "engine/draw/Template.h"
#include "engine/widgets/Layout.h"
#include "tests/engine/widgets/Touching.h"

using namespace engine;

namespace {
class LayoutTest : public TouchingTest {};
}  // namespace

TEST_F(LayoutTest, PlacesChildrenByItsRules) {
  const struct {
    const char* rules;
    std::vector<Vector2> places;  // of the children's middles
    Vector2 size;
  } cases[] = {
      {R"("spacing": [10, 0])", {{-60, 0}, {0, 0}, {60, 0}}, {300, 200}},
      {R"("align": "Left", "padding": 5)", {{-120, 0}, {-70, 0}, {-20, 0}}, {300, 200}},
      {R"("align": "Right", "fitSize": true, "padding": 5)", {{-50, 0}, {0, 0}, {50, 0}}, {160, 200}},
      {R"("direction": "Vertical", "spacing": [0, 10])", {{0, 75}, {0, 15}, {0, -45}}, {300, 200}},
      {R"("direction": "Vertical", "fitSize": true)", {{0, 50}, {0, 0}, {0, -50}}, {300, 150}},
      {R"("direction": "Grid", "columns": 2)", {{-25, 75}, {25, 75}, {-25, 25}}, {300, 200}},
      {R"("direction": "Grid", "cellSize": [140, 60], "spacing": [20, 20])",
       {{-80, 70}, {80, 70}, {-80, -10}},
       {300, 200}},
  };
  for (const auto& test : cases) {
    const std::string json = std::string(R"({"name": "row", "size": [300, 200], "Layout": {)") + test.rules +
                             R"(}, "children": [{"name": "a", "size": [50, 50]}, {"name": "-", "active": false},
                             {"name": "b", "size": [50, 50]}, {"name": "c", "size": [50, 50], "pivot": [0, 1]}]})";
    Node* row = Template::Parse("row", json)->Instantiate(nullptr);
    Steps(1);
    std::vector<Vector2> places;
    for (const char* name : {"a", "b", "c"}) places.push_back(row->Find(name)->WorldRect().Center());
    EXPECT_EQ(places, test.places) << test.rules;
    EXPECT_EQ(row->Size(), test.size) << test.rules;
    row->Destroy();
  }
}

TEST_F(LayoutTest, FollowsItsChildrenInTheFrameOfTheirChange) {
  Node* outer = Node::Make("outer", nullptr);
  outer->Add<Layout>()->fitSize = true;
  Node* inner = Node::Make("inner", outer);
  inner->Add<Layout>()->fitSize = true;
  for (int i = 0; i < 2; ++i) Node::Make("cell", inner);
  Steps(2);
  EXPECT_EQ(outer->Size().x, 200);
  inner->Child(0)->SetActive(false);
  Steps(1);
  EXPECT_EQ(inner->Child(1)->WorldPosition().x, 0);
  EXPECT_EQ(outer->Size().x, 100);
}

// New objects often lie in memory where others of their size were.
TEST_F(LayoutTest, PlacesChildrenThatCameWhileItWasHidden) {
  Node* row = Node::Make("row", nullptr);
  row->Add<Layout>();
  for (int round = 0; round < 5; ++round) {
    for (int i = 0; i < 2; ++i) Node::Make("cell", row);
    row->SetActive(true);
    Steps(1);
    EXPECT_EQ(row->Child(0)->WorldPosition().x, -50) << round;
    EXPECT_EQ(row->Child(1)->WorldPosition().x, 50) << round;
    row->SetActive(false);
    row->ClearChildren();
    Steps(1);
  }
}
