#pragma once

#include <cstdint>
#include <string>

#include "client/Scripts/UIScript/UIPVP/PVPController.h"
#include "server/features/UIPVP.h"
#include "tests/client/Play.h"
#include "tests/client/Scripts/UIScript/UIPVE/Battles.h"

// The steps of a player on the ladder.
namespace ladder {

inline void Open(Play& game) {
  game.Press("UIMenu/PVPBtn");
  game.RunUntilShown("UIPVP");
}

// The visit costs a player with points a few of them: a rival has attacked.
inline void Enter(Play& game, int32_t points) {
  game.EnterGame(Village::Middle, [points](server::Context& context) { server::SetLadderPoints(context, points); });
  Open(game);
}

inline void SeeRivals(Play& game) {
  game.Press("btnChallage");
  game.RunUntilShown("UIPVPChallenge");
}

// From the button that starts a fight to the result's pop-up.
inline void Fight(Play& game, const std::string& button) {
  game.Press(button);
  game.Press("SkipBtn");
  game.RunUntilShown("UIShowRewardsView");
}

// The next day, with the attacks that its first visit brings.
inline void ComeBackTomorrow(Play& game) {
  game.Press("BuildingBtn");
  game.JumpToNextDay();
  Open(game);
}

}  // namespace ladder
