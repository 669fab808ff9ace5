#include "server/player/Feature.h"
#include "tests/client/Scripts/UIScript/UIPVP/Ladder.h"
#include "tests/client/Tour.h"

TEST_F(Tour, UIPVP) {
  ladder::Enter(*this, 240);
  Look("stages");
  Press("Stage1/Milestone4/btnProgressReward");
  Look("box");
  battles::CloseReward(*this);
  Press("rankBtn");
  Look("ranking");
  Press("btnRecord");
  Look("rules");
  Press("UIPVPRank/Panel/CloseBtn");
  ladder::SeeRivals(*this);
  Look("rivals");
  ladder::Fight(*this, "Rival1/pkBtn");
  Look("won");
  battles::CloseReward(*this);
  ladder::ComeBackTomorrow(*this);
  Look("next day");
  ladder::SeeRivals(*this);
  Press("recordBtn");
  Look("log", {"closeBtn", "pkBtn", "recordBtn", "addChallengeNumBtn"});  // the log covers them
}

TEST_F(Tour, UIPVPLate) {
  EnterGame(Village::Late);
  ladder::Open(*this);
  Look("top stage");
  ladder::SeeRivals(*this);
  Look("rivals");
  Press("BuildingBtn");
  JumpClock(Season().StopTime - LocalServer::Now() + 60);
  Press("UIMenu/PVPBtn");
  Look("season reward");
}

TEST_F(Tour, UIPVPMask) {
  EnterGame(Village::Middle, [](server::Context& context) { context.player.items[server::Player::GDP] = 120'000; });
  Press("UIMenu/PVPBtn");
  Look("locked");
  EXPECT_EQ(TextOf("unlockCharmCityTxt"), "GDP达到15万后开放");
}
