#pragma once

#include <cstdint>

#include "tests/client/Play.h"

// What a player does who follows the guide.
namespace guided {

// As a player whose guide isn't done, without the opening comic.
void EnterAsNewcomer(Play& game);

// Puts a finger on a place of the screen and lifts it again.
void Touch(Play& game, engine::Vector2 place, double seconds = 0);

// Waits for a talk and skips it.
void SkipTalk(Play& game);

// Waits until the step is shown with its target, which has to be in plain sight, clear of the speech bubble.
void AwaitStep(Play& game, int32_t step);
// The same, and does what the overlay asks for: a tap, a hold or a slide.
void Follow(Play& game, int32_t step);

// Presses the plain button of the reward pop-up, and waits until that has closed.
void ClaimReward(Play& game);

}  // namespace guided
