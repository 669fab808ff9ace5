#include "tests/client/Tour.h"

TEST_F(Tour, UIExplore) {
  EnterGame(Village::Middle);
  Press("merBuildingBtn");
  Look("page");
  Press("MemberBtn");
  Look("roster");
  Press("HireBtn");
  Look("hired");
  Press("UpGradeBtn");
  Look("upgraded");
  Press("UIUpGradeSuccess/Panel/SureBtn");
  Press("explorerScrollView/Content/Cell");
  Look("detail");
  Press("FireBtn");
  Look("fire");
  Press("EscBtn");
  Press("UIExploreMember/Panel/CloseBtn");
  Press("Stage1/stageGo/exploreBtn");
  Press("AutoChoseBtn");
  Look("dispatch");
  Press("DispatchBtn");
  Look("exploring");
}

TEST_F(Tour, UIExploreLate) {
  EnterGame(Village::Late);
  Press("merBuildingBtn");
  Look("page");
  Press("MemberBtn");
  Look("roster");
  Press("UIExploreMember/Panel/CloseBtn");
  Press("rewardBtn");
  Look("rewards");
}
