/*
 * Raises the client's GDP step by step and checks which menu tabs open, along with their red dots
 * and the hint hand. The order matters, since each raise adds to the one before and each press
 * starts from the tab left open earlier. At the end the server, which never saw these raises, has
 * the last word.
 */
#include "client/FrameWork/UIFrameWork/UIRoot.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UIMenu/UIMenu.h"
#include "engine/app/Settings.h"
#include "tables/CommonTables.h"
#include "tests/client/Play.h"
#include "tests/client/Toasts.h"

namespace {

class Menu : public Play {
 protected:
  static void RaiseGdp(int32_t gdp) { Ledger().AddGDP(gdp); }
  static UIMenu& View() { return *MenuController::Instance().menuView; }
  static bool IsInCity() {
    return BackGroundController::Instance().IsMain && UIRoot::Instance()->normalCanvas->Enabled();
  }
};

}  // namespace

TEST_F(Menu, TabsStayLockedUntilTheVillageIsRichEnough) {
  BalancesMayDiffer("the test changes the client's ledger alone");
  EnterGame();
  RaiseGdp(23000);
  // The dot is set while the tab is locked. It stays hidden, and appears by itself once the tab
  // opens.
  MenuController::Instance().SetDot(QuenmarkConfig::ModuleType::LiveCommerce, 1);
  for (const char* locked : {"ManoBtn", "PVEBtn", "PVPBtn", "IslandBtn", "buildTowerBtn"}) Press(locked);
  EXPECT_FALSE(IsAnyToastShown());
  EXPECT_TRUE(IsInCity());
  EXPECT_FALSE(Find("ManoBtn/RedDot/Sign"));

  RaiseGdp(2000);
  EXPECT_TRUE(Find("ManoBtn/RedDot/Sign"));
  Press("ManoBtn");
  // This tab is still locked, so the press must leave the hub and its selected tab as they are.
  Press("PVEBtn");
  EXPECT_TRUE(Find("UIManoView"));
  EXPECT_EQ(View().cacheBtn, View().ManoBtn);
  EXPECT_FALSE(IsInCity());
  EXPECT_TRUE(View().ManoBtn->selfSelectedState) << "it is the present one";
  Press("BuildingBtn");
  EXPECT_TRUE(IsInCity());

  RaiseGdp(36000);
  // The hand points to the newly opened tab until it is pressed once, which is saved in the
  // settings.
  EXPECT_TRUE(Find("UIMenu/Hand"));
  Press("PVEBtn");
  EXPECT_FALSE(Find("UIMenu/Hand"));
  EXPECT_EQ(engine::Settings::GetInt("PVEWeakTutorial"), 1);

  RaiseGdp(40000);
  Press("PVPBtn");
  // Below the needed GDP this press leads to the mask instead of a fight.
  EXPECT_TRUE(Find("UIPVPMask"));
  RaiseGdp(50000);
  Press("BuildingBtn");
  Press("PVPBtn");
  RunUntilAnswered();
  EXPECT_TRUE(IsInCity()) << "the server knows a lower GDP and refuses";
}
