/*
 * Looks at the wheel at rest, while spinning, and at its prize.
 */
#include "tests/client/Tour.h"

TEST_F(Tour, UILuckDraw) {
  EnterGame(Village::Late);
  Press("luckDrawBtn");
  Look("wheel");
  Press("startBtn");
  RunUntilShown("endBtn");
  Look("spin");
  RunUntilShown("UIShowRewardsView");
  Look("prize");
}
