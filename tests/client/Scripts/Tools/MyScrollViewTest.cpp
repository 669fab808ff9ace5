/*
 * Lays out goods in titled sections and checks where the rows stand, how many cells exist and how
 * often they are filled while the list is scrolled or refreshed. Make builds the list and hands it
 * the sections; the fill callback writes an item's name on its cell, and Rows reads the texts back
 * from their places. An expected line such as "60 a0 a1 a2" is a row's top followed by its texts
 * from left to right.
 */
#include <gmock/gmock.h>

#include "client/Scripts/Tools/MyScrollViewBase.h"
#include "engine/draw/Label.h"
#include "engine/draw/Template.h"
#include "engine/scene/Type.h"
#include "tests/engine/widgets/Touching.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct GoodsList : MyScrollViewBase<std::string> {};

class MyScrollViewTest : public TouchingTest {
 protected:
  // Cells 180 high and titles 40, with 20 between them, three cells a row.
  void Make(float height, std::vector<std::vector<std::string>> goods) {
    lists = std::move(goods);
    list = Template::Parse("list", R"({"size": [600, )" + std::to_string(height) + R"(], "pivot": [0, 1], "Image": {},
      "GoodsList": {"isUsingTitle": true, "RowOrColCount": 3, "Spacing": [0, 20]},
      "children": [{"name": "content", "anchor": "stretchTop", "children": [
        {"name": "Cell", "size": [200, 180], "Label": {}},
        {"name": "TitleObj", "size": [600, 40], "active": false, "Label": {}}]}]})")
               ->Instantiate(nullptr)
               ->Get<GoodsList>();
    list->Refresh();
    // The list reads these vectors again at a later Refresh, so they live in the fixture and not
    // in Make.
    for (size_t i = 0; i < lists.size(); ++i) list->CreatData(lists[i], std::to_string(i));
    list->SetDataAction = [this](Node* cell, int section, int index) {
      ++filled;
      // Places after the last item of a section have no item: 5 goods in rows of 3 leave one "-".
      const std::string* item = list->Item(section, index);
      cell->Get<Label>()->SetText(item ? *item : "-");
    };
    list->Refresh();
  }
  static std::vector<std::string> Goods(const std::string& name, int count) {
    std::vector<std::string> goods;
    for (int i = 0; i < count; ++i) goods.push_back(name + std::to_string(i));
    return goods;
  }
  // A line for each row, from the top, with its place in the content.
  std::vector<std::string> Rows() const {
    std::map<float, std::map<float, std::string>> places;
    for (const Label* label : list->content->GetAllInChildren<Label>()) {
      const Vector2 place = label->node->AnchoredPosition();
      // Places further down have a lower y, so the sign is turned to sort the rows from the top.
      places[-place.y][place.x] = label->Text();
    }
    std::vector<std::string> rows;
    for (const auto& [top, row] : places) {
      rows.push_back(std::to_string(static_cast<int>(top)));
      for (const auto& [left, text] : row) rows.back() += " " + text;
    }
    return rows;
  }

  std::vector<std::vector<std::string>> lists;
  GoodsList* list = nullptr;
  int filled = 0;
};

}  // namespace

COMPONENT(GoodsList, MyScrollView)

TEST_F(MyScrollViewTest, SectionsFollowOneAnother) {
  Make(1000, {Goods("a", 5), Goods("b", 7)});
  // A title takes 40 + 20 and a row 180 + 20: the first section is 60 + 2 * 200 = 460 high, and 60
  // + 3 * 200 more make 1120.
  EXPECT_EQ(list->content->Size().y, 1120);
  EXPECT_THAT(Rows(),
              ElementsAre("0 0", "60 a0 a1 a2", "260 a3 a4 -", "460 1", "520 b0 b1 b2", "720 b3 b4 b5", "920 b6 - -"));
}

TEST_F(MyScrollViewTest, RowsMoveToWhereTheyAreSeen) {
  Make(600, {Goods("a", 5), {}, Goods("b", 7)});
  const std::vector<std::string> top = {"0 0",   "60 a0 a1 a2",  "260 a3 a4 -", "460 1",
                                        "520 2", "580 b0 b1 b2", "780 b3 b4 b5"};
  EXPECT_EQ(Rows(), top);
  filled = 0;
  // The first row of goods covers 60 to 260 with its gap, so at 260 it stays. At 270 it is out of
  // view, and its three cells are filled again for the row at 980.
  list->SetOffset({0, 260});
  EXPECT_EQ(Rows(), top);
  EXPECT_EQ(filled, 0);
  list->SetOffset({0, 270});
  EXPECT_EQ(filled, 3);
  EXPECT_THAT(Rows(),
              ElementsAre("0 0", "260 a3 a4 -", "460 1", "520 2", "580 b0 b1 b2", "780 b3 b4 b5", "980 b6 - -"));
  list->SetOffset({0, 580});
  EXPECT_EQ(filled, 3) << "the last row is there already";
  list->SetOffset({0, 0});
  EXPECT_EQ(Rows(), top);
}

TEST_F(MyScrollViewTest, ALongListNeedsFewCells) {
  Make(600, {Goods("a", 10000)});
  const int children = list->content->ChildCount();
  // The two templates, one title and four rows of three, however long the list is.
  EXPECT_LE(children, 2 + 1 + 4 * 3);
  list->SetOffset({0, 100000});
  EXPECT_EQ(Rows().size(), 5u);
  // (100000 - 60) / 200 gives row 499, which begins at 60 + 499 * 200 and with item 499 * 3.
  EXPECT_EQ(Rows()[1], "99860 a1497 a1498 a1499");
  EXPECT_EQ(list->content->ChildCount(), children);
}

TEST_F(MyScrollViewTest, ARefreshShowsWhatTheListsHoldNow) {
  Make(600, {{}, {}});
  EXPECT_THAT(Rows(), ElementsAre("0 0", "60 1"));
  lists[1] = Goods("b", 10);
  list->Refresh();
  EXPECT_THAT(Rows(), ElementsAre("0 0", "60 1", "120 b0 b1 b2", "320 b3 b4 b5", "520 b6 b7 b8", "720 b9 - -"));
  list->SetOffset({0, 300});
  lists[1].resize(1);
  list->Refresh();
  // One row leaves 320 of content, less than the window of 600, so the old offset of 300 can't
  // stay.
  EXPECT_EQ(list->Offset().y, 0);
  Steps(1);
  EXPECT_THAT(Rows(), ElementsAre("0 0", "60 1", "120 b0 - -"));
}

TEST_F(MyScrollViewTest, AHorizontalListLiesOnItsSide) {
  Make(600, {Goods("a", 4), Goods("b", 9)});
  list->myType = MyScrollType::Horizontal;
  list->TitleObj->SetSize({40, 600});
  list->Refresh();
  // Three cells now make a column, so 4 and 9 goods need 2 and 3 columns. The spacing along x is 0
  // and adds nothing.
  EXPECT_EQ(list->content->Size().x, 5 * 200 + 2 * 40);
  EXPECT_THAT(Rows(), ElementsAre("0 0 a0 a3 1 b0 b3", "200 a1 - b1 b4", "400 a2 - b2 b5"));
  list->SetOffset({250, 250});
  // The list moves along x alone, so the y is dropped.
  EXPECT_EQ(list->Offset(), Vector2(250, 0));
  EXPECT_THAT(Rows(), ElementsAre("0 0 a3 1 b0 b3 b6", "200 - b1 b4 b7", "400 - b2 b5 b8"));
}
