#pragma once

#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "server/features/Tasks.h"
#include "server/player/Feature.h"
#include "tests/client/Play.h"

// Steps and lookups that the tests of daily tasks, runes and the hidden task share.
namespace TaskWindow {

inline int32_t Diamonds() { return NetWorkRespond::CachePlayerData()->diamond; }

inline bool HasDot(Play& game, const std::string& path) {
  game.Run(0.2);  // a count climbs one level a frame
  return RedDotController::Instance().GetValue(path) > 0;
}

inline void Open(Play& game) {
  game.Press("UITask_RuneBtn");
  game.RunUntilShown("TaskPanel");
  game.Run(0.5);
}

inline void Close(Play& game) {
  game.Press(game.Find("TaskPanel") ? "TaskPanel/CloseBtn" : "RunePanel/CloseBtn");
  game.RunUntilGone("UITask_Rune");
}

inline void OpenRunes(Play& game) {
  Open(game);
  game.Press("RuneBtn");
}

inline void CloseReward(Play& game) {
  game.Press("UIShowRewardsView/Panel/closeButton");
  game.Run(1);
}

// On the server.
inline void CompleteAllTasks(server::Context& context) {
  for (int type = 1; type <= 10; ++type) CountTask(context, static_cast<server::TaskType>(type), 100);
}

}  // namespace TaskWindow
