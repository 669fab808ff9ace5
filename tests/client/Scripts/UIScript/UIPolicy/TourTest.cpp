#include "server/player/Feature.h"
#include "tests/client/Tour.h"

TEST_F(Tour, UIPolicy) {
  EnterGame(Village::Middle);
  Press("policyBtn");
  Look("policies");
  Press("Cards/Card4");
  Press("UIPolicyView/buyBtn");
  Look("question");
  Press("Confirm");
  Look("lasting");
  Run(2);
  Press("Cards/Card2");
  Press("UIPolicyView/buyBtn");
  Press("Confirm");
  Look("at-once");

  Press("secretBtn");
  Look("secret-shop");
  Press("Cell2");
  Look("selected");
  Press("unlcokScene/buyBtn");
  Drag("purchaseSlider", {-150, 0});
  Look("quantity");
}

TEST_F(Tour, UIPolicyLocked) {
  EnterGame(Village::Early, [](server::Context& context) { context.player.items[1003] = 200'000; });
  Press("policyBtn");
  Press("secretBtn");
  Look("locked");
}

TEST_F(Tour, UIPolicyLate) {
  EnterGame(Village::Late);
  Press("policyBtn");
  Look("policies");
  Press("secretBtn");
  Press("Dot3");
  Run(1);
  Press("Cell1");
  Look("top-level");
  Press("unlcokScene/buyBtn");
  Drag("purchaseSlider", {300, 0});
  Look("quantity");
  Press("UIShopItemPurchase/Panel/CloseBtn");
  Press("UISecretShopView/closeBtn");
  Press("policyBtn");
  Press("secretBtn");
  Look("nothing-selected");
}
