/*
 * Lists city requests to be tried over a connection that drops, and DROPPED_CONNECTIONS on the
 * last line takes the list as its cases. An entry brings the game to the point of the request,
 * sends it and then checks the client, knowing whether the request reached the server. Three
 * further tests on Play cover balances that are read before a claim, an upgrade answer that fits
 * no row, and an exception that is only logged.
 */
#include <gtest/gtest-spi.h>

#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIHeadBook/UIHeadBookController.h"
#include "engine/base/Log.h"
#include "engine/widgets/InputField.h"
#include "protocol/building.pb.h"
#include "server/features/Building.h"
#include "server/features/HideTask.h"
#include "tables/BuildingTables.h"
#include "tests/client/DroppedConnection.h"

namespace {

constexpr int32_t ripeFarm = 11000;
constexpr char stageButton[] = "Place0/UIProductBuilding/baseInfo/updateBtn";
constexpr char coinButton[] = "Place0/UIProductBuilding/baseInfo/recycleGoldButton";

// The statue stands, and the farm is one tap from its next stage.
void EnterPreparedCity(Play& game) {
  game.EnterGame(Village::New, [](server::Context& context) {
    // Item 1002 is the diamond balance, so the sums in the checks below start from 300.
    context.player.items = {{1001, 50'000}, {1002, 300}, {1003, 600}};
    context.player.Get<server::HideTask>().finish = true;
    context.player.Get<server::City>().buildings[ripeFarm] = {.level = 1, .updateCount = 4};
  });
}

void SubmitName(DroppedConnection& game, const std::string& name) {
  // Renaming comes here twice, and the village view may still be open from the first time, so its
  // button is pressed only when the view is gone.
  if (!game.Find("UIVillageInfoView")) game.Press("villageInfoBtn");
  game.Press("playerChangeNameBtn");
  game.RunUntilShown("UIVillageInfoChangeName");
  game.Find("UIVillageInfoChangeName/Panel/inputField")->Get<engine::InputField>()->SetText(name);
  game.Press("UIVillageInfoChangeName/Panel/sureButton");
}

const DroppedRequest cityRequests[] = {
    {.name = "Renaming",
     .request = ProtoBufType::SetNickName,
     .prepare =
         [](DroppedConnection& game) {
           EnterPreparedCity(game);
           SubmitName(game, "桃花村");  // the first name is free
           game.RunUntilGone("UIVillageInfoChangeName");
         },
     .send = [](DroppedConnection& game) { SubmitName(game, "杏林村"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           EXPECT_EQ(game.TextOf("villageTipName"), reachedServer ? "杏林村" : "桃花村");
           // Only a rename that reached the server is paid for: the second name costs 100, which
           // leaves 300 - 100 = 200.
           EXPECT_EQ(NetWorkRespond::CachePlayerData()->diamond, reachedServer ? 200 : 300);
         }},
    {.name = "Statue",
     .request = ProtoBufType::HideTaskReward,
     .prepare = EnterPreparedCity,
     .send = [](DroppedConnection& game) { game.Press("statueBtn"); },
     .check = [](DroppedConnection& game, bool reachedServer) { EXPECT_EQ(!game.Find("statueBtn"), reachedServer); }},
    {.name = "StageChange",
     .request = ProtoBufType::UpgradeBuilding,
     .prepare = EnterPreparedCity,
     .send = [](DroppedConnection& game) { game.Press(stageButton); },
     .check =
         [](DroppedConnection&, bool reachedServer) {
           EXPECT_EQ(BuildingController::Instance().FindPbModel(ripeFarm)->curLevel, reachedServer ? 2 : 1);
         }},
    {.name = "Collecting",
     .request = ProtoBufType::CollectCoins,
     .prepare =
         [](DroppedConnection& game) {
           EnterPreparedCity(game);
           game.RunUntilShown(coinButton);
         },
     .send = [](DroppedConnection& game) { game.Press(coinButton); },
     .check =
         [](DroppedConnection& game, bool) {
           // Whether or not the server booked the coins, the button has to be gone first and come
           // back later.
           EXPECT_FALSE(game.Find(coinButton));
           game.RunUntilShown(coinButton);
         },
     .refused =
         [](DroppedConnection& game) {
           // A refusal leaves the coins uncollected, so the button stays and a second press has to
           // work.
           EXPECT_TRUE(game.Find(coinButton));
           game.Press(coinButton);
           game.RunUntilGone(coinButton);
         }},
    {.name = "DoubledReward",
     .request = ProtoBufType::ReceiveAdRewards,
     .prepare =
         [](DroppedConnection& game) {
           EnterPreparedCity(game);
           game.Press(stageButton);
         },
     .send = [](DroppedConnection& game) { game.Press("UIShowRewardsView/Panel/buttonsRoot/doubleBtn"); },
     .check =
         [](DroppedConnection& game, bool) {
           game.ClaimRewards();
           int32_t diamonds = 300;
           // Rows are numbered by building plus level, so 11000 + 2 is the farm at level 2, which
           // the tap in the preparation has reached. A reward of 10 diamonds in that row would
           // make 300 + 2 * 10 = 320, whether or not the first request arrived.
           for (const auto& item : BuildingController::Instance().GetBuildingDefine(ripeFarm + 2)->RewardList) {
             if (item.ItemID == 1002) diamonds += 2 * item.ItemNumber;
           }
           // Without diamonds in the row the next comparison would pass at 300 and prove nothing
           // about the doubling.
           ASSERT_GT(diamonds, 300);
           EXPECT_EQ(NetWorkRespond::CachePlayerData()->diamond, diamonds);
         }},
    {.name = "QuestionAtStartUp",
     .request = ProtoBufType::GetAchievementBook,
     .send =
         [](DroppedConnection& game) {
           game.OpenLogo(false);
           game.RunUntil("the tables are loaded", [] { return SystemControl::Get<StagePropertySystem>(); });
           UIHeadBookController::Instance().model.GetAchievementBook(nullptr);
           game.RunUntilShown("UITopInfoView");
         },
     .check = [](DroppedConnection&,
                 bool) { EXPECT_FALSE(UIHeadBookController::Instance().model.HandBookInfoList.empty()); }},
};

TEST_F(Play, BalancesThatArriveBeforeAClaimDoNotCountTwice) {
  EnterPreparedCity(*this);
  Press(stageButton);
  RunUntilShown("UIShowRewardsView");
  JumpClock(1);  // for its heartbeat
  // The totals are asked for while the reward still waits in its view. If the claim then added the
  // reward to a total that already holds it, the balances would differ at the end.
  NetWorkRequest::GetPlayerDiamond();
  RunUntilAnswered();
  Press("UIShowRewardsView/Panel/buttonsRoot/doubleBtn");
  RunUntil("the reward is claimed", [] { return !Balances::IsRewardPending(); });
  RunUntilAnswered();
  EXPECT_EQ(DifferingBalances(), "");
}

TEST_F(Play, AnUpgradeToAnotherBuildingsRowIsOnlyLogged) {
  EnterPreparedCity(*this);
  protoDef::resUpgradeBuilding answer;
  answer.set_buildingid(1);
  // Building 1 at level 11000 adds up to 11001, which is also the farm's number at level 1, so the
  // sum alone would lead to another building's row.
  answer.set_level(ripeFarm);
  // Announced before the push, so that the logged error doesn't count as unexpected.
  ExpectError("no row for building 1");
  local->server->Push(answer);
  RunUntil("it is logged", [&] { return HasLogged("no row for building 1"); });
}

TEST_F(Play, AnExceptionThatWasOnlyLoggedFailsTheTest) {
  // Guard catches the exception and logs it, so the test goes on to the report.
  engine::Guard("a form", [] { throw std::runtime_error("on purpose"); });
  EXPECT_NONFATAL_FAILURE(ReportUnexpectedErrors(), "on purpose");
}

}  // namespace

DROPPED_CONNECTIONS(City, cityRequests);
