#pragma once

#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UITraining/BuildPetCtrl.h"
#include "client/Scripts/UIScript/UITraining/TrainingGround.h"
#include "client/Scripts/UIScript/UITraining/UITrainingController.h"
#include "client/Scripts/UIScript/UITraining/UITrainingView.h"
#include "server/features/Building.h"
#include "tests/client/Play.h"

// Steps and lookups that the tests of the meadow share.
namespace TestMeadow {

constexpr int32_t cow = 11000;
constexpr int32_t duck = 12000;

inline UITrainingView& View() { return *UITrainingController::Instance().view; }
inline BuildPetCtrl& Pet(int32_t type) { return *View().FindPet(type); }
inline std::string ShownLevel(int32_t type) { return Pet(type).LevelBox->GetInChildren<engine::Label>()->Text(); }
inline int32_t Level(int32_t type) { return Buildings().FindPbModel(type)->TrainingLevel; }

inline server::Building& BuildingOf(server::Context& context, int32_t type) {
  return context.player.Get<server::City>().buildings[type];
}

// The meadow has just opened, for a cow at stage 3 and a duck at stage 1.
inline void TwoPets(server::Context& context) {
  context.player.items[server::Player::GDP] = 60000;
  BuildingOf(context, cow).level = 3;
  BuildingOf(context, duck).level = 1;
}

inline void Open(Play& game) {
  game.Press("UIMenu/PVEBtn");
  game.RunUntilShown("UITrainingView");
  game.RunUntilAnswered();
}

inline void DragOnto(Play& game, int32_t type, int32_t ground) {
  game.Drag("Pet" + std::to_string(type), *View().FindGround(ground)->node);
}

inline void Train(Play& game, int32_t type, int32_t ground) {
  DragOnto(game, type, ground);
  game.RunUntil("the pet trains", [&] { return View().FindGround(ground)->isTraining; });
}

}  // namespace TestMeadow
