/*
 * Leads through the map, the fight and the arena and calls Look with a name at each stop. There
 * are no expectations here: a tour fails when a button or a view it waits for does not come. The
 * order of the steps matters, since a window has to be closed before what lies below it can be
 * used.
 */
#include "tests/client/Scripts/UIScript/UIPVE/Battles.h"
#include "tests/client/Tour.h"

TEST_F(Tour, UIPVE) {
  using namespace battles;
  OpenMap(*this, 0);
  Look("map");
  Press("TypeBtn");
  Look("chapters");
  Press("UIPVETypePanelView/Panel/CloseBtn");
  RunUntilGone("UIPVETypePanelView");
  Tap(Cell("Foe1"));
  RunUntilShown("UIPVEPanelInfo");
  Pve().OnSpvsrDispatch(2);
  Look("panel");
  Press("AvaterBtn");
  RunUntilShown("UISupervisorView");
  Look("picker");
  Press("UISupervisorView/CloseBtn");
  RunUntilGone("UISupervisorView");
  Press("plotBtn");
  RunUntilShown("UITalkView");
  Look("talk");
  SkipTalk(*this);
  Look("fight");
  RunUntilShown("Knockout");
  Look("knockout");
  RunUntilShown("UIShowRewardsView");
  Look("won");
}

TEST_F(Tour, UIPVEMaps) {
  using namespace battles;
  OpenMap(*this, 6);
  StandAt(0, 11);
  Look("forest");
  Tap(Cell("Pile26"));
  RunUntilShown("UIPVERewardView");
  Look("paid-cell");
  Press("UIPVERewardView/Panel/CloseBtn");
  // The numbers are stages cleared: 7, 14 and 21 each finish a chapter and bring up the map of the
  // next. The progress is put into the client's model directly, and Refresh then shows the
  // matching map.
  for (const auto& [cleared, name] : {std::pair{7u, "river"}, {14u, "canyon"}, {21u, "snow"}}) {
    Pve().model->ResGetPveInfo(cleared);
    Pve().view->Refresh();
    StandAt(3, 2);
    Look(name);
  }
}

TEST_F(Tour, UIArena) {
  using namespace battles;
  EnterMeadow(*this, 7);
  Press("ArenaBtn");
  Look("stages");
  Press("StartChallengeBtn");
  RunUntilShown("UIPVEPanelInfo");
  Look("panel");
  Press("plotBtn");
  RunUntilShown("SkipBtn");
  Look("fight");
  Press("SkipBtn");
  RunUntilShown("UIShowRewardsView");
  Look("won");
  CloseReward(*this);
  Look("result");
  Press("ExitBtn");
  Look("prize");
}

TEST_F(Tour, UIPVELate) {
  using namespace battles;
  // With 55 stages cleared only the last one is left, the boss tapped below.
  EnterMeadow(*this, 55, Village::Late);
  Press("ArenaBtn");
  Look("stages");
  Press("UIArena/CloseBtn");
  RunUntilGone("UIArena");
  Press("UITrainingView/PVEBtn");
  RunUntilShown("UIPVEView");
  StandAt(2, 15);
  Look("last-map");
  Press("TypeBtn");
  Look("chapters");
  Press("UIPVETypePanelView/Panel/CloseBtn");
  RunUntilGone("UIPVETypePanelView");
  Tap(Cell("Boss14"));
  Look("last-stage");
  FightStage(*this);
  Look("result");
}
