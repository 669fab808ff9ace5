#pragma once

#include <string>

#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEController.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEFindPath.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEView.h"
#include "server/features/UIPVE.h"
#include "tests/client/Play.h"
#include "tests/client/Scripts/UIScript/UITutorial/Guide.h"

// The steps of a player on the chapter map and in the arena. Cells are told by their nodes: "Gold21", "Foe1".
namespace battles {

inline PlayerData& Purse() { return *NetWorkRespond::CachePlayerData(); }
inline UIPVEController& Pve() { return UIPVEController::Instance(); }
inline UIPVEFindPath& Map() { return *Pve().view->curFindPath; }
inline BoxItem& Cell(const std::string& name) { return *Map().node->FindDeep(name)->Get<BoxItem>(); }
inline BoxItem& MarkerCell() { return Map().GetAllCellsPos(Pve().view->Player->LocalPosition()); }

// A player who was here before keeps his own progress.
inline void EnterMeadow(Play& game, int32_t cleared, Village village = Village::Middle) {
  game.EnterGame(village, [cleared](server::Context& context) { server::SetLastClearedOrder(context, cleared); });
  game.Press("UIMenu/PVEBtn");
  game.RunUntilShown("UITrainingView");
}

inline void OpenMap(Play& game, int32_t cleared, Village village = Village::Middle) {
  EnterMeadow(game, cleared, village);
  game.Press("UITrainingView/PVEBtn");
  game.RunUntilShown("UIPVEView");
  Play::Run(1);
}

// Scrolls to a cell and taps it.
inline void Tap(const BoxItem& cell) {
  Pve().view->DragScrollView(cell.node->LocalPosition());
  Play::Run(0.5);
  const engine::Vector2 point = engine::Pointer::WorldToScreen(cell.node->WorldPosition());
  engine::Pointer::Press(point);
  engine::Pointer::Release(point);
  Play::Run(0.1);
}

// Saves the walk through the fog: the marker stands on this cell, and all clouds are gone.
void StandAt(int row, int col);

inline void SkipTalk(Play& game) {
  guided::SkipTalk(game);
  game.RunUntilGone("UITalkView");
}

// Presses whichever button the reward pop-up offers.
void CloseReward(Play& game);

// From the challenge panel to the result's pop-up.
inline void FightStage(Play& game) {
  game.Press("plotBtn");
  SkipTalk(game);
  game.Press("SkipBtn");
  game.RunUntilShown("UIShowRewardsView");
}

// From the meadow to the challenge panel of the arena's first stage.
void StartArenaRun(Play& game);

}  // namespace battles
