/*
 * Walks the island screen and takes a look at its stages in three states of the game. The first
 * test plays a first visit through talk, reward and site unlocks, the second visits the late
 * village, and the third sets the stage progress on the server to 6 before pressing the button.
 */
#include "server/features/UIPVE.h"
#include "tests/client/Scripts/UIScript/UIIslandDevelopment/Island.h"
#include "tests/client/Tour.h"

TEST_F(Tour, UIIslandDevelopment) {
  EnterGame(Village::Middle);
  RunUntilAnswered();
  Press("IslandBtn");
  Run(3);
  Look("sun god");
  RunUntilShown("UITalkView");
  Look("talk");
  guided::SkipTalk(*this);
  RunUntilShown("UIShowRewardsView");
  Look("bars");
  guided::ClaimReward(*this);
  Look("empty");
  for (const char* site : {"Site1", "Site2", "Site3", "Site4"}) {
    Press(site + std::string("/unlockBtn"));
    RunUntilAnswered();
    // The upgrade window does not have to follow an unlock, so it is closed only when found.
    if (Find("CloseUpgradeWindow")) {
      Look("new level", {"UnlockScene", "View/CloseBtn"});  // the notice covers the island
      Press("CloseUpgradeWindow");
    }
  }
  Run(1);
  Look("built");
  Press("Site1/buildingBtn");
  Look("price", {"UnlockScene", "View/CloseBtn"});
}

TEST_F(Tour, UIIslandDevelopmentLate) {
  island::Visit(*this, Village::Late);
  Look("complete");
  Press("IslandInfoBtn");
  Look("info", {"UnlockScene", "View/CloseBtn"});  // the panel covers the island
}

TEST_F(Tour, UIIslandDevelopmentLocked) {
  EnterGame(Village::Middle, [](server::Context& context) { server::SetLastClearedOrder(context, 6); });
  Press("IslandBtn");
  Look("conditions");
  EXPECT_TRUE(Find("GDPMask"));
  EXPECT_FALSE(Find("chapterMask")) << "the last stage of the chapter is still to be won";
}
