#include <gmock/gmock.h>

#include "client/Scripts/RedDotOptimized/ReddotUI.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "engine/draw/Template.h"
#include "tests/client/FrameWork/Game.h"

using engine::Node;
using engine::Ref;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

namespace {

class RedDotTest : public testing::Test {
 protected:
  RedDotTest() {
    GameMgr::Instance();
    engine::App::Step();
    dots.Init();
  }

  // Another listener of a counter, with the values that it hears.
  engine::Object* Hear(const std::string& path) {
    engine::Object* owner = Node::Make(path, nullptr);
    dots.AddListener(path, owner, [this, path](int32_t value) { heard.emplace_back(path, value); });
    return owner;
  }
  std::vector<std::pair<std::string, int32_t>> Heard() { return std::exchange(heard, {}); }

  static ReddotUI* MakeBadge(const std::string& fields) {
    return engine::Template::Parse("badge", R"({"ReddotUI": {"txt": "Number/Text", "sign": "Sign", )" + fields + R"(},
      "children": [{"name": "Number", "active": false, "children": [{"name": "Text", "Label": {}}]},
                   {"name": "Sign", "active": false, "Image": {}}]})")
        ->Instantiate(nullptr)
        ->Get<ReddotUI>();
  }
  // "3", "sign" or nothing.
  static std::string Look(const ReddotUI& badge) {
    std::string look = badge.sign->node->ActiveSelf() ? "sign" : "";
    return badge.txt->node->Parent()->ActiveSelf() ? look + badge.txt->Text() : look;
  }

  Game game;
  RedDotController& dots = RedDotController::Instance();
  std::vector<std::pair<std::string, int32_t>> heard;
};

}  // namespace

TEST_F(RedDotTest, RefusesMalformedPaths) {
  const struct {
    const char* path;
    const char* message;
    int nodes;  // that the first parts have left behind
  } cases[] = {{"", "不能为空", 0},
               {"a/", "结尾：a/", 0},
               {"/a", "开头：/a", 0},
               {"a//b", "开头：a//b", 1},
               {"a/b/", "结尾：a/b/", 1}};
  for (const auto& test : cases) {
    try {
      dots.GetTreeNode(test.path);
      ADD_FAILURE() << test.path;
    } catch (const std::invalid_argument& error) {
      EXPECT_THAT(error.what(), HasSubstr(test.message));
    }
    EXPECT_EQ(dots.Root->ChildrenCount(), test.nodes) << test.path;
  }
  const auto leaf = dots.GetTreeNode("a/b/c");
  EXPECT_EQ(dots.GetTreeNode("a/b/c"), leaf);
  EXPECT_EQ(dots.GetTreeNode("a/b"), leaf->Parent());
  EXPECT_EQ(leaf->FullPath, "a/b/c");
  EXPECT_NE(dots.GetTreeNode("A/b/c"), leaf);
}

TEST_F(RedDotTest, ChangesClimbOneLevelAFrame) {
  for (const char* path : {"shop", "shop/gifts", "shop/gifts/free", "shop/gifts/paid"}) Hear(path);
  dots.ChangeValue("shop/gifts/free", 2);
  dots.AddValue("shop/gifts/paid", true, 1);
  EXPECT_THAT(Heard(), ElementsAre(Pair("shop/gifts/free", 2), Pair("shop/gifts/paid", 1)));
  engine::App::Step();
  EXPECT_THAT(Heard(), ElementsAre(Pair("shop/gifts", 3)));
  engine::App::Step();
  EXPECT_THAT(Heard(), ElementsAre(Pair("shop", 3)));

  // A sum that stays the same ends the climb.
  dots.ChangeValue("shop/gifts/free", 1);
  dots.ChangeValue("shop/gifts/paid", 2);
  Heard();
  engine::App::Step();
  engine::App::Step();
  EXPECT_THAT(Heard(), ElementsAre());
  EXPECT_EQ(dots.Root->Value(), 0);
}

TEST_F(RedDotTest, TakingAwayEndsAtZeroAndNeverAdds) {
  const struct {
    int32_t value;
    bool add;
    int32_t number;
    int32_t result;
  } cases[] = {{0, false, 1, 0}, {3, false, 1, 2}, {3, false, -2, 3}, {3, true, 1, 4}, {INT32_MAX, true, 1, INT32_MIN}};
  for (const auto& test : cases) {
    dots.ChangeValue("leaf", test.value);
    dots.AddValue("leaf", test.add, test.number);
    EXPECT_EQ(dots.GetValue("leaf"), test.result) << test.value << " " << test.number;
  }
}

TEST_F(RedDotTest, ListenersMayLeaveAndDestroyWhileTheyAreCalled) {
  engine::Object* first = Hear("a");
  Ref<Node> second = Node::Make("second", nullptr);
  dots.AddListener("a", first, [&](int32_t) {
    dots.RemoveListener("a", first);
    second->Destroy();
    throw std::runtime_error("broken");
  });
  dots.AddListener("a", second, [&](int32_t) { ADD_FAILURE() << "called after its end"; });
  Hear("a");
  dots.ChangeValue("a", 1);
  EXPECT_THAT(Heard(), ElementsAre(Pair("a", 1), Pair("a", 1)));
  dots.ChangeValue("a", 2);
  EXPECT_THAT(Heard(), ElementsAre(Pair("a", 2), Pair("a", 2))) << "only the last listener of the first has left";
}

TEST_F(RedDotTest, CountersBelowARemovedOneBeginAnew) {
  Hear("a");
  dots.ChangeValue("a/b/c", 1);
  dots.GetTreeNode("a/b");
  EXPECT_FALSE(dots.RemoveTreeNode("a/x"));
  EXPECT_TRUE(dots.RemoveTreeNode("a/b"));
  dots.ChangeValue("a/b/c", 5);
  for (int frame = 0; frame < 3; ++frame) engine::App::Step();
  EXPECT_THAT(Heard(), ElementsAre(Pair("a", 5)));
  dots.RemoveAllTreeNode();
  EXPECT_EQ(dots.Root->ChildrenCount(), 0);
}

TEST_F(RedDotTest, BadgesShowTheirCounter) {
  dots.ChangeValue("a", 2);
  const ReddotUI* number = MakeBadge(R"("Path": "a")");
  const ReddotUI* sign = MakeBadge(R"("Path": "a", "hasValue": false)");
  EXPECT_EQ(Look(*number), "2");
  EXPECT_EQ(Look(*sign), "sign");
  dots.ChangeValue("a", 150);
  EXPECT_EQ(Look(*number), "150");
  dots.ChangeValue("a", -1);
  EXPECT_EQ(Look(*number), "");
  EXPECT_EQ(Look(*sign), "");
  number->node->Destroy();
  dots.ChangeValue("a", 1);
}

TEST_F(RedDotTest, ABadgeFollowsThePathThatItWasLastTold) {
  ReddotUI* badge = MakeBadge(R"("RegistAwake": false)");
  dots.ChangeValue("Skin12", 1);
  badge->Path = "Skin12";
  EXPECT_EQ(Look(*badge), "");
  badge->RegisterPath();
  badge->RegisterPath();
  badge->Path = "Skin13";
  badge->RegisterPath();
  EXPECT_EQ(Look(*badge), "");
  dots.ChangeValue("Skin12", 3);
  EXPECT_EQ(Look(*badge), "") << "another's counter";
  dots.ChangeValue("Skin13", 4);
  badge->Path = "Skin12";
  badge->UnRegisterPath();
  dots.ChangeValue("Skin13", 5);
  EXPECT_EQ(Look(*badge), "4");
}
