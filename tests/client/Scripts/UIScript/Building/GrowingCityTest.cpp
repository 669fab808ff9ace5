#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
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
    RunUntilShown(button);
    const engine::Vector2 place = engine::Pointer::WorldToScreen(Find(button)->WorldRect().Center());
    engine::Pointer::Press(place);
    Run(seconds);
    engine::Pointer::Release(place);
    Run(0.1);
  }

  // By a finger on the lawn.
  static void Swipe(float way) {
    const engine::Vector2 start{360, 300};
    engine::Pointer::Press(start);
    for (float part = 0.1f; part < 1; part += 0.1f) {
      engine::Pointer::Move(start + engine::Vector2{way * part, 0});
      Run(0.03);
    }
    engine::Pointer::Release(start + engine::Vector2{way, 0});
    Run(1);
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
  Swipe(-300);
  Build("Place2");
  Build("Place3");
  Swipe(300);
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
