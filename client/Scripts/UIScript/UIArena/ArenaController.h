#pragma once

#include <cstdint>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "engine/base/Object.h"

class ArenaResult;
class UIArena;

// A run in the arena: a ticket and a stake begin it, each win raises the prize, a loss takes it all, and the player may
// stop after any win. The server decides the fights and counts the gold.
class ArenaController : public BaseController<ArenaController> {
 public:
  engine::Ref<::UIArena> UIArena;
  engine::Ref<ArenaResult> result;
  uint32_t ArenaStage = 0;     // of the latest run
  int32_t ChallengeTimes = 0;  // its wins so far

  void BeginRun();               // the server has taken stake and ticket
  bool IsBetweenFights() const;  // of a run, which ends if its form closes
  // The fight has been shown.
  void ShowWin(uint64_t prize, int32_t maxTimes);
  void ShowLoss();
};
