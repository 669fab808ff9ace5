#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "engine/Pointer.h"
#include "tables/BuildingTables.h"
#include "tables/GeneralTables.h"
#include "tests/client/Play.h"

namespace {

// The first steps of a village, by its buttons alone. The player is an heir, so that nobody has to wait for long.
class GrowingCity : public Play {
 protected:
  GrowingCity() {
    auto& general = local->tables.General;
    std::erase_if(general, [](const auto& row) { return row.General_Type == QuenmarkConfig::GeneralType::Init; });
    general.push_back(
        {.General_Type = QuenmarkConfig::GeneralType::Init, .RewardList_Arg0 = {{1001, 6000}, {1003, 600}}});
    local->tables.BuildIndexes();
    EnterGame();
  }

  static std::string Button(const std::string& place, const std::string& name) {
    return place + "/UIProductBuilding/baseInfo/" + name;
  }

  void Build(const std::string& place) {
    Press(place + "/Sign/buildBtn");
    RunUntilShown(place + "/UIProductBuilding");
    RunUntilGone("smook");
  }

  void Hold(const std::string& button, double seconds) {
    Run(0.5);  // until the city rests
    const engine::Vector2 place = engine::Pointer::WorldToScreen(Find(button)->WorldRect().Center());
    engine::Pointer::Press(place);
    Run(seconds);
    engine::Pointer::Release(place);
    Run(0.1);
  }

  void ClaimReward() {
    Press("UIShowRewardsView/Panel/buttonsRoot/normalBtn_Gray");
    RunUntilGone("UIShowRewardsView");
  }

  static BuildingController& City() { return BuildingController::Instance(); }
  static ProductBuildingModel& Farm() { return *City().GetPbModelByTypeId(11000); }
  static TokenNum Gold() { return NetWorkRespond::CachePlayerData()->goldNum; }
};

void Fail() { throw std::runtime_error("a listener fails"); }

}  // namespace

TEST_F(GrowingCity, IsBuiltHeldCollectedAndRaised) {
  Build("Place0");
  Build("Place1");
  Press("rightBtn");
  Build("Place2");
  Build("Place3");
  Press("liftBtn");
  EXPECT_EQ(City().GetCurUnlockPbNum(), 4);

  Hold(Button("Place0", "updateBtn"), 3);
  EXPECT_EQ(Farm().updateCount, 4) << "up to the stage change and no further";
  const TokenNum gold = Gold();
  Press(Button("Place0", "recycleGoldButton"));
  RunUntil("the coins have come", [&] { return Gold() > gold; });
  EXPECT_FALSE(Find(Button("Place0", "recycleGoldButton"))) << "the next ones take their time";

  Press(Button("Place0", "updateBtn"));
  ClaimReward();
  EXPECT_EQ(Farm().curLevel, 2);
  Press("UICommittee/baseInfo/updateBtn");
  ClaimReward();
  EXPECT_EQ(City().committeeModel->level, 2);

  Press(Button("Place0", "updateBtn"));
  RunUntil("the tap has brought a star", [] { return Farm().updateCount == 1; });
  Press(Button("Place1", "buildingInfoBtn"));
  Press("UIBuildingDetails/Panel/CloseBtn");
  RunUntilGone("UIBuildingDetails");
}

TEST_F(GrowingCity, CanBePlayedOnWhenAStageChangeFails) {
  Build("Place0");
  Hold(Button("Place0", "updateBtn"), 3);
  const_cast<QuenmarkConfig::BuildingDefine*>(City().GetBuildingDefine(11002))->buildingSpine.SpriteName = "lost";
  EventCenter::AddListener<EventMsgType::UFOEnd, Fail>();
  Press(Button("Place0", "updateBtn"));
  RunUntil("the stage has changed", [] { return Farm().curLevel == 2 && !City().isHaveUpgrade; });
  if (Find("UIShowRewardsView")) ClaimReward();
  Press(Button("Place0", "updateBtn"));
  RunUntil("the tap has brought a star", [] { return Farm().updateCount == 1; });
  Build("Place1");
}

TEST_F(GrowingCity, GoesOnWithASlowServerThatRefusesAndVanishes) {
  const auto& server = local->server;
  server->Delay(0.3);
  server->Refuse(ProtoBufType::UpgradeBuilding, protoDef::coinNotEnough);
  Press("Place0/Sign/buildBtn");
  RunUntilGone("UILoadingView");
  server->AnswerAgain(ProtoBufType::UpgradeBuilding);
  Build("Place0");

  server->Refuse(ProtoBufType::UpdateBuilding, protoDef::toUpgrade);
  Press(Button("Place0", "updateBtn"));
  Run(1);
  EXPECT_EQ(Farm().updateCount, 0);
  server->AnswerAgain(ProtoBufType::UpdateBuilding);
  Press(Button("Place0", "updateBtn"));
  server->Drop();
  Run(5);
  EXPECT_FALSE(Find("UIReconnection"));

  const int32_t stars = Farm().updateCount;  // the server may have heard the last press
  Hold(Button("Place0", "updateBtn"), 0.5);
  RunUntil("the hold has brought stars", [&] { return Farm().updateCount > stars; });
  server->Refuse(ProtoBufType::CollectCoins, protoDef::unknownError);
  Press(Button("Place0", "recycleGoldButton"));
  RunUntilGone("UILoadingView");
  server->AnswerAgain(ProtoBufType::CollectCoins);
  Press(Button("Place0", "recycleGoldButton"));
  RunUntilGone(Button("Place0", "recycleGoldButton"));

  Hold(Button("Place0", "updateBtn"), 3);
  server->Delay(2);
  Press(Button("Place0", "updateBtn"));
  Run(0.5);
  server->Drop();
  server->Delay(0.3);
  ClaimReward();
  EXPECT_EQ(Farm().curLevel, 2) << "its answer was lost";

  Run(1);
  const TokenNum shown = Gold();
  NetWorkRequest::GetPlayerCoin();
  Run(1);
  EXPECT_EQ(shown, Gold()) << "what the server says";
}
