#pragma once

#include "client/Scripts/UIScript/UIStore/StoreScrollView.h"
#include "tests/client/Play.h"

// Opens the purchase dialog of a row that the open store shows.
inline void OpenStoreRow(Play& game, int32_t id) {
  game.RunUntilShown("UIStoreView");
  const auto cells = Play::Find("UIStoreView")->GetAllInChildren<StoreItem>();
  for (StoreItem* cell : cells) cell->node->name = "Row" + std::to_string(cell->define->ID);
  game.Press("Row" + std::to_string(id) + "/BuyButton");
}

inline void CloseStoreReward(Play& game) {
  game.Press("closeButton");
  game.RunUntilGone("UIShowRewardsView");
  game.RunUntilAnswered();
}
