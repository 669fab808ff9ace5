#include <any>

#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/FrameWork/UIFrameWork/UIRoot.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UIMenu/OpenFeature.h"
#include "client/Scripts/UIScript/UIMenu/UIMenu.h"
#include "engine/app/Settings.h"
#include "tests/client/Play.h"

namespace {

std::vector<std::string> opened;

// The bottom menu, with features that only note that they were opened.
class Menu : public Play {
 protected:
  void EnterGameWith(const std::vector<std::string>& features) {
    EnterGame();
    for (const std::string& form : features) {
      UIManager::Instance().UIPathDic[form] = "there is one";
      FeatureOpener(form, [form](const std::any&) { opened.push_back(form); });
    }
  }
  static void RaiseGdp(int32_t gdp) { SystemControl::Get<StagePropertySystem>()->AddGDP(gdp); }
  static UIMenu& View() { return *MenuController::Instance().menuView; }
  static bool IsInCity() {
    return BackGroundController::Instance().IsMain && UIRoot::Instance()->normalCanvas->Enabled();
  }
};

}  // namespace

TEST_F(Menu, TabsStayLockedUntilTheVillageIsRichEnough) {
  BalancesMayDiffer("the test changes the client's ledger alone");
  EnterGameWith({"UIManoView", "UITrainingView", "UIPVP", "UIPVPMask", "UIIslandDevelopmentView"});
  RaiseGdp(23000);
  for (const char* tab : {"ManoBtn", "PVEBtn", "PVPBtn", "IslandBtn"}) Press(tab);
  EXPECT_TRUE(opened.empty());
  EXPECT_TRUE(IsInCity());

  RaiseGdp(2000);
  Press("ManoBtn");
  Press("PVEBtn");
  EXPECT_EQ(opened, std::vector<std::string>{"UIManoView"});
  EXPECT_EQ(View().cacheBtn, View().ManoBtn);
  EXPECT_FALSE(IsInCity());
  Press("ManoBtn");
  EXPECT_EQ(opened.size(), 1u) << "it is the present one";
  Press("BuildingBtn");
  EXPECT_TRUE(IsInCity());

  RaiseGdp(36000);
  EXPECT_TRUE(Find("UIMenu/Hand"));
  Press("PVEBtn");
  EXPECT_FALSE(Find("UIMenu/Hand"));
  EXPECT_EQ(engine::Settings::GetInt("PVEWeakTutorial"), 1);

  RaiseGdp(40000);
  Press("PVPBtn");
  EXPECT_EQ(opened.back(), "UIPVPMask");
  RaiseGdp(50000);
  Press("BuildingBtn");
  Press("PVPBtn");
  RunUntilAnswered();
  EXPECT_TRUE(IsInCity()) << "the server knows a lower GDP and refuses";
}
