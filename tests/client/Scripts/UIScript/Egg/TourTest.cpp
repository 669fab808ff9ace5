/*
 * Shows the egg laid, cracked and hatched over seven daily taps; an eighth press brings the
 * reward.
 */
#include "tests/client/Tour.h"

TEST_F(Tour, Egg) {
  EnterGame(Village::Middle);
  Press("rightBtn");
  Look("laid");
  for (int day = 1; day <= 7; ++day) {
    JumpToNextDay();
    RunUntilAnswered();
    Press("Egg/MyBtn");
    RunUntilAnswered();
    if (day == 5) Look("cracked");
  }
  Look("hatched");
  Press("Egg/MyBtn");
  Look("reward");
}
