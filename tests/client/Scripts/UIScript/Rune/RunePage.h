#pragma once

#include "client/Screen.h"
#include "tests/client/Scripts/UIScript/UITask/TaskWindow.h"

namespace TaskWindow {

// Scrolls down to the rune where needed.
inline void ClaimRune(Play& game, int order) {
  const std::string button = "Rune" + std::to_string(order) + "/CellBtn";
  if (!Screen::FindPressable(button)) {
    game.Drag("RunePanel/List", {0, 300});
    game.Run(1);
  }
  game.Press(button);
  CloseReward(game);
}

}  // namespace TaskWindow
