/*
 * Leads through the task window, a rune's picture, the claiming of all eight and their
 * combination, with a look at each stage.
 */
#include "tests/client/Scripts/UIScript/Rune/RunePage.h"
#include "tests/client/Tour.h"

namespace TaskWindow {

TEST_F(Tour, Rune) {
  EnterGame(Village::Late);
  Open(*this);
  Look("tasks");
  Press("RuneBtn");
  Look("runes");
  Press("Rune3/AvaterBtn");
  Look("picture");
  Press("Rune_HDView/button");
  RunUntilGone("Rune_HDView");
  for (int order = 1; order <= 8; ++order) ClaimRune(*this, order);
  Look("all-eight");
  Press("ComposeAllBtn");
  Look("composing", {"ComposeBtn"});  // the backdrop, larger than any screen
  // Lets the combining finish, so that the two looks show it under way and done.
  Run(1.2);
  Look("composed", {"ComposeBtn"});
  CloseReward(*this);
}

}  // namespace TaskWindow
