/*
 * Two walks through the store. The mid-game village buys a row, scrolls down to the props and then
 * buys the card, while the late village goes straight to the card it owns.
 */
#include "tests/client/Scripts/UIScript/UIStore/StoreSteps.h"
#include "tests/client/Tour.h"

TEST_F(Tour, UIStore) {
  EnterGame(Village::Middle);
  Press("StoreBtn");
  Look("store");
  OpenStoreRow(*this, 103);
  Look("diamonds");
  Press("SureBtn");
  Look("bought");
  CloseStoreReward(*this);
  Look("sold out");
  Drag("storeScrollView", {0, 700});
  Look("props");
  OpenStoreRow(*this, 304);
  Look("gift");
  Press("StoreBuyView/Panel/CloseBtn");
  Press("Banner/BuyVIPBtn");
  Look("offer");
  Press("NOVIPPanel/BuyVIPBtn");
  Look("first-day");
}

TEST_F(Tour, UIStoreLate) {
  EnterGame(Village::Late);
  Press("StoreBtn");
  Look("store");
  Press("VIPBtn");
  Look("card");
}
