/*
 * Looks at a live selling show in two villages. The middle one goes from preparation through gifts
 * and the boost to a success, while the late one fails its shows until none is left.
 */
#include "tests/client/Scripts/UIScript/UIECom/Trading.h"
#include "tests/client/Tour.h"

TEST_F(Tour, UILive) {
  EnterGame(Village::Middle);
  trading::OpenMarket(*this);
  trading::FillWarehouse(*this);
  Press("openLiveBtn");
  Look("preparation");
  Press("Risks/High");
  Press("startLiveBtn");
  Run(1);
  Look("opening");
  Run(4);
  Press("Gift0");
  Press("Gift1");
  Look("small-gifts");
  Press("UILive/adsBtn");
  Look("boost");
  Press("diamondBtn");
  Run(3);
  Press("Gift2");
  Look("balloon");
  Run(3);
  Press("Gift3");
  Look("rocket");
  Press("Gift3");
  // The exact text stands for one second only, so the wait has to end on it.
  RunUntil("the last seconds have come", [] { return TextOf("UiTimeTxt") == "4秒"; });
  Look("last-seconds");
  RunUntilShown("UILiveResult");
  Look("success");
}

TEST_F(Tour, UILiveLate) {
  EnterGame(Village::Late);
  // A chance of 0 makes each show of this tour fail.
  trading::FixChance(*this, 0);
  trading::OpenMarket(*this);
  Press("openLiveBtn");
  Look("preparation");
  Press("startLiveBtn");
  Run(11);
  Look("show");
  RunUntilShown("UILiveResult");
  Look("failure");
  Press("failureReceiveBtn");
  // These two shows and the one above use up the three there are.
  for (int show = 0; show < 2; ++show) {
    trading::FillWarehouse(*this);
    trading::StartShow(*this);
    trading::RunToResult(*this);
    Press("failureReceiveBtn");
  }
  Run(2);
  Look("none-left");
}
