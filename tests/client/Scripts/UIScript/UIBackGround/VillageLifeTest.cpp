/*
 * Checks small things in the street: the name plates that open forms, the shark's lines, and the
 * loudspeakers that share one announcement. The tests tap or wait and then compare what is on the
 * screen with the tables or with a second label.
 */
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "engine/widgets/Pointer.h"
#include "tables/StoryTables.h"
#include "tests/client/Play.h"

TEST_F(Play, ATapOnAPlateDoesWhatOneOnItsBuildingDoes) {
  EnterGame(Village::Middle);
  const struct {
    const char* building;
    const char* form;
    const char* wayBack;
  } cases[] = {{"UICommittee", "UIBuildingDetails", "UIBuildingDetails/Panel/CloseBtn"},
               {"Place0/UIProductBuilding", "UIBuildingDetails", "UIBuildingDetails/Panel/CloseBtn"},
               {"UIMerchantBuilding", "UIExplore", "BuildingBtn"},
               {"UIEComBuilding", "UIECom", "confirmBtn"}};
  for (const auto& [building, form, wayBack] : cases) {
    engine::Pointer::Tap(*Find(building + std::string("/baseInfo/Plate/buildingName")));
    RunUntilShown(form);
    Press(wayBack);
    // The form gets a second to go away before the next plate is tapped.
    Run(1);
  }
}

TEST_F(Play, TheSharkSaysItsLinesInTurn) {
  EnterGame();
  Press("rightBtn");
  for (const int line : {1, 2, 3, 4, 1}) {
    Run(1);
    Press("Pond/Swim/Touch");
    EXPECT_EQ(TextOf("Pond/Swim/Bubble"), ConfigHelper::tableConfig->GetSharkTalkByIndex(line)->Des);
    EXPECT_GE(Find("Pond/Swim/Bubble")->WorldRect().x, -360) << "the screen's edge cuts it";
    // The wave and the bubble take turns: the wave is hidden while the shark talks and returns
    // afterwards.
    EXPECT_FALSE(Find("Shark/Wave"));
    RunUntilGone("Pond/Swim/Bubble");
    EXPECT_TRUE(Find("Shark/Wave"));
  }
}

TEST_F(Play, TheLoudspeakersAnnounceTheSameAndTheFireMakesWay) {
  EnterGame();
  EXPECT_TRUE(Find("fireEffect"));
  Press("JumpBtn");
  Run(15);
  RunUntilShown("Typhon/Bubble");
  EXPECT_FALSE(Find("fireEffect"));
  EXPECT_FALSE(Find("JumpBtn")) << "it can't jump now";
  const engine::Node* const speakers = Find("typhonParentTrans");
  const auto line = [&](int speaker) { return speakers->Child(speaker)->Child(1)->Get<engine::Label>()->Text(); };
  EXPECT_NE(line(0), "");
  EXPECT_EQ(line(0), line(1));
  // Together the two waits put the bubble's end between 4 and 5.5 seconds after it appeared.
  Run(4);
  EXPECT_TRUE(Find("Typhon/Bubble"));
  Run(1.5);
  EXPECT_FALSE(Find("Typhon/Bubble"));
  EXPECT_EQ(line(0), "");
  EXPECT_TRUE(Find("fireEffect") && Find("JumpBtn"));
}
