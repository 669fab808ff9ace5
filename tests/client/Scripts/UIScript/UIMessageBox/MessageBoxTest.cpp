/*
 * Checks two pop-ups opened directly through the UI manager. The message box pays its rewards and
 * runs its action once, however often the same info is shown. The description shows a passed text
 * or its own, depending on the kind.
 */
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIDescription/UIDescription.h"
#include "client/Scripts/UIScript/UIMessageBox/UIMessageBoxView.h"
#include "tables/CommonTables.h"
#include "tests/client/Play.h"

using QuenmarkConfig::DescriptionType;

TEST_F(Play, AMessageBoxGivesItsRewardsOnce) {
  BalancesMayDiffer("the server knows nothing of these rewards");
  EnterGame();
  const auto diamonds = [] { return SystemControl::Get<PlayerSystem>()->GetDiamond(); };
  const int32_t before = diamonds();
  int confirmed = 0;
  // One info is shared by all the showings below, so a repeat can be told from a new message.
  const auto info = std::make_shared<UIMessageBoxInfo>();
  *info = {.Title = "新手礼", .BtnSureAction = [&] { ++confirmed; }, .BtnSureText = "收下", .UIItems = {{1002, 8}}};
  for (int shown = 0; shown < 2; ++shown) {
    UIManager::Instance().ShowUIForms("UIMessageBoxView", info);
    // The 8 diamonds come with the first showing, before any press, and the second adds nothing.
    EXPECT_EQ(diamonds(), before + 8);
  }
  EXPECT_EQ(TextOf("titleText"), "新手礼");
  for (int opened = 0; opened < 2; ++opened) {
    Press("myButtonSure");
    RunUntilGone("UIMessageBoxView");
    // The second press closes the box but does not run the action again.
    EXPECT_EQ(confirmed, 1);
    EXPECT_EQ(diamonds(), before + 8);
    UIManager::Instance().ShowUIForms("UIMessageBoxView", info);
  }
}

TEST_F(Play, HelpTextsCanBeReplaced) {
  EnterGame();
  const auto open = [](DescriptionType kind, std::any text) {
    UIManager::Instance().ShowUIForms("UIDescription", kind, std::move(text));
    return TextOf("contentTxt");
  };
  const std::string own = "two tea pots";
  EXPECT_EQ(open(DescriptionType::BuildTower, own), own);
  // With no text passed, the kind's own text is used, here with a double indent at its start.
  EXPECT_EQ(open(DescriptionType::Record, {}).find("<space=1em><space=1em>"), 0U);
  // This kind does not show the passed text as it is.
  EXPECT_NE(open(DescriptionType::EcomDes, own), own);
  Press("confirmBtn");
  RunUntilGone("UIDescription");
}
