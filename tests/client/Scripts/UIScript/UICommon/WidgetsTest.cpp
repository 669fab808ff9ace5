#include "client/FrameWork/UIFrameWork/MVC/UIBase.h"
#include "client/Screen.h"
#include "client/Scripts/UIScript/UICommon/CountdownLabel.h"
#include "client/Scripts/UIScript/UICommon/PageDots.h"
#include "engine/draw/Label.h"
#include "engine/widgets/ListView.h"
#include "tests/client/Forms.h"

class PagedForm : public UIBase {
 public:
  void Refresh() override {}
};
COMPONENT(PagedForm, UIBase)

namespace {

class CommonWidgets : public FormsTest {
 protected:
  CommonWidgets() {
    Start({{"PagedForm", R"({"anchor": "stretch", "PagedForm": {"uiBaseType": "Fixed"}, "children": [
      {"name": "Pages", "size": [600, 400], "Image": {}, "ListView": {"horizontal": true, "vertical": false}, "children": [
        {"name": "content", "anchor": "stretch", "children": [{"name": "Page", "size": [600, 400], "ListItem": {}}]}]},
      {"use": "PageDots", "name": "Dots", "pos": [0, -300]},
      {"name": "Clock", "pos": [0, 300], "Label": {}, "CountdownLabel": {}}]})"}});
    UIManager::Instance().ShowUIForms("PagedForm");
    Steps(10);
  }

  // Such as "< 1 [2] 3 >".
  static std::string DotsShown() {
    std::string shown = Screen::Find("leftArrow") ? "< " : "";
    for (const DotElem& dot : Screen::Find("Dots")->Get<PageDots>()->dotElemList) {
      shown += dot.dotEnable->ActiveSelf() ? "[" + dot.dotText->Text() + "] " : dot.dotText->Text() + " ";
    }
    return shown + (Screen::Find("rightArrow") ? ">" : "");
  }
};

TEST_F(CommonWidgets, PagesTurnByDotsAndFlicks) {
  auto& pages = *Screen::Find("Pages")->Get<engine::ListView>();
  auto& dots = *Screen::Find("Dots")->Get<PageDots>();
  pages.Init(3, [](engine::ListView& list, int) { return list.NewItem("Page"); });
  dots.Follow(pages);
  Steps(2);
  EXPECT_EQ(DotsShown(), "[1] 2 3 >");
  engine::Pointer::Tap(*Screen::Find("Dot3"));
  Steps(60);
  EXPECT_EQ(DotsShown(), "< 1 2 [3] ");

  const std::pair<float, const char*> flicks[] = {
      {100, "< 1 [2] 3 >"}, {340, "[1] 2 3 >"}, {100, "[1] 2 3 >"}, {-340, "< 1 [2] 3 >"}, {-100, "< 1 2 [3] "}};
  for (const auto& [way, expected] : flicks) {
    Screen::Drag(*pages.node, {way, 0});
    Steps(60);
    EXPECT_EQ(DotsShown(), expected) << "after " << way;
  }
  pages.SetCount(4, false);
  dots.Follow(pages);
  EXPECT_EQ(DotsShown(), "< 1 2 [3] 4 >");
  pages.SetCount(1, true);
  dots.Follow(pages);
  EXPECT_EQ(DotsShown(), "[1] >");
}

TEST_F(CommonWidgets, ACountdownKeepsTimeWhileHiddenAndEndsOnce) {
  engine::Node& node = *Screen::Find("Clock");
  auto& countdown = *node.Get<CountdownLabel>();
  const engine::Label& label = *node.Get<engine::Label>();
  std::string ends;
  countdown.Run(1, [&] { ends += "replaced"; });
  countdown.Run(120, [&] { ends += "ended"; });
  EXPECT_EQ(label.Text(), "00:02:00");
  node.SetActive(false);
  Game::Run(118.5);
  node.SetActive(true);
  EXPECT_EQ(label.Text(), "00:00:02");
  EXPECT_EQ(ends, "");
  Game::Run(5);
  EXPECT_EQ(label.Text(), "00:00:00");
  EXPECT_EQ(ends, "ended");
}

}  // namespace
