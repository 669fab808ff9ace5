#include "tests/client/Scripts/UIScript/UIHideTask/HiddenFigure.h"
#include "tests/client/Tour.h"

namespace TaskWindow {

TEST_F(Tour, UIHideTask) {
  EnterGame(Village::Middle, HiddenStage(4, 9));
  WalkToFigure(*this);
  Look("hiding");
  FindFigure(*this);
  Open(*this);
  Look("found");
  Press("btnGetHideRewards");
  Look("reward");
  Press("normalBtn_Green");
  Run(1);
  Look("finished");
  CloseReward(*this);
  Close(*this);
  if (Find("liftBtn")) ChangeScreen(*this);
  Look("statue");
}

}  // namespace TaskWindow
