/*
 * Checks the rules of the building controller against the small tables of SmallCity: when a step
 * up is allowed and what the player is told, how stage and stars make one total level, what
 * buildings earn and how goals ask for them. The fixture logs a player in, loads tables and texts
 * and starts the systems before it calls the controller's Init. Tests then set funds and standing
 * buildings directly and question the controller.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "client/FrameWork/Localization/Localization.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "protocol/player.pb.h"
#include "tables/TableFile.h"
#include "tests/client/FrameWork/Game.h"
#include "tests/client/Scripts/UIScript/Building/SmallCity.h"

using namespace SmallCity;

namespace {

class BuildingRules : public testing::Test {
 protected:
  BuildingRules() {
    NetWorkRespond::Dispatch(protoDef::resLogin());
    QuenmarkConfig::TableConfig tables;
    SmallCity::Fill(tables);
    ConfigHelper::Load(QuenmarkConfig::WriteTableFile(tables));
    SystemControl::SystemInit();
    // Key and text pairs, parted by a bar; the notices and descriptions expected below are made
    // from these.
    Localization::Load(
        "BuildingLvReachedHigh={0} is finished|PbLvReachedHighIncreaseGDP=more GDP|"
        "CreateGoldDes={0}+{1}|N=");
    buildings.Init();
  }
  ~BuildingRules() override { engine::App::End(); }

  std::shared_ptr<ProductBuildingModel> Build(int32_t stage, int32_t stars, uint32_t coinRate = 0) {
    auto farm = std::make_shared<ProductBuildingModel>(Farm + stage, stage, stars, coinRate, 0, 0);
    buildings.AddProductBuildingModel(farm);
    // The caller's share keeps the model usable even if the controller doesn't take it in.
    return farm;
  }

  Game game;
  BuildingController& buildings = BuildingController::Instance();
  static PlayerData& Player() { return *NetWorkRespond::CachePlayerData(); }
};

}  // namespace

TEST_F(BuildingRules, AStepNeedsItsUnlockItsGdpAndItsGold) {
  // The fields committee and farms say what already stands, gdp and gold what the player owns. An
  // empty notice means that nothing may be logged.
  const struct {
    const char* what;
    int32_t buildId, level, curLevel;
    int32_t committee, farms;
    int gdp, gold;
    bool allowed;
    const char* notice;
  } cases[] = {
      {"a new farm pays the first row", Farm + 1, 0, 0, 1, 0, 0, 10, true, ""},
      {"but not with less gold", Farm + 1, 0, 0, 1, 0, 0, 9, false, ""},
      {"a new farm is unlocked like its first star", Farm + 1, 0, 0, 0, 0, 99, 99, false, ""},
      {"a star leads two rows up", Farm + 1, 1, 1, 1, 1, 2, 30, true, ""},
      {"GDP is asked before gold", Farm + 1, 1, 1, 1, 1, 1, 0, false, "more GDP"},
      {"a higher star needs a higher committee", Farm + 2, 3, 2, 1, 1, 99, 999, false, ""},
      {"and has it", Farm + 2, 3, 2, 2, 1, 4, 50, true, ""},
      {"the last stage is the end", Farm + 3, 7, 3, 3, 1, 999, 999, false, "Farm is finished"},
      {"no next level at all", 0, 3, 0, 3, 1, 999, 999, false, ""},
      {"a market follows the committee", Market + 2, 1, 0, 2, 0, 20, 200, true, ""},
      {"which may be too low", Market + 2, 1, 0, 1, 0, 20, 200, false, ""},
      {"the committee follows the farms", Committee + 1, 0, 0, 3, 1, 10, 100, true, ""},
      {"of which there may be too few", Committee + 2, 1, 0, 3, 1, 999, 999, false, ""},
      {"beyond all levels", Office + 3, 4, 0, 3, 1, 999, 999, false, "Office is finished"},
  };
  for (const auto& each : cases) {
    buildings.committeeModel = std::make_shared<CommitteeModel>(Committee + 1, each.committee);
    // The cases share one controller, so a farm left by an earlier case is kept when wanted and
    // cleared when not. That works because farms is 0 or 1 here.
    if (each.farms > buildings.GetCurUnlockPbNum()) Build(1, 0);
    if (!each.farms && buildings.GetCurUnlockPbNum()) buildings.ClearProductBuildingModel(Farm);
    Player().gdpNum = each.gdp;
    Player().goldNum = each.gold;
    game.TakeLog();
    // Asked with false first, which must log nothing whatever the answer is; the call with true
    // below may leave a notice.
    EXPECT_EQ(buildings.NewOrUpgradeBuild(each.buildId, each.level, false, each.curLevel), each.allowed) << each.what;
    EXPECT_TRUE(game.TakeLog().empty()) << each.what;
    buildings.NewOrUpgradeBuild(each.buildId, each.level, true, each.curLevel);
    const auto log = game.TakeLog();
    // An empty text is found in any line, so for an empty notice this turns true as soon as
    // anything was logged. Other notices have to be in the last line.
    const bool noticed = !log.empty() && log.back().find(each.notice) != std::string::npos;
    EXPECT_EQ(noticed, *each.notice != 0) << each.what;
  }
}

TEST_F(BuildingRules, StarsStagesAndTheTotalLevel) {
  // Stage 1 has 3 levels and stage 2 has 4, so stage 2 with 3 stars is 3 + 3 = 6 in all and 3 / 4
  // of its stage. With the last star of a stage the next step changes the stage. A negative stage
  // adds nothing to the stars.
  const struct {
    int32_t stage, stars, total;
    float progress;
    bool changesStageNext;
  } cases[] = {
      {1, 0, 0, 0, false},    {1, 1, 1, 1 / 3.0f, false}, {1, 2, 2, 2 / 3.0f, true}, {2, 0, 3, 0, false},
      {2, 3, 6, 0.75f, true}, {3, 0, 7, 0, true},         {-5, 2, 2, 0, false},  // nonsense from outside
  };
  for (const auto& each : cases) {
    const ProductBuildingModel farm(Farm + each.stage, each.stage, each.stars, 7, 0, 0);
    EXPECT_EQ(farm.level, each.total) << each.stage << " " << each.stars;
    EXPECT_FLOAT_EQ(farm.GetCurStarPrgress(), each.progress) << each.stage << " " << each.stars;
    EXPECT_EQ(farm.WhetherToSwitchPictures(), each.changesStageNext) << each.stage << " " << each.stars;
  }
  // Adding up the earlier stages must not run through two thousand million missing ones; the level
  // comes out as 0.
  const ProductBuildingModel lost(Farm + 2'000'000'000, 2'000'000'000, 0, 7, 0, 0);  // ends soon
  EXPECT_EQ(lost.level, 0);
}

TEST_F(BuildingRules, IncomeIsThatOfAllBuildings) {
  EXPECT_EQ(buildings.GetCurPBGold(60).TokenCountText(), "0");
  EXPECT_EQ(buildings.GetCoinRateByBuildTypeID(Farm), "0");
  const auto farm = Build(2, 0, 150);
  // 60 times the rate of 150.
  EXPECT_EQ(buildings.GetCurPBGold(60).TokenCountText(), "9000");
  farm->LastCoinRate = 100;
  // The text shows the last rate and what has come on top of it: 150 - 100.
  EXPECT_EQ(buildings.GetPbModelCreateGoldDes(Farm + 2), "100+50");
}

TEST_F(BuildingRules, GoalsAskQuietlyForWhatStands) {
  game.TakeLog();
  // Even level 0 isn't reached while nothing stands, and asking must not log a missing building.
  EXPECT_FALSE(buildings.IsPlotTarget(Farm, 0));
  EXPECT_FALSE(buildings.IsPlotTarget(Market, 0));
  EXPECT_TRUE(game.TakeLog().empty());
  Build(2, 1);
  buildings.eComBuildingModel = std::make_shared<EComBuildingModel>(Market + 2, 2);
  // Stage 2 with 1 star is level 3 + 1, so 4 is reached and 5 isn't.
  EXPECT_TRUE(buildings.IsPlotTarget(Farm, 4));
  EXPECT_FALSE(buildings.IsPlotTarget(Farm, 5));
  EXPECT_TRUE(buildings.IsPlotTarget(Market, 2));
  EXPECT_FALSE(buildings.IsPlotTarget(Market, 3));
}

TEST_F(BuildingRules, TheFirstOfTwoBuildingsOfATypeStays) {
  const auto first = Build(1, 0);
  // Same type at another stage: the controller leaves it out, so the count stays 1 and the first
  // is still the one found.
  Build(2, 0);
  EXPECT_EQ(buildings.GetPbModelByTypeId(Farm), first.get());
  EXPECT_EQ(buildings.GetCurUnlockPbNum(), 1);
}
