#pragma once

#include <cstdint>

#include "tests/client/Play.h"

class UIBeautyContestModel;

// What a player does in the beauty contest.
namespace contest {

UIBeautyContestModel& Match();

// A village with the GDP of the first stage, supervisor 2 at level 1 and 100 diamonds, on the contest's page.
void EnterStages(Play& game, const Play::ServerCall& change = {});
void AwaitMatch(Play& game);  // until the ready phase is over
// From the participation form until the match runs.
void Join(Play& game);
// The same from the stages.
void StartMatch(Play& game, int stage = 1);
void Cheer(Play& game, int times);  // five times a second
// Sets the player's bar on its way to the top, which ends the match within a few frames.
void FillBar();
void ClaimResult(Play& game);

}  // namespace contest
