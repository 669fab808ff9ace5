#pragma once

#include <functional>
#include <vector>

#include "tests/client/Play.h"

// Plays each function in a run of the game of its own, one after the other, on the same device and server. Each run
// ends with the checks of a played test.
//
//   TEST(Gift, StaysTakenAfterARestart) {
//     PlayWithRestarts({[](Play& game) { game.EnterGame(); game.Press("GiftBtn"); },
//                       [](Play& game) { game.EnterGame(); EXPECT_FALSE(game.Find("GiftBtn")); }});
//   }
void PlayWithRestarts(const std::vector<std::function<void(Play& game)>>& runs);
