/*
 * Shows the contest's pages in a middle and a late village, with a Look at each stop from the
 * stages to a won or lost match. The helpers of contest play the stretches between the stops.
 */
#include "tests/client/Scripts/UIScript/UIBeautyContest/Contest.h"
#include "tests/client/Tour.h"

TEST_F(Tour, UIBeautyContest) {
  EnterGame(Village::Middle);
  Press("ManoBtn");
  Look("stages", {"Stage3/enrollBtn"});  // under the cover of a locked stage
  Press("hiddenBtn");
  Look("hidden-supervisor", {"UIManoView", "UIMenu"});  // the panel darkens the page without the pop-ups' mask
  Press("spvsrInfo/Panel/CloseBtn");
  Press("Stage1/enrollBtn");
  Look("participation");
  Press("joinBtn");
  Look("ready");

  Run(1);
  contest::Cheer(*this, 32);
  Look("cheering");
  // Goes on with the 32 taps before it, so that the longer combo of 62 lights the second gun.
  contest::Cheer(*this, 30);
  Press("Petals/Gun");
  Look("banner", {"gunPanel"});  // still sliding in
  Run(0.3);
  Press("rightBtn");
  Press("fireBtn");
  Look("firing");
  RunUntilShown("presentBtn");
  Run(0.5);
  Press("presentBtn");
  Look("gifts", {"bottomPanel"});  // the match goes on behind the panel
  Press("Gift2");
  Press("bottomPanel/adsBtn");
  Look("boost");
  Press("diamondBtn");
  // Ends the match from here, since cheering to the top would take much longer.
  contest::FillBar();
  RunUntilShown("UIBeautyResultView");
  Look("won");
  contest::ClaimResult(*this);
  contest::StartMatch(*this);
  contest::FillBar();
  RunUntilShown("UIBeautyResultView");
  Look("won again");
}

TEST_F(Tour, UIBeautyContestLate) {
  EnterGame(Village::Late);
  Press("ManoBtn");
  Look("stages");
  Press("Stage2/enrollBtn");
  Look("participation");
  contest::Join(*this);
  contest::Cheer(*this, 20);
  Look("city");
  Press("presentBtn");
  Look("gifts", {"bottomPanel"});
  contest::FillBar();
  contest::ClaimResult(*this);

  contest::StartMatch(*this, 3);
  // Nobody cheers in this match, so it runs out and the player loses.
  Run(20);
  Look("world");
  RunUntilShown("UIBeautyResultView");
  Look("lost");
}
