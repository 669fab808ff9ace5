#include "engine/draw/Template.h"
#include "engine/widgets/ListView.h"
#include "tests/engine/widgets/Touching.h"

using namespace engine;

namespace {

class ListViewTest : public TouchingTest {
 protected:
  // A window of 300 x 400 with cells of that size times `cell`.
  ListView* Make(const std::string& fields, Vector2 cell, const char* anchor = "top") {
    const std::string size = "[" + std::to_string(cell.x) + ", " + std::to_string(cell.y) + "]";
    const std::string json = R"({"name": "list", "size": [300, 400], "pivot": [0, 1], "Image": {}, "ClipArea": {},
      "ListView": {)" + fields +
                             R"(}, "children": [{"name": "content", "anchor": ")" + anchor +
                             R"(", "size": [300, 400], "children": [
      {"name": "cell", "size": )" +
                             size + R"(, "Image": {}}, {"name": "other", "size": )" + size + "}]}]}";
    list = Template::Parse("list", json)->Instantiate(nullptr)->Get<ListView>();
    list->onNearestChange.Add(nullptr, [this](int index) { nearest.push_back(index); });
    return list;
  }
  void Init(int count) {
    list->Init(count, [this](ListView& view, int index) -> ListItem* {
      asked.push_back(index);
      if (index == missing) return nullptr;
      ListItem* item = view.NewItem("cell");
      made += item->fresh;
      return item;
    });
  }
  std::vector<int> Shown() const {
    std::vector<int> indexes;
    for (const auto& item : list->ShownItems()) indexes.push_back(item->index);
    return indexes;
  }
  std::vector<int> Asked() { return std::exchange(asked, {}); }

  ListView* list = nullptr;
  std::vector<int> asked;
  std::vector<int> nearest;
  int made = 0;
  int missing = -1;
};

using Indexes = std::vector<int>;

constexpr const char* pages = R"("horizontal": true, "vertical": false, "snaps": true)";

}  // namespace

TEST_F(ListViewTest, TenThousandEntriesNeedOnlyTheCellsThatFit) {
  Make(R"("spacing": 10)", {300, 90});
  Init(10000);
  EXPECT_EQ(Shown(), (Indexes{0, 1, 2, 3}));
  EXPECT_EQ(list->content->Size().y, 10000 * 100 - 10);
  EXPECT_EQ(list->Shown(0)->node->WorldRect(), (Rect{0, -90, 300, 90}));
  for (int i = 0; i < 300; ++i) {
    list->SetOffset({0, static_cast<float>(i) * 37});
    for (const auto& item : list->ShownItems()) EXPECT_TRUE(item->node->ActiveInHierarchy());
  }
  EXPECT_LE(made, 5);
  list->MoveTo(5000);
  EXPECT_EQ(Shown(), (Indexes{5000, 5001, 5002, 5003}));
  EXPECT_EQ(list->Shown(5001)->node->WorldRect(), (Rect{0, -190, 300, 90}));
  EXPECT_EQ(list->Shown(4999), nullptr);
  EXPECT_LE(list->content->ChildCount(), 2 + 5);
}

TEST_F(ListViewTest, CountsAndRefreshesAskForWhatIsShown) {
  Make("", {300, 100});
  EXPECT_FALSE(list->Initialised());
  list->SetCount(5);
  list->RefreshShown();
  list->MoveTo(3);
  list->SnapTo(3);
  EXPECT_EQ(list->NearestItem(), -1);
  Steps(1);
  Init(6);
  EXPECT_EQ(Asked(), (Indexes{0, 1, 2, 3}));
  const Ref<ListItem> second = list->Shown(1);
  list->RefreshShown();
  EXPECT_EQ(Asked(), (Indexes{0, 1, 2, 3}));
  EXPECT_EQ(list->Shown(1), second);
  list->Refresh(2);
  list->Refresh(5);
  EXPECT_EQ(Asked(), (Indexes{2}));
  EXPECT_EQ(made, 4);

  list->MoveTo(2);
  Asked();
  list->SetCount(6);
  EXPECT_EQ(Asked(), (Indexes{}));
  EXPECT_EQ(list->Offset().y, 200);
  list->SetCount(5, false);
  EXPECT_EQ(Shown(), (Indexes{1, 2, 3, 4}));
  list->SetCount(8);
  EXPECT_EQ(Shown(), (Indexes{0, 1, 2, 3}));
  missing = 1;
  list->SetCount(2);
  EXPECT_EQ(Shown(), (Indexes{0}));
  list->SetCount(0);
  EXPECT_EQ(Shown(), (Indexes{}));
  for (int i = 0; i < list->content->ChildCount(); ++i) EXPECT_FALSE(list->content->Child(i)->ActiveSelf());
}

TEST_F(ListViewTest, MovesWithinItsEnds) {
  Make("", {300, 100});
  Init(10);
  const struct {
    int index;
    float offset;
    float place;
  } cases[] = {{3, 0, 300}, {3, 80, 220}, {3, -80, 380}, {-1, 0, 0}, {0, 80, 0}, {8, 0, 600}, {10, 0, 600}};
  for (const auto& test : cases) {
    list->MoveTo(test.index, test.offset);
    EXPECT_FLOAT_EQ(list->Offset().y, test.place) << test.index;
  }
}

TEST_F(ListViewTest, FirstItemsLieWhereTheTemplateSays) {
  const struct {
    const char* fields;
    Vector2 cell;
    const char* anchor;
    Vector2 first;  // the middles, from the window's top left corner
    Vector2 second;
    Vector2 last;  // of nine, seen from the end
  } cases[] = {
      {"", {300, 100}, "stretchTop", {150, -50}, {150, -150}, {150, -350}},
      {R"("upwards": true)", {300, 100}, "center", {150, -350}, {150, -250}, {150, -50}},
      {R"("horizontal": true, "vertical": false, "padding": 20)",
       {100, 100},
       "left",
       {70, -200},
       {170, -200},
       {230, -200}},
      {R"("columns": 2, "spacing": 20)", {100, 100}, "top", {90, -50}, {210, -50}, {90, -350}},
  };
  for (const auto& test : cases) {
    Make(test.fields, test.cell, test.anchor);
    Init(9);
    EXPECT_EQ(list->Shown(0)->node->WorldRect().Center(), test.first) << test.fields;
    EXPECT_EQ(list->Shown(1)->node->WorldRect().Center(), test.second) << test.fields;
    list->MoveTo(9);
    ASSERT_TRUE(list->Shown(8)) << test.fields;
    EXPECT_EQ(list->Shown(8)->node->WorldRect().Center(), test.last) << test.fields;
    list->node->Destroy();
  }
}

TEST_F(ListViewTest, PagesRestExactlyAtTheEdge) {
  Make(pages, {300, 400}, "left");
  Init(5);
  EXPECT_EQ(Shown(), (Indexes{0}));
  Steps(1);
  EXPECT_EQ(nearest, (Indexes{0}));
  Vector2 velocity;
  int dragged = 0;
  list->onBeginDrag = [&] { dragged += 1; };
  list->onDragging = [&] { dragged += 10; };
  list->onEndDrag = [&] {
    EXPECT_FALSE(list->Dragging());
    EXPECT_LT(list->Corner(*list->Shown(0)).x, 0);
    velocity = list->Velocity();
    list->SnapTo(list->NearestItem() + 2);
  };
  Swipe(Middle(list->node), {-80, 0}, 4);
  EXPECT_EQ(dragged, 41);
  EXPECT_NEAR(velocity.x, -600, 1);
  Steps(40);
  EXPECT_EQ(nearest, (Indexes{0, 1, 2}));
  EXPECT_EQ(Shown(), (Indexes{2}));
  EXPECT_EQ(list->Corner(*list->Shown(2)), Vector2{});
  EXPECT_EQ(list->DistanceFromMiddle(*list->Shown(2)), 0);

  list->onEndDrag = [&] { list->ClearSnap(); };
  Swipe(Middle(list->node), {100, 0}, 4);
  Steps(40);
  EXPECT_EQ(Shown(), (Indexes{2}));
  list->SnapTo(99);
  Steps(1);
  EXPECT_EQ(list->Velocity(), Vector2{});
  Steps(60);
  EXPECT_EQ(Shown(), (Indexes{4}));
  EXPECT_EQ(nearest, (Indexes{0, 1, 2, 3, 4}));
  list->SnapTo(0, 300);
  Steps(30);
  EXPECT_NEAR(list->Offset().x, 900, 1);
}

TEST_F(ListViewTest, TheFillMayRebuildHideAndThrow) {
  Make("", {300, 100});
  list->node->SetActive(false);
  list->Init(8, [&](ListView& view, int index) -> ListItem* {
    if (index == 1) return view.NewItem("nothing");
    ListItem* item = view.NewItem(index % 2 ? "other" : "cell");
    item->node->SetAsFirstSibling();
    while (item->node->ChildCount()) item->node->ClearChildren();
    Node::Make("extra", item->node);
    if (index == 3) {
      view.NewItem("cell");
      view.RefreshShown();
    }
    return item;
  });
  EXPECT_EQ(Shown(), (Indexes{0, 2, 3}));
  list->node->SetActive(true);
  list->Shown(2)->node->Destroy();
  Steps(1);
  list->SetOffset({0, 150});
  EXPECT_EQ(Shown(), (Indexes{2, 3, 4, 5}));
  for (const auto& item : list->ShownItems()) {
    EXPECT_EQ(item->node->name, item->index % 2 ? "other" : "cell");
    EXPECT_EQ(item->node->ChildCount(), 1);
  }
}
