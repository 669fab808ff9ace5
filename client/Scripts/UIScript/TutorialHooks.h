#pragma once

#include <cstdint>
#include <functional>

// What features ask of the guide and the story talks, which take the place of these functions when they start. Until
// then nobody talks, and the guide is as good as done.
struct TutorialHooks {
  std::function<bool()> IsTalking = [] { return false; };  // a story talk is on the screen
  std::function<void()> CheckTutorial = [] {};             // shows the talk or step that is due
  std::function<void()> SetStateMachine = [] {};           // the player did what a step may wait for
  std::function<int32_t()> CurID = [] { return 2000; };    // the present step
  bool isBuildingTransfer = false;                         // a building changes its stage: guide and talks wait

  static TutorialHooks& Instance() {
    static TutorialHooks& hooks = *new TutorialHooks;
    return hooks;
  }
};
