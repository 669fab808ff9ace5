/*
 * Passes the number of ranked players to the view, building its list only once after each Init.
 */
#include "client/Scripts/UIScript/UIPVP/PVPRankController.h"

#include <utility>

#include "client/Scripts/UIScript/UIPVP/UIPVPRank.h"

void PVPRankController::SetRankData() {
  const auto playerCount = static_cast<int32_t>(pvpTopData.size());
  std::exchange(IsFirst, false) ? UIPVPRank->InitLoopListView(playerCount) : UIPVPRank->SetLoopListView(playerCount);
}
