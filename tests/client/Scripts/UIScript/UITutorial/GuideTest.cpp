#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UISceneUnlockTalk/SceneUnlockTalkController.h"
#include "client/Scripts/UIScript/UITalk/UITalkController.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/widgets/Pointer.h"
#include "protocol/friend.pb.h"
#include "protocol/guide.pb.h"
#include "server/features/Building.h"
#include "server/features/UIExplore.h"
#include "server/features/UISceneUnlockTalk.h"
#include "server/features/UISupervisor.h"
#include "server/player/Feature.h"
#include "tables/StoryTables.h"
#include "tables/SupervisorTables.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Restarts.h"
#include "tests/client/Scripts/UIScript/UIPVE/Battles.h"
#include "tests/client/Scripts/UIScript/UITutorial/Guide.h"

namespace {

constexpr uint32_t hireTicket = 7002;
constexpr uint32_t arenaTicket = 7003;

using guided::AwaitStep;
using guided::Follow;
using guided::SkipTalk;

TutorialController& TheGuide() { return TutorialController::Instance(); }
PlayerData& ThePlayer() { return *NetWorkRespond::CachePlayerData(); }

// A player who has built nothing, with this GDP and guide record.
void EnterWith(Play& game, uint64_t gdp, server::Guide record) {
  game.EnterGame(Village::New, [=](server::Context& context) {
    context.player.items[server::Player::GDP] = gdp;
    context.player.Get<server::Guide>() = record;
  });
}

void FollowAll(Play& game, std::initializer_list<int32_t> steps) {
  for (const int32_t step : steps) Follow(game, step);
}

void Heartbeat() {
  NetWorkRequest::ReqHeartBeat();
  Play::Run(0.5);
}

class GuideTest : public Play {};

TEST_F(GuideTest, LeadsANewPlayerFromTheComicToANamedVillage) {
  MeetGuide();
  OpenLogo(true);
  RunUntilShown("UITopInfoView");
  Run(1);
  EXPECT_FALSE(Find("UITalkView")) << "not behind the comic";
  Press("skipBtn");

  RunUntilShown("UITalkView");
  Run(0.6);
  Press("nextBtn");  // cuts the first line short
  for (const char* speaker : {"老支书", "村长", "老支书", "秘书小禾"}) {
    Run(1.1);
    EXPECT_EQ(TextOf("NameText"), speaker);
    Press("nextBtn");
  }

  AwaitStep(*this, 1001);
  EXPECT_FALSE(Find("plotsInfoObj"));
  guided::Touch(*this, engine::Pointer::WorldToScreen(Find("Place1/Sign")->WorldRect().Center()));
  Run(1);
  EXPECT_EQ(Buildings().GetCurUnlockPbNum(), 0) << "a tap outside the hole does nothing";
  FollowAll(*this, {1001, 1002, 1003});
  EXPECT_GT(Buildings().GetPbModelByTypeId(11000)->level, 2) << "the hold has upgraded the farm";

  AwaitStep(*this, 1004);
  for (const engine::Vector2 way : {engine::Vector2{-90, 0}, {200, 0}, {0, 200}}) Drag("TutorialView/button", way);
  EXPECT_TRUE(TheGuide().isTutorialing) << "none of these is a slide to the left";
  FollowAll(*this, {1004, 1005, 1006, 1007});

  SkipTalk(*this);
  FollowAll(*this, {2001, 2002, 2003});
  SkipTalk(*this);
  EXPECT_FALSE(Find("plotsInfoObj"));
  Press("NewCloseBtn");
  FollowAll(*this, {2004, 2005});
  Press("myButtonSure");
  Follow(*this, 2006);
  const std::string oldName = ThePlayer().PlayerName;
  Press("sureButton");
  RunUntil("the chain is over", [] { return !TheGuide().model.IsStepPending(); });

  EXPECT_NE(ThePlayer().PlayerName, oldName);
  EXPECT_TRUE(Find("Place3/UIProductBuilding/baseInfo/supervisorImageBtn"));
  Press("plotsInfoBtn");
}

class GuideToTheFirstFight : public GuideTest {
 protected:
  // The meadow opens before its talk comes, and by then a pet's next training can take hours.
  void EnterTrained(const ServerCall& change = {}) {
    EnterGame(Village::Middle, [=](server::Context& context) {
      for (auto& [type, building] : context.player.Get<server::City>().buildings) building.trainingLevel = 3;
      server::SetLastClearedOrder(context, 0);
      context.player.Get<server::Guide>() = {.talk = 10, .step = 3001};
      if (change) change(context);
    });
    FollowAll(*this, {3001, 3005});
    RunUntilShown("UIPVEView");
    Run(1);
  }
};

TEST_F(GuideToTheFirstFight, LeadsWhoHasTrainedAndChosenAlready) {
  EnterTrained();
  battles::Pve().OnSpvsrDispatch(QuenmarkConfig::giftSupervisorID);
  battles::Tap(battles::Cell("Foe1"));
  Follow(*this, 3008);
  RunUntilShown("UITalkView");
}

TEST_F(GuideToTheFirstFight, FindsItsSupervisorBehindBetterOnes) {
  EnterTrained([](server::Context& context) {
    for (const auto& row : context.tables.Supervisor) server::SetSupervisorLevel(context, row.Id, 10);
    server::SetSupervisorLevel(context, QuenmarkConfig::giftSupervisorID, 1);
  });
  battles::Tap(battles::Cell("Foe1"));
  FollowAll(*this, {3006, 3007, 3008});
  RunUntilShown("UITalkView");
}

TEST_F(GuideTest, SendsNobodyToBuildTwiceADay) {
  EnterGame(Village::Middle, [](server::Context& context) {
    context.player.Get<server::Guide>() = {.talk = 11, .step = 14001};
    protoDef::friendBuild ownTower;
    ownTower.set_friendid(context.player.id);
    context.Answer(ownTower);
  });
  Follow(*this, 14001);
  RunUntil("the chain is over", [] { return !TheGuide().model.IsStepPending(); });
  EXPECT_FALSE(HasLogged("错误类型")) << "a refusal";
}

// Taps the same button whenever nothing covers it, and never closes what it opens.
class GuideMeetsACuriousPlayer : public Play, public testing::WithParamInterface<const char*> {
 protected:
  void TapAroundUntil(const std::string& what, const std::function<bool()>& isSo) {
    RunUntil(what, [&] {
      const engine::Node* button = Find(GetParam());
      if (!isSo() && button && engine::Pointer::CanReach(*button)) {
        engine::Pointer::Tap(*button);
        ++taps;
      }
      return isSo();
    });
  }
  void FollowAll(std::initializer_list<int32_t> steps) {
    for (const int32_t step : steps) {
      TapAroundUntil("step " + std::to_string(step), [&] { return TheGuide().IsAt(step) && Find("TutorialView"); });
      Follow(*this, step);
    }
  }
  void PressAfterTaps(const std::string& button) {
    TapAroundUntil(button, [&] { return Find(button); });
    Press(button);
  }

  int taps = 0;
};

TEST_P(GuideMeetsACuriousPlayer, AndLeadsHimToTheEndOfTwoChains) {
  guided::EnterAsNewcomer(*this);
  SkipTalk(*this);
  FollowAll({1001, 1002, 1003, 1004, 1005, 1006, 1007});
  TapAroundUntil("the next talk", [] { return Find("UITalkView"); });
  SkipTalk(*this);
  FollowAll({2001, 2002, 2003});
  SkipTalk(*this);
  PressAfterTaps("NewCloseBtn");
  FollowAll({2004, 2005});
  PressAfterTaps("myButtonSure");
  FollowAll({2006});
  PressAfterTaps("sureButton");
  RunUntil("the chain is over", [] { return !TheGuide().model.IsStepPending(); });
  EXPECT_FALSE(HasLogged("引导失败"));
  EXPECT_TRUE(Find("Place3/UIProductBuilding/baseInfo/supervisorImageBtn"));
  EXPECT_GE(taps, 4) << "after each of the four building signs";
}

INSTANTIATE_TEST_SUITE_P(Guide, GuideMeetsACuriousPlayer, testing::Values("StoreBtn", "spvsrBtn", "SignBtn"),
                         [](const auto& test) { return std::string(test.param); });

TEST(GuideRestartTest, GoesOnAtASensibleStep) {
  const auto untilTheSecondBuilding = [](Play& game) {
    guided::EnterAsNewcomer(game);
    SkipTalk(game);
    FollowAll(game, {1001, 1002, 1003});
    game.RunUntil("the server has granted the building", [] { return Buildings().FindPbModel(12000); });
    EXPECT_TRUE(TheGuide().IsAt(1003));
  };
  const auto untilTheRoster = [](Play& game) {
    guided::EnterAsNewcomer(game);
    FollowAll(game, {1004, 1005, 1006, 1007});
    EXPECT_EQ(Buildings().GetPbModelByTypeId(12000)->level, 0);
    SkipTalk(game);
    FollowAll(game, {2001, 2002});
    AwaitStep(game, 2003);
  };
  const auto toTheEnd = [](Play& game) {
    guided::EnterAsNewcomer(game);
    Follow(game, 2004);
    const int32_t before = ThePlayer().diamond;
    Follow(game, 2005);
    game.Press("myButtonSure");
    AwaitStep(game, 2006);
    EXPECT_EQ(ThePlayer().diamond, before + 10);
  };
  PlayWithRestarts({untilTheSecondBuilding, untilTheRoster, toTheEnd});
}

TEST_F(GuideTest, ResumesAtTheRecoveryStep) {
  EnterGame();
  const struct {
    uint32_t saved;
    bool wasOver;
    int32_t pending;  // 0: none
  } records[] = {{0, false, 0},    {1002, false, 1003}, {9005, false, 9002},
                 {1007, false, 0}, {3006, false, 0},    {1003, true, 0}};
  for (const auto& row : records) {
    const auto record = std::make_shared<protoDef::resGetGuide>();
    record->set_guideid(row.saved);
    record->set_guidefinish(row.wasOver);
    TutorialModel model;
    model.Init(record);
    EXPECT_EQ(model.IsStepPending() ? model.CurID() : 0, row.pending) << row.saved;
  }
}

TEST_F(GuideTest, WaitsForLateAnswers) {
  MeetGuide();
  OpenLogo(false);
  RunUntil("the player is logged in", NetWorkRespond::CachePlayerData);
  local->server->Delay(4);
  SkipTalk(*this);
  FollowAll(*this, {1001, 1002, 1003, 1004, 1005, 1006, 1007});
  SkipTalk(*this);
  Run(3.5);
  guided::Touch(*this, {360, 640});
  EXPECT_TRUE(TheGuide().IsAt(2001) && !TheGuide().tmpMybutton);
  FollowAll(*this, {2001, 2002});
  local->server->Delay(0);
}

TEST_F(GuideTest, GivesUpAChainWhoseTargetIsMissing) {
  EnterWith(*this, 599, {.talk = 3, .step = 2002});  // the shop that it points at was never built
  RunUntilShown("TutorialView");
  Run(2);
  guided::Touch(*this, {360, 640});
  EXPECT_TRUE(TheGuide().IsAt(2002) && Find("TutorialView"));
  Run(2);
  EXPECT_FALSE(Find("TutorialView"));
  EXPECT_TRUE(Find("plotsInfoObj"));

  Press("liftBtn");
  Press("Place0/Sign/buildBtn");  // its GDP reaches the next mark
  SkipTalk(*this);
  EXPECT_TRUE(TheGuide().IsAt(4001));
}

TEST_F(GuideTest, LeavingTheMeadowEndsItsChainAndFreesTheMap) {
  EnterGame(Village::New, [](server::Context& context) {
    context.player.items[server::Player::GDP] = 60'000;
    context.player.Get<server::City>().buildings[11000].level = 1;
    context.player.Get<server::Guide>() = {.talk = 10, .step = 3001};
  });
  FollowAll(*this, {3001, 3002, 3003});
  EXPECT_FALSE(Find("UITrainingView/PVEBtn")->Get<MyButton>()->Interactable());
  Press("BuildingBtn");
  RunUntil("the chain is over", [] { return !TheGuide().model.IsStepPending(); });

  Press("UIMenu/PVEBtn");
  Press("UITrainingView/PVEBtn");
  RunUntilShown("UIPVEView");
  EXPECT_FALSE(Find("TutorialView") || Find("UITrainingView/Hand"));
}

// Else the overlay would wait for good for the end of a training that never began.
TEST_F(GuideTest, StrayReportsDoNotLeadToTheWaitForTheTraining) {
  EnterGame(Village::New, [](server::Context& context) {
    const uint64_t mark = server::WholeNumber(context.tables.GetSceneUnlockTalkByTypeID(9)->limitGDP);
    context.player.items = {{server::Player::GDP, mark - 1}, {server::Player::Gold, 100}};
    context.player.Get<server::Guide>() = {.talk = 9, .step = 10003, .chainFinished = true};
  });
  Press("Place0/Sign/buildBtn");  // its GDP reaches the mark
  RunUntilShown("UITalkView");
  SkipTalk(*this);
  ASSERT_TRUE(Find("smook"));
  RunUntilGone("smook");
  FollowAll(*this, {3001, 3002, 3003});
  UIManager::Instance().ShowUIForms("UISupervisorView");
  Run(1);
  EXPECT_TRUE(TheGuide().IsAt(3003));
}

TEST_F(GuideTest, AHeartbeatDoesNotOpenAStepAgain) {
  EnterWith(*this, 600, {.talk = 3, .step = 2004});  // the next talk is due already
  Follow(*this, 2004);
  const int32_t before = ThePlayer().diamond;
  Follow(*this, 2005);
  Heartbeat();
  EXPECT_FALSE(Find("TutorialView"));
  LeaveFor(1, Absence::Disconnected);
  EXPECT_EQ(ThePlayer().diamond, before + 10) << "though the server pays only after the button";
  Press("myButtonSure");
  AwaitStep(*this, 2006);
  EXPECT_EQ(ThePlayer().diamond, before + 10);
}

// Following a step fails when the bubble covers its target.
TEST_F(GuideTest, TheBubbleLeavesACardOfTheLowerRowFree) {
  EnterGame(Village::Middle, [](server::Context& context) {
    for (const int32_t id : {1, 3}) server::SetSupervisorLevel(context, id, 2);  // stand before the guide's own
    for (auto& [type, building] : context.player.Get<server::City>().buildings) building.supervisorID = 0;
    context.player.Get<server::Guide>() = {.talk = 3, .step = 2002};
  });
  FollowAll(*this, {2002, 2003});
}

TEST_F(GuideTest, ShowsAStepAgainWhoseFormIsRefused) {
  EnterGame(Village::Middle,
            [](server::Context& context) { context.player.Get<server::Guide>() = {.talk = 13, .step = 11001}; });
  local->server->Refuse(ProtoBufType::PvpInit, protoDef::unknownError);
  Follow(*this, 11001);
  AwaitStep(*this, 11001);
  local->server->AnswerAgain(ProtoBufType::PvpInit);
  FollowAll(*this, {11001, 11002});
}

TEST_F(GuideTest, ATalkWaitsForWhatThePlayerIsIn) {
  EnterWith(*this, 0, {.talk = 3, .step = 2006, .chainFinished = true});
  Run(1);
  OnServer([](server::Context& context) { context.player.items[server::Player::GDP] = 600; });
  SceneUnlockTalkController& story = SceneUnlockTalkController::Instance();
  for (bool* flag : {&story.isContestRunning, &TheGuide().isOfflineWait, &TheGuide().isBuildingTransfer}) {
    *flag = true;
    Heartbeat();
    EXPECT_FALSE(story.isTalking);
    *flag = false;
  }
  UITalkModel& queue = UITalkController::Instance().model;
  queue.AddTalkData({});
  Heartbeat();
  EXPECT_FALSE(story.isTalking) << "another feature has queued a talk";
  queue.RemoveTalkData();

  Press("villageInfoBtn");
  Heartbeat();
  EXPECT_TRUE(story.isTalking);
  EXPECT_FALSE(Find("UIVillageInfoView"));
}

TEST_F(GuideTest, AWeakHintPressesItsButtonAndSavesNothing) {
  EnterGame();
  RunUntilShown("villageInfoBtn");
  const engine::Node& button = *Find("villageInfoBtn");
  TheGuide().weakGuideFinish = true;
  TheGuide().OnStart(button.Get<MyButton>(), "点这里");
  Run(0.5);
  EXPECT_EQ(TextOf("TalkText"), "点这里");
  guided::Touch(*this, engine::Pointer::WorldToScreen(button.WorldRect().Center()));
  EXPECT_TRUE(Find("UIVillageInfoView"));
  EXPECT_FALSE(Find("TutorialView") || TheGuide().isWeakGuide || HasLogged("新手引导记录已保存"));
}

const DroppedRequest guideRequests[] = {
    {.name = "GetGuide",
     .request = ProtoBufType::GetGuide,
     .send = guided::EnterAsNewcomer,
     .check =
         [](DroppedConnection& game, bool) {
           SkipTalk(game);
           Follow(game, 1001);
         }},
    {.name = "Gift",
     .request = ProtoBufType::GiftSupervisor,
     .prepare = [](DroppedConnection& game) { EnterWith(game, 250, {.talk = 2, .step = 1007}); },
     .send = SkipTalk,
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           if (!reachedServer) Follow(game, 2001);
           game.RunUntil("the guide has passed the gift", [] { return TheGuide().CurID() == 2002; });
           game.RunUntilGone("TutorialView");  // there is no shop to point at
         }},
    {.name = "Hire",
     .request = ProtoBufType::HireExploreMember,
     .prepare =
         [](DroppedConnection& game) {
           game.EnterGame(Village::Middle, [](server::Context& context) {
             context.player.items[server::Player::GDP] = 12000;
             context.player.items[hireTicket] = 1;
             context.player.Get<server::Exploration>() = {};
             context.player.Get<server::Guide>() = {.talk = 7, .step = 13002};
           });
           FollowAll(game, {13002, 13003});
           AwaitStep(game, 13004);
         },
     .send = [](DroppedConnection& game) { Follow(game, 13004); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           if (!reachedServer) FollowAll(game, {13004, 13005});
           FollowAll(game, {13006, 13007, 13008});
           game.RunUntilShown("Stage1/stageGo/TimeGo");
         }},
    {.name = "ArenaRun",
     .request = ProtoBufType::ArenaStart,
     .prepare =
         [](DroppedConnection& game) {
           game.EnterGame(Village::Late, [](server::Context& context) {
             context.player.items[server::Player::GDP] = 200'000;
             context.player.items[arenaTicket] = 1;
             context.player.Get<server::Guide>() = {.talk = 15, .step = 16002};
           });
           FollowAll(game, {16002, 16003});
           AwaitStep(game, 16004);
         },
     .send = [](DroppedConnection& game) { Follow(game, 16004); },
     .check =
         [](DroppedConnection& game, bool) {
           Follow(game, 16004);  // the server has given the ticket back
           game.RunUntil("the chain is over", [] { return !TheGuide().model.IsStepPending(); });
         }},
    {.name = "PaidTalk",
     .request = ProtoBufType::SetGuide,
     .prepare = [](DroppedConnection& game) { EnterWith(game, 600, {.talk = 3, .step = 2006}); },
     .send = SkipTalk,
     .check =
         [](DroppedConnection& game, bool) {
           game.OnServer(
               [](server::Context& context) { EXPECT_EQ(context.player.Count(server::Player::Gold), 1200u + 3000); });
           game.RunUntilGone("TutorialView");  // the committee can't grow without buildings
         }},
};
DROPPED_CONNECTIONS(Guide, guideRequests);

}  // namespace
