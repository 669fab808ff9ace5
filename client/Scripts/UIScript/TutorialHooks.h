#pragma once

#include <cstdint>
#include <functional>

// What features ask of the guide and the story talks, which fill these functions when they start. Until then nobody
// talks, and the guide is as good as done.
struct TutorialHooks {
  std::function<bool()> isTalking;
  std::function<void()> checkTutorial;
  std::function<void()> actionDone;
  std::function<int32_t()> curID;
  bool isBuildingTransfer = false;  // a building changes its stage: guide and talks wait

  static TutorialHooks& Instance() {
    static TutorialHooks& hooks = *new TutorialHooks;
    return hooks;
  }

  bool IsTalking() const { return isTalking && isTalking(); }  // a story talk is on the screen
  void CheckTutorial() const {                                 // shows the talk or step that is due
    if (checkTutorial) checkTutorial();
  }
  void SetStateMachine() const {  // the player did what a step may wait for
    if (actionDone) actionDone();
  }
  int32_t CurID() const { return curID ? curID() : 2000; }  // the present step
};
