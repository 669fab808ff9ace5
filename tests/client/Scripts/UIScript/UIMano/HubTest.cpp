/*
 * Checks the hub that holds the trading, beauty and exploring pages behind three tabs. It is
 * opened from different buttons in the city and must start on the matching tab, show one page at a
 * time even when presses follow quickly, and keep a tab locked while its building is missing.
 * ShownPages lets closing pages finish before it reports what is left.
 */
#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/UIFrameWork/UIRoot.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIMano/UIManoView.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "tests/client/Play.h"
#include "tests/client/Toasts.h"

namespace {

using PageNames = std::vector<std::string>;

class Hub : public Play {
 protected:
  static UIManoView& View() { return *MenuController::Instance().manoView; }

  // Trading opens with its news, which cover the tabs.
  void CloseNews() {
    // The news need a moment to appear, and the other pages have none, so they are looked for
    // instead of awaited.
    Run(1);
    if (Find("UIMarketDes")) Press("confirmBtn");
  }

  // Once all that close have closed.
  static PageNames ShownPages() {
    Run(1);
    PageNames names;
    for (const char* page : {"UIECom", "UIBeautyStageView", "UIExplore"}) {
      if (Find(page)) names.push_back(page);
    }
    return names;
  }
};

}  // namespace

TEST_F(Hub, OpensOnTheTabOfWhatWasPressedAndTheMenuLeadsBack) {
  EnterGame(Village::Middle);
  const struct {
    const char* opener;
    const char* page;
    // A pointer to the member lets each case name its tab before the hub, and with it the view,
    // exists.
    engine::Ref<MyButton> UIManoView::*tab;
  } cases[] = {{"ManoBtn", "UIBeautyStageView", &UIManoView::beautyBtn},
               {"ecomBuildingBtn", "UIECom", &UIManoView::econBtn},
               {"merBuildingBtn", "UIExplore", &UIManoView::merchantBtn}};
  for (const auto& [opener, page, tab] : cases) {
    Press(opener);
    CloseNews();
    EXPECT_EQ(ShownPages(), PageNames{page});
    EXPECT_TRUE((View().*tab)->selfSelectedState) << page;
    Press("BuildingBtn");
    EXPECT_FALSE(Find("UIManoView"));
    // The city's canvas is off while the hub covers it and has to be back on afterwards.
    EXPECT_TRUE(UIRoot::Instance()->normalCanvas->Enabled());
  }
}

TEST_F(Hub, NeverShowsTwoPages) {
  EnterGame(Village::Middle);
  Press("ecomBuildingBtn");
  CloseNews();
  Press("merchantBtn");
  Press("beautyBtn");
  EXPECT_EQ(ShownPages(), PageNames{"UIBeautyStageView"});

  Press("merchantBtn");
  // This returns to the beauty page before its closing has ended; it must stay open and not be
  // lost to the earlier close.
  Press("beautyBtn");
  EXPECT_EQ(ShownPages(), PageNames{"UIBeautyStageView"}) << "back to the page that was still closing";

  Press("BuildingBtn");
  // The event and the press follow each other at once, and a single trading page may come of them.
  EventCenter::Broadcast<EventMsgType::EcomBuilding>();
  Press("ecomBuildingBtn");
  EXPECT_EQ(ShownPages(), PageNames{"UIECom"});
}

TEST_F(Hub, ATabWithoutItsBuildingIsLocked) {
  EnterGame(Village::Middle);
  // Takes the building away by leaving null in its place. The model is kept and put back at the
  // end of the test.
  const auto merchants = std::exchange(Buildings().merchantBuildingModel, nullptr);
  Press("ManoBtn");
  EXPECT_EQ(ShownPages(), PageNames{"UIBeautyStageView"});
  EXPECT_FALSE(Find("eComLockObj"));
  EXPECT_FALSE(Find("beautyLockObj"));
  EXPECT_TRUE(Find("explorLockObj"));
  Press("merchantBtn");
  // A press on the locked tab is ignored silently: no toast, and the page stays.
  EXPECT_FALSE(IsAnyToastShown());
  EXPECT_EQ(ShownPages(), PageNames{"UIBeautyStageView"});
  Buildings().merchantBuildingModel = merchants;
}
