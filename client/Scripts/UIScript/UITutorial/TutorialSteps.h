#pragma once

#include <cstdint>
#include <functional>

class MyButton;

// What a guide step does. Its text, its look and its successor are in the row of TutorialConfig with the same id.
struct TutorialStep {
  // Report: it waits for TutorialController::SetStateMachine. OwnReport: for ReportStep alone, because the player
  // moves freely meanwhile, and any form that he opens would end it.
  enum End { Tap, Report, OwnReport };

  int32_t id = 0;
  End end = Tap;
  std::function<MyButton*()> target;  // asked in each frame, and may give null; none: the overlay's own button
  std::function<void()> prepare;      // before the step is shown
  std::function<void()> onTap;        // after the target's own action
  std::function<bool()> isDone;       // what the step asks for is there already, so it ends without a tap
  bool staysUp = false;               // a tap doesn't close the overlay
};

const TutorialStep* FindTutorialStep(int32_t id);  // null when there is none

// Frees the buttons that a chain has locked, when it is given up.
void UnlockWhatStepsLocked();
