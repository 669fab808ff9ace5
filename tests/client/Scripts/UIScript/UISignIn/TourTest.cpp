/*
 * Walks a mid-game village's sign-in screen, looking at weeks one, two and four.
 */
#include "tests/client/Tour.h"

TEST_F(Tour, UISignIn) {
  EnterGame(Village::Middle);
  Press("SignBtn");
  RunUntilShown("Banner/Bubble");
  Look("first-week");
  RunUntilGone("Banner/Bubble");
  Press("Week2");
  Look("second-week");
  Press("Week4");
  Look("last-week");
}
