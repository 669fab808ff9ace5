#pragma once

#include "client/Screen.h"
#include "server/features/Building.h"
#include "server/features/HideTask.h"
#include "tests/client/Scripts/UIScript/UITask/TaskWindow.h"

namespace TaskWindow {

inline Play::ServerCall HiddenStage(uint32_t stage, uint32_t finds) {
  return [=](server::Context& context) { context.player.Get<server::HideTask>() = {.stage = stage, .finds = finds}; };
}

inline void ChangeScreen(Play& game) {
  game.Press(game.Find("rightBtn") ? "rightBtn" : "liftBtn");
  game.Run(1);
}

inline void WalkToFigure(Play& game) {
  game.RunUntilShown("hideTaskItem");
  game.Run(0.2);
  if (!Screen::FindPressable("btnClicked")) ChangeScreen(game);
}

// The count that the find has shown.
inline std::string FindFigure(Play& game) {
  WalkToFigure(game);
  game.Press("btnClicked");
  game.RunUntilShown("hideTaskItem/txtProgress");
  const std::string count = game.TextOf("hideTaskItem/txtProgress");
  EXPECT_EQ(game.Find("hideTaskItem/Figure")->ChildCount(), 0) << "it disappears at once";
  game.RunUntilGone("hideTaskItem/txtProgress");
  return count;
}

inline void ClaimStage(Play& game) {
  game.Press("btnGetHideRewards");
  game.Press("normalBtn_Green");
  game.Run(1);
}

}  // namespace TaskWindow
