#pragma once

#include <vector>

#include "client/Scripts/GameEnter/LoadEngine.h"

// Which features take part in the start, and in which order. Whoever adds a feature adds its line in StartOrder.cpp.
namespace StartOrder {

std::vector<LoadEngine> Controllers();   // one a frame, when tables, player and forms are there
std::vector<LoadEngine> FirstScreens();  // one a frame, when all controllers are ready
std::vector<LoadEngine> AfterOpening();  // when the player sees the game and may hear it

}  // namespace StartOrder
