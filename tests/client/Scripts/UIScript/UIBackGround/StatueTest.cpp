/*
 * Follows the statue's daily reward through a day, a new day that only the client believes in, and
 * a real one, and checks that a village without the finished hidden tasks gets no statue. The
 * tests read the client's diamonds and buttons, while the local server decides whether a reward is
 * paid.
 */
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/Tools/GetDeviceInfo.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"
#include "protocol/public.pb.h"
#include "server/features/HideTask.h"
#include "server/player/Players.h"
#include "tests/client/Play.h"

TEST_F(Play, TheStatueGivesItsRewardOnceADay) {
  // The player is changed and saved before EnterGame, so that the login already finds the tasks
  // finished.
  const auto saved = server::Players(folder / "server/players").Get(GetDeviceInfo::UUID());
  saved->player.Get<server::HideTask>().finish = true;
  saved->Save();
  EnterGame();
  EXPECT_FALSE(Find("fireEffect"));
  const auto diamonds = [] { return SystemControl::Get<PlayerSystem>()->GetDiamond(); };
  const int32_t before = diamonds();

  Press("statueBtn");
  RunUntilGone("statueBtn");
  EXPECT_EQ(diamonds(), before + 50);
  EXPECT_EQ(TextOf("txtState"), "+50");
  RunUntilGone("txtState");

  BackGroundController::Instance().uiBackGround->UpdateStatueImage();  // as after a step of the committee
  EXPECT_FALSE(Find("statueBtn"));

  // This moves only the client to a new day. The button returns, but the server refuses the second
  // reward, so the balance stays at 50 above the start.
  local->server->Push(protoDef::newDay());
  RunUntilShown("statueBtn");
  Press("statueBtn");
  Run(1);
  EXPECT_TRUE(HasLogged("HideTaskDailyReceived")) << "the server's own day isn't over";
  EXPECT_EQ(diamonds(), before + 50);
  EXPECT_TRUE(Find("statueBtn"));

  // The clock and the server's time move on together by 24 * 3600 seconds, one full day, so this
  // time the server pays again.
  LocalServer::SetClock(LocalServer::Now() + 24 * 3600);
  local->server->SkipTime(LocalServer::Now());
  Press("statueBtn");  // the new day's first request
  Run(1);
  EXPECT_EQ(diamonds(), before + 100);
  EXPECT_FALSE(Find("statueBtn"));
}

TEST_F(Play, WithoutAllHiddenTasksThereIsNoStatue) {
  EnterGame();
  EXPECT_FALSE(Find("statueGo"));
  EXPECT_TRUE(Find("fireEffect"));
  local->server->Push(protoDef::newDay());
  Run(1);
  EXPECT_FALSE(Find("statueBtn"));
}
