/*
 * Carries out longer steps of a player on the chapter map and in the arena, for tests to share.
 * They work through saved settings, the view and taps.
 */
#include "tests/client/Scripts/UIScript/UIPVE/Battles.h"

#include "client/Screen.h"
#include "engine/app/Settings.h"
#include "engine/widgets/Pointer.h"

void battles::StandAt(int row, int col) {
  engine::Settings::SetInt("PVEPlayerPosX", row);
  engine::Settings::SetInt("PVEPlayerPosY", col);
  engine::Settings::SetInt("PVEShadowIndex", 7);
  // The settings must be saved first, since the refresh places the marker and clouds by them.
  Pve().view->Refresh();
}

void battles::CloseReward(Play& game) {
  const engine::Node* button = nullptr;
  game.RunUntil("the reward can be taken", [&] {
    // Either button may appear, so both are tried until one can be pressed.
    for (const char* name : {"buttonsRoot/sureBtn", "closeButton"}) {
      if (!button) button = Screen::FindPressable(name);
    }
    return button != nullptr;
  });
  engine::Pointer::Tap(*button);
  game.RunUntilGone("UIShowRewardsView");
}

void battles::StartArenaRun(Play& game) {
  game.Press("ArenaBtn");
  game.Press("StartChallengeBtn");
  game.RunUntilShown("UIPVEPanelInfo");
}
