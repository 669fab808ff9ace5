/*
 * Checks that building sites stay usable, and balances right, whatever becomes of a request. The
 * parameterised test makes the first request succeed, be refused, or lose its way there or back,
 * then builds on and compares the client's gold and GDP with the server's. The single tests let
 * two requests overlap, ask again for refused income, and check the committee's hints and the hand
 * that points at an affordable site.
 */
#include <functional>
#include <string>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/Building.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "protocol/ProtoBufType.h"
#include "server/features/Building.h"
#include "tests/client/Play.h"

namespace {

// What before sets up, after has to undo, because the presses that follow need a willing server.
struct Case {
  std::string name;
  std::function<void(server::Server&)> before;  // what will go wrong
  std::function<void(server::Server&)> after;   // a second after the press
  bool isBuilt;                                 // by the first press
};

// Play is already a test fixture, so only the parameter interface is added; TestWithParam would
// bring in a second testing::Test.
class BuildingSites : public Play, public testing::WithParamInterface<Case> {
 protected:
  BuildingSites() { EnterGame(); }
  // A type that hasn't been built has no model, so the lookup gives null.
  static bool Stands(int32_t typeId) { return BuildingController::Instance().FindPbModel(typeId) != nullptr; }
};

constexpr int32_t farm = 11000;
constexpr int32_t fishery = 12000;

}  // namespace

// Whatever becomes of a request, the player can go on building, and has paid for just what stands.
TEST_P(BuildingSites, AnotherBuildingCanFollow) {
  GetParam().before(*local->server);
  Press("Place0/Sign/buildBtn");
  Run(1);
  GetParam().after(*local->server);

  if (GetParam().isBuilt) {
    RunUntilShown("Place0/UIProductBuilding");
    EXPECT_FALSE(Find("Place0/Sign/buildBtn"));
  } else {
    // Without a building the sign has to come back by itself, and a second press must then
    // succeed.
    RunUntilShown("Place0/Sign/buildBtn");
    EXPECT_FALSE(Stands(farm));
    Press("Place0/Sign/buildBtn");
    RunUntilShown("Place0/UIProductBuilding");
  }
  Press("Place1/Sign/buildBtn");
  RunUntilShown("Place1/UIProductBuilding");
  EXPECT_TRUE(Stands(farm) && Stands(fishery));

  const PlayerData& player = *NetWorkRespond::CachePlayerData();
  // Lets the balances settle before they are copied; player is a reference and shows later
  // changes.
  Run(1);
  const TokenNum gold = player.goldNum;
  const TokenNum gdp = player.gdpNum;
  // Of 1200 gold the farm took 50 and the fishery 120, which leaves 1030. A repeated press must
  // not have been paid twice.
  EXPECT_EQ(gold, TokenNum(1200 - 50 - 120));
  // Fetches the server's own figures; if they differed from the client's, the copies above would
  // no longer match.
  NetWorkRequest::GetPlayerCoin();
  NetWorkRequest::GetPlayerGDP();
  Run(1);
  EXPECT_EQ(player.goldNum, gold);
  EXPECT_EQ(player.gdpNum, gdp);
}

using server::Server;
static const auto nothing = [](Server&) {};
INSTANTIATE_TEST_SUITE_P(
    Cases, BuildingSites,
    testing::Values(Case{"Granted", nothing, nothing, true},
                    Case{"Refused",
                         [](Server& server) { server.Refuse(ProtoBufType::UpgradeBuilding, protoDef::paramError); },
                         [](Server& server) { server.AnswerAgain(ProtoBufType::UpgradeBuilding); }, false},
                    Case{"RequestLost", [](Server& server) { server.Swallow(ProtoBufType::UpgradeBuilding); },
                         [](Server& server) {
                           // The server is made willing again before the drop, so that it already
                           // answers when the client comes back.
                           server.AnswerAgain(ProtoBufType::UpgradeBuilding);
                           server.Drop();
                         },
                         false},
                    Case{"AnswerLost", [](Server& server) { server.Delay(3); },
                         [](Server& server) {
                           // The answer would take 3 seconds and the drop comes after one, so the
                           // server has built the farm but the client hasn't heard of it. It has
                           // to learn that after connecting again.
                           server.Delay(0);
                           server.Drop();
                         },
                         true}),
    [](const auto& info) { return info.param.name; });

TEST_F(Play, ASignStaysAwayWhenAnotherBuildingIsRefusedMeanwhile) {
  EnterGame();
  Press("Place0/Sign/buildBtn");
  RunUntilShown("Place0/UIProductBuilding");
  NetWorkRequest::UpgradeBuilding(farm);  // it has no stars yet
  // Calls the click directly, with no frame in between, so that both requests are under way
  // together. The farm's refusal must not bring back the sign of Place1.
  Find("Place1/Sign/buildBtn")->Get<MyButton>()->clickAction();
  RunUntilShown("Place1/UIProductBuilding");
  EXPECT_FALSE(Find("Place1/Sign/buildBtn"));
}

TEST_F(Play, ASignComesBackWhenAnotherBuildingIsGrantedMeanwhile) {
  EnterGame(Village::New, [](server::Context& context) {
    context.player.items[server::Player::Gold] = 50'000;
    // With four stars the farm is due for its stage change, so the later request for it can be
    // granted.
    context.player.Get<server::City>().buildings[farm] = {.level = 1, .updateCount = 4};
  });
  local->server->Delay(1);
  local->server->Refuse(ProtoBufType::UpgradeBuilding, protoDef::unknownError);
  Press("Place1/Sign/buildBtn");
  // Lets the first request reach the server while it still refuses; the farm's request then finds
  // it willing. The grant must not be taken for the answer to Place1, whose sign has to return.
  Run(0.1);
  local->server->AnswerAgain(ProtoBufType::UpgradeBuilding);
  NetWorkRequest::UpgradeBuilding(farm);
  Press("UIShowRewardsView/Panel/buttonsRoot/doubleBtn");
  Press("Place1/Sign/buildBtn");
  RunUntilShown("Place1/UIProductBuilding");
}

TEST_F(Play, WhatBuildingsEarnIsAskedForAgainAfterARefusal) {
  EnterGame(Village::Early);
  RunUntilAnswered();
  uint32_t earned = 0;
  // Changes the income on the server alone, so that the client's rate is out of date until it asks
  // again.
  OnServer([&](server::Context& context) {
    context.player.totalIncome *= 2;
    server::RenewIncome(context);
    earned = context.player.Get<server::City>().buildings.at(farm).coinRate;
  });
  local->server->Refuse(ProtoBufType::GetBuildings, protoDef::unknownError);
  NetWorkRequest::GetBuildingData();
  RunUntilAnswered();
  local->server->AnswerAgain(ProtoBufType::GetBuildings);
  // The refused request has left the old rate in place; the heartbeat below has to lead to a new
  // one.
  EXPECT_NE(BuildingController::Instance().FindPbModel(farm)->CoinRate, TokenNum(earned));
  NetWorkRequest::ReqHeartBeat();
  RunUntilAnswered();
  EXPECT_EQ(BuildingController::Instance().FindPbModel(farm)->CoinRate, TokenNum(earned));
}

TEST_F(Play, ABuildingNamesTheCommitteeThatItWaitsForAndThatTellsTheWay) {
  EnterGame(Village::New, [](server::Context& context) {
    context.player.items[server::Player::Gold] = 100000;
    // At level 2 with all its stars, the farm is held back only by the committee, and its label
    // names the level needed.
    context.player.Get<server::City>().buildings[11000] = {.level = 2, .updateCount = 4};
  });
  EXPECT_EQ(TextOf("Place0/UIProductBuilding/baseInfo/committeeLimitTxt"), "村委会\n2级");
  Press("UICommittee/spineParent/clickBtn");
  RunUntilShown("UIBuildingDetails");
  const char* const title = "UIBuildingDetails/Panel/TitleBg/Title";
  EXPECT_EQ(TextOf(title), "升级条件");
  Press("UIBuildingDetails/Panel/CloseBtn");
  RunUntilGone("UIBuildingDetails");
  Press("rightBtn");
  // This site is still empty, so the window's title speaks of building as well as upgrading; the
  // committee's spoke of upgrading alone.
  Press("Place4/Sign/buildBtn");
  RunUntilShown("UIBuildingDetails");
  EXPECT_EQ(TextOf(title), "建造和升级条件");
}

TEST_F(Play, AHandPointsAtTheNextBuildingThatCanBePaid) {
  BalancesMayDiffer("the test changes the client's ledger alone");
  EnterGame();
  // Takes the hand's fixed offset of {50, -10} from its position to get that of the place it
  // points at. Without a hand the result is a zero vector.
  const auto pointedAt = [] {
    const engine::Node* const hand = Find("handObj");
    return hand ? hand->AnchoredPosition() - engine::Vector2{50, -10} : engine::Vector2();
  };
  const auto place = [](const char* name) { return Find(name)->AnchoredPosition(); };
  EXPECT_EQ(pointedAt(), place("Place0"));
  Press("Place0/Sign/buildBtn");
  RunUntilShown("Place0/UIProductBuilding");
  EXPECT_EQ(pointedAt(), place("Place1"));

  EventCenter::Broadcast<EventMsgType::TutorialStatus>(true);
  EXPECT_FALSE(Find("handObj")) << "the guide has a hand of its own";
  EventCenter::Broadcast<EventMsgType::TutorialStatus>(false);
  EXPECT_EQ(pointedAt(), place("Place1"));

  // After the farm 1150 gold is left. Taking 1100 leaves 50, too little for the 120 of Place1, and
  // adding 70 makes exactly 120.
  Ledger().ConsumeGold(1100);
  EXPECT_FALSE(Find("handObj"));
  Ledger().AddGold(70);
  EXPECT_EQ(pointedAt(), place("Place1")) << "just enough";
}
