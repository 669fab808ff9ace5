#include "client/Scripts/Network/Request/UIGift.h"
#include "tests/client/Tour.h"

TEST_F(Tour, UIGift) {
  EnterGame(Village::Middle);
  NetWorkRequest::GetGift();
  RunUntilShown("btnGiftPacks");
  Look("button");
  Press("btnGiftPacks");
  Look("pack");
  Press("adsReceiveBtn");
  Look("bought");
}
