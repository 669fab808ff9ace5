#include <gmock/gmock.h>

#include <map>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/UIScript/UICommon/CountdownLabel.h"
#include "client/Scripts/UIScript/UIExplore/DispatchController.h"
#include "client/Scripts/UIScript/UIExplore/ExploreController.h"
#include "client/Scripts/UIScript/UIExplore/ExploreStage.h"
#include "client/Scripts/UIScript/UIExplore/UIDispatch.h"
#include "client/Scripts/UIScript/UIExplore/UIExplore.h"
#include "engine/widgets/Pointer.h"
#include "protocol/explore.pb.h"
#include "server/features/Building.h"
#include "server/features/UIExplore.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Restarts.h"

namespace {

using server::Exploration;
using testing::ElementsAre;

PlayerData& Purse() { return *NetWorkRespond::CachePlayerData(); }
ExploreStage& Stage(size_t id) { return *ExploreController::Instance().UIExplore->Stages().at(id - 1); }
int32_t StageDot() { return RedDotController::Instance().GetValue("Mano/Merchant/Clear"); }
std::string OnStage(int id, const std::string& node) { return "Stage" + std::to_string(id) + "/stageGo/" + node; }

void OpenPage(Play& game) {
  if (game.Find("UIManoView")) game.Press("BuildingBtn");
  game.Press("merBuildingBtn");
  game.RunUntilAnswered();
}

// The explorers of the middle village: 1 finds gold (C), 2 diamonds (B), 3 gold (A) and 4 diamonds (C).
void EnterAtLevel(Play& game, uint32_t level, const Play::ServerCall& change = {}) {
  game.EnterGame(Village::Middle, [=](server::Context& context) {
    context.player.Get<server::City>().buildings.at(19000).level = level;
    if (change) change(context);
  });
  OpenPage(game);
}

Play::ServerCall TeamBackIn(double seconds) {
  return [seconds](server::Context& context) {
    context.player.Get<Exploration>().teams[1] = {.members = {3, 2}, .endsAt = context.now + seconds};
  };
}

void ChooseBestTeam(Play& game, int stage) {
  game.Press(OnStage(stage, "exploreBtn"));
  game.Press("AutoChoseBtn");
}

void SendBestTeam(Play& game, int stage) {
  ChooseBestTeam(game, stage);
  game.Press("DispatchBtn");
  game.RunUntilGone("UIDispatch");
}

void TapRow(int index) {
  Play::Run(0.4);
  engine::Pointer::Tap(*DispatchController::Instance().UIDispatch->mLoopListView->Shown(index)->node);
}

void CloseRewards(Play& game) {
  game.Press("UIShowRewardsView/Panel/closeButton");
  game.RunUntilGone("UIShowRewardsView");
}

void ExpectTheServersRoster(Play& game) {
  using Roster = std::map<uint32_t, std::tuple<int32_t, int32_t, bool>>;
  Roster ours, theirs;
  for (const auto& [id, one] : Explorers().AllExplorerDic) {
    ours[id] = {one->ExplorerDefine->ExplorerID, static_cast<int32_t>(one->QualityDefine->Quality), one->IsWorking};
  }
  game.OnServer([&](server::Context& context) {
    const Exploration& record = context.player.Get<Exploration>();
    for (const auto& [id, one] : record.members) theirs[id] = {one.kind, one.quality, record.IsWorking(id)};
  });
  EXPECT_EQ(ours, theirs);
  EXPECT_EQ(Explorers().FreeExplorerList.size() + Explorers().IsWorkingExplorerList.size(), theirs.size());
}

TEST(ExploreRestart, KeepsWhoWasHiredUpgradedAndFired) {
  const auto hire = [](Play& game) {
    EnterAtLevel(game, 1, [](server::Context& context) {
      context.player.Get<Exploration>() = {};
      context.player.items[7002] = 3;
    });
    EXPECT_TRUE(game.Find("Stage1/stageGo"));
    EXPECT_EQ(game.TextOf("Stage2/maskGo"), "招商小屋达到2级后开放");
    EXPECT_FALSE(game.Find(OnStage(2, "exploreBtn")));
    EXPECT_EQ(RedDotController::Instance().GetValue("Mano/Merchant/Explore"), 1);
    const int32_t diamonds = Purse().diamond;
    game.Press("MemberBtn");
    for (const char* answer : {"GiveUpBtn", "UIHireSuccess/Panel/CloseBtn", "UpGradeBtn"}) {
      game.Press("HireBtn");
      game.Press(answer);
    }
    game.Press("UIUpGradeSuccess/Panel/SureBtn");
    EXPECT_EQ(Purse().diamond, diamonds - 30);
    EXPECT_EQ(game.TextOf("Tickets"), "x0");
    EXPECT_EQ(RedDotController::Instance().GetValue("Mano/Merchant/Explore"), 0);
    ExpectTheServersRoster(game);

    game.Press("explorerScrollView/Content/Cell");
    game.Press("FireBtn");
    game.Press("UIExploreFireView/Panel/SureBtn");
    const int32_t pay = std::stoi(game.TextOf("FireRewardNum").substr(1));
    CloseRewards(game);
    EXPECT_EQ(Purse().diamond, diamonds - 30 + pay);

    game.Press("HireBtn");
    EXPECT_TRUE(NetWorkMgr::Instance()->IsIdle());
    EXPECT_TRUE(game.Find("RemindMessage"));
  };
  const auto comeBack = [](Play& game) {
    game.EnterGame();
    game.RunUntilAnswered();
    EXPECT_EQ(Explorers().AllExplorerDic.size(), 2u);
    ExpectTheServersRoster(game);
  };
  PlayWithRestarts({hire, comeBack});
}

TEST(ExploreRestart, ACountdownGoesOnAndItsClaimPaysOnce) {
  const auto sendTwo = [](Play& game) {
    EnterAtLevel(game, 2);
    SendBestTeam(game, 1);
    EXPECT_EQ(StageDot(), 1);
    game.Run(20);
    SendBestTeam(game, 2);
    EXPECT_NEAR(Stage(1).timeTxt->SecondsLeft(), 7179, 2);
    EXPECT_NEAR(Stage(2).timeTxt->SecondsLeft(), 7200, 1);
    EXPECT_EQ(game.TextOf("TeamCountTxt"), "探险队伍 2/5");
    EXPECT_EQ(StageDot(), 0);
    game.OnServer([](server::Context& context) { context.player.Get<Exploration>().teams.at(2).endsAt += 3600; });
    game.JumpClock(7160);
  };
  const auto claim = [](Play& game) {
    game.EnterGame();
    OpenPage(game);
    EXPECT_THAT(Stage(1).timeTxt->SecondsLeft(), testing::AllOf(testing::Gt(0), testing::Le(40)));
    EXPECT_EQ(StageDot(), 0);
    game.Run(Stage(1).timeTxt->SecondsLeft() + 0.1);
    EXPECT_EQ(StageDot(), 1);
    game.JumpClock(40);

    const int32_t diamonds = Purse().diamond;
    game.Press(OnStage(1, "rewardBtn"));
    engine::Pointer::Tap(*Stage(1).rewardBtn->node);
    CloseRewards(game);
    EXPECT_EQ(Purse().diamond, diamonds + 6);
    EXPECT_TRUE(game.Find(OnStage(1, "exploreBtn")));
    EXPECT_EQ(game.TextOf("TeamCountTxt"), "探险队伍 1/5");
    EXPECT_FALSE(game.HasLogged("错误类型"));
  };
  PlayWithRestarts({sendTwo, claim});
}

TEST(ExploreRestart, TheFourthSpeedUpWaitsForTheNextDay) {
  const auto useUp = [](Play& game) {
    EnterAtLevel(game, 2, [](server::Context& context) {
      context.player.Get<Exploration>().teams[2] = {.members = {4}, .endsAt = context.now + 2 * 86400};
    });
    for (int i = 0; i < 3; ++i) {
      EXPECT_TRUE(Stage(2).diamondBtn->selfInteractable);
      SendBestTeam(game, 1);
      game.Press(OnStage(1, "diamondBtn"));
      CloseRewards(game);
    }
    EXPECT_FALSE(Stage(2).diamondBtn->selfInteractable);
    SendBestTeam(game, 1);
    EXPECT_FALSE(Stage(1).diamondBtn->selfInteractable);
  };
  const auto comeBack = [](Play& game) {
    game.EnterGame();
    OpenPage(game);
    EXPECT_FALSE(Stage(2).diamondBtn->selfInteractable);
    game.JumpToNextDay();
    OpenPage(game);
    game.Press(OnStage(2, "diamondBtn"));
    CloseRewards(game);
    EXPECT_TRUE(game.Find(OnStage(2, "exploreBtn")));
  };
  PlayWithRestarts({useUp, comeBack});
}

class Explore : public Play {};

TEST_F(Explore, ATeamIsChosenByHandUpToItsSize) {
  EnterAtLevel(*this, 1);
  Press(OnStage(1, "exploreBtn"));
  Press("DispatchBtn");
  EXPECT_TRUE(NetWorkMgr::Instance()->IsIdle()) << "nobody is chosen";

  for (const int row : {2, 0, 1, 3}) TapRow(row);  // the rows are 3, 2, 1 and 4; the last tap meets a full team
  EXPECT_EQ(TextOf("ChoseMemeberTxt"), "已选 3/3");
  EXPECT_EQ(TextOf("GoldEarnings"), "100%");
  EXPECT_EQ(TextOf("DiamondEarnings"), "50%");
  for (const int row : {0, 3}) TapRow(row);
  EXPECT_EQ(TextOf("GoldEarnings"), "25%");
  EXPECT_EQ(TextOf("DiamondEarnings"), "75%");
  Press("DispatchBtn");
  RunUntilGone("UIDispatch");
  OnServer([](server::Context& context) {
    EXPECT_THAT(context.player.Get<Exploration>().teams.at(1).members, ElementsAre(1, 2, 4));
  });
}

TEST_F(Explore, TooFewDiamondsBuyNothing) {
  EnterAtLevel(*this, 1, [](server::Context& context) {
    TeamBackIn(3600)(context);
    context.player.items[server::Player::Diamond] = 29;
  });
  Press("diamondBtn");
  EXPECT_TRUE(Stage(1).diamondBtn->selfInteractable);
  EXPECT_EQ(ExploreController::Instance().DiamondCount, 3u);
  RunUntilAnswered();
  EXPECT_EQ(Explorers().AllTeamsDic.size(), 1u);
  EXPECT_EQ(Purse().diamond, 29);
}

TEST_F(Explore, NobodyPaysForATeamThatIsBack) {
  EnterAtLevel(*this, 1, TeamBackIn(3600));
  const int32_t diamonds = Purse().diamond;
  OnServer(TeamBackIn(0));
  Press("diamondBtn");
  RunUntilAnswered();
  EXPECT_EQ(Purse().diamond, diamonds);
  Press("rewardBtn");
  CloseRewards(*this);
}

TEST_F(Explore, LateAnswersFillWhatWasOpenedMeanwhileOnce) {
  EnterAtLevel(*this, 2, TeamBackIn(3600));
  local->server->Delay(0.2);
  ExploreController::Instance().Reload();
  ExploreController::Instance().Reload();
  Stage(2).exploreBtn->clickAction();
  EXPECT_TRUE(Find("NobodyHint"));
  EventCenter::Broadcast<EventMsgType::ServerDataStale>();
  RunUntilAnswered();
  EXPECT_EQ(TextOf("MemberCountTxt"), "空闲队员 2");
  ExpectTheServersRoster(*this);
}

TEST_F(Explore, TheRosterStandsWhatItCannotPlace) {
  EnterAtLevel(*this, 1);
  protoDef::resGetExploreTeamMember answer;
  const uint32_t qualities[] = {1, 0, 1, 2, 9};
  for (uint32_t id = 1; id <= 5; ++id) {
    protoDef::exploreMember& member = *answer.add_members();
    member.set_memberid(id);
    member.set_explorer(1);
    member.set_quality(qualities[id - 1]);
  }
  protoDef::exploreTeam& team = *answer.add_teams();
  team.set_teamid(7);
  team.add_teammembers(99);
  answer.set_adremaining(4);
  ExpectError("Unknown explorer quality 9");
  ExpectError("队员列表中不存在该队员，ID：99");
  NetWorkRespond::Dispatch(answer);

  std::vector<uint32_t> order;
  for (const auto& explorer : Explorers().GetFreeExplorers()) order.push_back(explorer->ID);
  EXPECT_THAT(order, ElementsAre(4, 3, 1, 2));
  EXPECT_EQ(ExploreController::Instance().DiamondCount, 0u);
}

TEST_F(Explore, ARefusedClaimCanBeTriedAgain) {
  EnterAtLevel(*this, 1, TeamBackIn(0));
  local->server->Refuse(ProtoBufType::SettleExplore, protoDef::exploreTeamUnDone);
  Press("rewardBtn");
  RunUntilAnswered();
  local->server->AnswerAgain(ProtoBufType::SettleExplore);
  Press("rewardBtn");
  CloseRewards(*this);
  ExpectTheServersRoster(*this);
}

TEST_F(Explore, TheRosterStaysWhenTheServerRefusesToTellIt) {
  EnterAtLevel(*this, 1);
  Press("MemberBtn");
  for (const auto request : {ProtoBufType::HireExploreMember, ProtoBufType::GetExploreInfo}) {
    local->server->Refuse(request, protoDef::unknownError);
  }
  Press("HireBtn");
  RunUntilAnswered();
  local->server->AnswerAgain(ProtoBufType::HireExploreMember);
  Press("explorerScrollView/Content/Cell");
  Press("FireBtn");
  Press("UIExploreFireView/Panel/SureBtn");
  CloseRewards(*this);
  ExpectTheServersRoster(*this);
}

void OpenRoster(DroppedConnection& game) {
  EnterAtLevel(game, 1);
  game.Press("MemberBtn");
}

// The team is still there, and the same button settles it, unless the server has done so.
std::function<void(DroppedConnection&, bool)> SettlesWith(const char* button) {
  return [button](DroppedConnection& game, bool reachedServer) {
    ExpectTheServersRoster(game);
    if (!reachedServer) {
      game.Press(button);
      CloseRewards(game);
    }
    EXPECT_EQ(StageDot(), 1);
    SendBestTeam(game, 1);
    EXPECT_TRUE(Stage(1).rewardBtn->selfInteractable && Stage(1).diamondBtn->selfInteractable);
  };
}

const DroppedRequest exploreRequests[] = {
    {.name = "Roster",
     .request = ProtoBufType::GetExploreInfo,
     .prepare = [](DroppedConnection& game) { game.EnterGame(Village::Middle); },
     .send = [](DroppedConnection& game) { game.Press("merBuildingBtn"); },
     .check = [](DroppedConnection& game, bool) { SendBestTeam(game, 1); }},
    {.name = "Hire",
     .request = ProtoBufType::HireExploreMember,
     .prepare = OpenRoster,
     .send = [](DroppedConnection& game) { game.Press("HireBtn"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           ExpectTheServersRoster(game);
           EXPECT_EQ(game.TextOf("Tickets"), reachedServer ? "x9" : "x10");
         }},
    {.name = "Upgrade",
     .request = ProtoBufType::UpgradeExploreMember,
     .prepare =
         [](DroppedConnection& game) {
           OpenRoster(game);
           game.Press("HireBtn");
         },
     .send = [](DroppedConnection& game) { game.Press("UpGradeBtn"); },
     .check =
         [](DroppedConnection& game, bool) {
           ExpectTheServersRoster(game);
           game.Press("HireBtn");
           game.Press("UpGradeBtn");
           game.RunUntilShown("UIUpGradeSuccess");
         }},
    {.name = "Fire",
     .request = ProtoBufType::FireExploreMember,
     .prepare =
         [](DroppedConnection& game) {
           OpenRoster(game);
           game.Press("explorerScrollView/Content/Cell");
           game.Press("FireBtn");
         },
     .send = [](DroppedConnection& game) { game.Press("UIExploreFireView/Panel/SureBtn"); },
     .check =
         [](DroppedConnection& game, bool) {
           ExpectTheServersRoster(game);
           game.RunUntilGone("UIExploreFireView");
         },
     .refused =
         [](DroppedConnection& game) {
           ExpectTheServersRoster(game);
           game.Press("UIExploreFireView/Panel/SureBtn");
           game.RunUntilGone("UIExploreFireView");
           ExpectTheServersRoster(game);
         }},
    {.name = "Start",
     .request = ProtoBufType::StartExplore,
     .prepare =
         [](DroppedConnection& game) {
           EnterAtLevel(game, 1);
           ChooseBestTeam(game, 1);
         },
     .send = [](DroppedConnection& game) { game.Press("DispatchBtn"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           ExpectTheServersRoster(game);
           if (!reachedServer) SendBestTeam(game, 1);
           EXPECT_TRUE(game.Find(OnStage(1, "TimeGo")));
         },
     .refused =
         [](DroppedConnection& game) {
           EXPECT_FALSE(game.Find("DispatchBtn")->Get<MyButton>()->selfInteractable);
           game.Press("UIDispatch/Panel/CloseBtn");
           SendBestTeam(game, 1);
           EXPECT_TRUE(game.Find(OnStage(1, "TimeGo")));
         }},
    {.name = "Claim",
     .request = ProtoBufType::SettleExplore,
     .prepare = [](DroppedConnection& game) { EnterAtLevel(game, 1, TeamBackIn(0)); },
     .send = [](DroppedConnection& game) { game.Press("rewardBtn"); },
     .check = SettlesWith("rewardBtn")},
    {.name = "SpeedUp",
     .request = ProtoBufType::SettleExplore,
     .prepare = [](DroppedConnection& game) { EnterAtLevel(game, 1, TeamBackIn(3600)); },
     .send = [](DroppedConnection& game) { game.Press("diamondBtn"); },
     .check = SettlesWith("diamondBtn")},
};

}  // namespace

DROPPED_CONNECTIONS(Explore, exploreRequests);
