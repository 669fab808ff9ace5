#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "server/Server.h"
#include "server/player/Feature.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Restarts.h"
#include "tests/client/Scripts/UIScript/UIIslandDevelopment/Island.h"

namespace {

int32_t IslandDots() {
  Play::Run(0.1);
  return RedDotController::Instance().GetValue("Island");
}

uint32_t ServerIncomeFactor(Play& game) {
  uint32_t factor = 0;
  game.OnServer([&](server::Context& context) { factor = context.player.totalIncome; });
  return factor;
}

void OpenAndDevelop(Play& game) {
  game.EnterGame(Village::Middle,
                 [](server::Context& context) { context.player.items[server::Player::GDP] = 299'999; });
  game.RunUntilAnswered();
  game.Press("IslandBtn");
  game.RunUntilShown("buildMask");
  EXPECT_FALSE(game.Find("GDPMask") || game.Find("chapterMask"));
  EXPECT_EQ(game.TextOf("GDPText"), "GDP达到30万");
  EXPECT_EQ(game.TextOf("chapterName"), "?????");
  game.Press("UIIslandDevelopmentView/CloseBtn");
  EXPECT_TRUE(BackGroundController::Instance().IsMain);

  game.OnServer([](server::Context& context) { context.player.Add(server::Player::GDP, 1); });
  NetWorkRequest::GetPlayerGDP();
  game.RunUntilAnswered();
  game.Press("IslandBtn");
  game.RunUntilShown("UIIslandGodSun");
  EXPECT_FALSE(game.Find("Speech"));
  game.Run(8);
  EXPECT_TRUE(game.Find("Speech"));
  guided::SkipTalk(game);
  guided::ClaimReward(game);
  EXPECT_EQ(game.TextOf("PropNumText"), "130");
  game.Press("getRewardBtn");
  guided::ClaimReward(game);

  const uint32_t factor = ServerIncomeFactor(game);
  game.Press("Site1/unlockBtn");
  game.RunUntilShown("Site1/GetRewardsBtn");
  game.local->server->Delay(0.3);
  for (int taps = 0; taps < 2; ++taps) game.Press("Site1/GetRewardsBtn");
  game.local->server->Delay(0);
  game.Press("closeButton");
  for (const char* level : {"等级 2", "等级 3"}) {
    game.Press("Site1/upgradeBtn");
    game.RunUntil(level, [&] { return Play::TextOf("Site1/buildingBtn/Plate/LV") == level; });
  }
  EXPECT_EQ(game.TextOf("number"), "5% ");
  game.Press("CloseUpgradeWindow");
  game.Press("UIIslandDevelopmentView/CloseBtn");
  game.Press("IslandBtn");
  game.RunUntilShown("Site1/buildingBtn");
  EXPECT_FALSE(game.Find("Site1/GetRewardsBtn"));
  EXPECT_EQ(ServerIncomeFactor(game), factor + 5);
}

void ReturnToIsland(Play& game) {
  game.local->server->Delay(4);
  game.EnterGame(Village::Middle);
  game.Press("IslandBtn");  // before the island's information has come
  game.RunUntilAnswered();
  game.local->server->Delay(0);
  game.Run(1);
  EXPECT_EQ(IslandDots(), 1) << "only the upgrade";
  EXPECT_EQ(game.TextOf("ExpText"), "30/100");
  EXPECT_EQ(game.TextOf("PropNumText"), "100");
  EXPECT_EQ(game.TextOf("FragmentNumText"), "102");
  for (const char* offer : {"UIIslandGodSun", "UIShowRewardsView", "getRewardBtn", "Site1/GetRewardsBtn"}) {
    EXPECT_FALSE(game.Find(offer)) << offer;
  }

  game.Press("BuildingBtn");
  game.JumpToNextDay();
  game.RunUntil("both gifts are announced", [] { return RedDotController::Instance().GetValue("Island") == 3; });
  game.Press("IslandBtn");
  guided::ClaimReward(game);
  EXPECT_EQ(game.TextOf("PropNumText"), "160");
  EXPECT_TRUE(game.Find("getRewardBtn"));

  game.JumpToNextDay();
  guided::ClaimReward(game);
  EXPECT_EQ(game.TextOf("PropNumText"), "220") << "also while it is open";
}

TEST(IslandTest, OpensDuringPlayAndKeepsWhatWasBuilt) { PlayWithRestarts({OpenAndDevelop, ReturnToIsland}); }

const DroppedRequest islandRequests[] = {
    {.name = "Upgrade",
     .request = ProtoBufType::IslandBuildingUpgrade,
     .prepare = [](DroppedConnection& game) { island::Visit(game); },
     .send = [](DroppedConnection& game) { game.Press("Site6/unlockBtn"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           EXPECT_EQ(game.TextOf("SceneLevel"), reachedServer ? "2" : "1");
           EXPECT_EQ(game.Find("Site6/buildingBtn") != nullptr, reachedServer);
         }},
    {.name = "Fragments",
     .request = ProtoBufType::ReceiveSkinFragments,
     .prepare = [](DroppedConnection& game) { island::Visit(game); },
     .send = [](DroppedConnection& game) { game.Press("getRewardBtn"); },
     .check = [](DroppedConnection& game,
                 bool reachedServer) { EXPECT_EQ(!game.Find("getRewardBtn"), reachedServer); }},
};
DROPPED_CONNECTIONS(Island, islandRequests);

}  // namespace
