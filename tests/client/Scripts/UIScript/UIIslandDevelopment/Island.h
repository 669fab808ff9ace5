#pragma once

#include "engine/app/Settings.h"
#include "tests/client/Play.h"
#include "tests/client/Scripts/UIScript/UITutorial/Guide.h"

namespace island {

// As a player who has met the sun god, and takes today's bars.
inline void Visit(Play& game, Village village = Village::Middle) {
  game.EnterGame(village);
  game.RunUntilAnswered();
  engine::Settings::SetInt("IslandFirst", 1);
  game.Press("IslandBtn");
  guided::ClaimReward(game);
}

}  // namespace island
