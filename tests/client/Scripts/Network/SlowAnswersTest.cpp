#include "client/FrameWork/Localization/Localization.h"
#include "client/Screen.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Scripts/Network/Request/UIGift.h"
#include "client/Scripts/UIScript/UISceneUnlockTalk/SceneUnlockTalkController.h"
#include "client/Scripts/UIScript/UITask/UITaskController.h"
#include "engine/app/Settings.h"
#include "server/features/Building.h"
#include "server/features/UIExplore.h"
#include "server/features/UIPVE.h"
#include "server/features/UISceneUnlockTalk.h"
#include "server/player/Feature.h"
#include "tables/StoryTables.h"
#include "tests/client/Play.h"
#include "tests/client/Scripts/UIScript/UIECom/Trading.h"
#include "tests/client/Scripts/UIScript/UIPVE/Battles.h"
#include "tests/client/Scripts/UIScript/UITask/TaskWindow.h"
#include "tests/client/Scripts/UIScript/UITutorial/Guide.h"

// What the player does between a request and its late answer.

namespace {

class SlowAnswers : public Play {
 protected:
  void Slow(double seconds) { local->server->Delay(seconds); }
  void Settle() {
    Slow(0);
    RunUntilAnswered();
    Run(3);
    RunUntilAnswered();
  }
  void LoseConnection() {
    local->server->Drop();
    RunUntil("the game has logged in again", [&] { return HasLogged("重新登陆成功"); });
  }
  // One GDP short of the last story talk, with a farm that can be upgraded.
  static void BeforeTheLastTalk(server::Context& context) {
    context.player.items[server::Player::GDP] = 499'999;
    context.player.items[server::Player::Gold] = 1'000'000'000;
    context.player.Get<server::City>().buildings.at(11000) = {.level = 1};
    context.player.Get<server::Guide>() = {.talk = 15, .step = 16004, .chainFinished = true};
  }
};

// The answer to an upgrade brings a story talk, which closes the wheel, and the prize comes with it.
TEST_F(SlowAnswers, AClosingWheelStillGivesItsPrize) {
  EnterGame(Village::New, [](server::Context& context) {
    const uint64_t mark = server::WholeNumber(context.tables.GetSceneUnlockTalkByTypeID(9)->limitGDP);
    context.player.items = {{server::Player::GDP, mark - 1}, {server::Player::Gold, 100'000}, {7001, 3}};
    context.player.Get<server::City>().buildings[11000].level = 1;
    context.player.Get<server::Guide>() = {.talk = 9, .step = 10003, .chainFinished = true};
  });
  RunUntilAnswered();
  Slow(2);
  Press("Place0/UIProductBuilding/baseInfo/updateBtn");
  Press("luckDrawBtn");
  RunUntil("the wheel can be turned", [] { return Screen::FindPressable("UILuckDraw/startBtn"); });
  Slow(0);  // what is answered from now on comes together with the upgrade's answer
  Press("UILuckDraw/startBtn");
  guided::SkipTalk(*this);
  Run(20);
  if (Find("UIShowRewardsView")) TaskWindow::CloseReward(*this);
  Run(2);
  EXPECT_FALSE(Balances::IsRewardPending());
}

TEST_F(SlowAnswers, AStoryTalkWaitsForTheFightThatWasAskedFor) {
  EnterGame(Village::Late, [](server::Context& context) {
    BeforeTheLastTalk(context);
    server::SetLastClearedOrder(context, 0);
  });
  RunUntilAnswered();
  Press("UIMenu/PVEBtn");
  Press("UITrainingView/PVEBtn");
  RunUntilShown("UIPVEView");
  Run(1);
  battles::Tap(battles::Cell("Foe1"));  // walks there
  Press("UIPVEPanelInfo/Panel/CloseBtn");
  Press("UIPVEView/CloseBtn");
  Press("UIMenu/BuildingBtn");
  Run(2);

  Slow(2);
  Press("Place0/UIProductBuilding/baseInfo/updateBtn");
  Press("UIMenu/PVEBtn");
  Press("UITrainingView/PVEBtn");
  RunUntilShown("UIPVEView");
  Run(0.3);
  const auto point = engine::Pointer::WorldToScreen(battles::Cell("Foe1").node->WorldPosition());
  engine::Pointer::Press(point);
  engine::Pointer::Release(point);
  Press("plotBtn");
  Slow(0);
  RunUntilShown("UITalkView");
  RunUntilAnswered();
  EXPECT_TRUE(battles::Pve().IsStageUnderWay());
  EXPECT_FALSE(SceneUnlockTalkController::Instance().isTalking) << "its end would be lost, and the story with it";
}

TEST_F(SlowAnswers, AStoryTalkWaitsForTheArenaRunThatWasAskedFor) {
  EnterGame(Village::Late, BeforeTheLastTalk);
  RunUntilAnswered();
  Slow(2);
  Press("Place0/UIProductBuilding/baseInfo/updateBtn");
  Press("UIMenu/PVEBtn");
  battles::StartArenaRun(*this);
  EXPECT_FALSE(SceneUnlockTalkController::Instance().isTalking) << "the run would begin below it";
}

TEST_F(SlowAnswers, AGuidesRewardOutlivesAnOldTotal) {
  EnterGame(Village::New, [](server::Context& context) {
    context.player.items[server::Player::GDP] = 600;
    context.player.Get<server::Guide>() = {.talk = 3, .step = 2004};
  });
  guided::Follow(*this, 2004);
  guided::AwaitStep(*this, 2005);
  Slow(1);
  LoseConnection();
  guided::Follow(*this, 2005);
  Press("myButtonSure");
  Settle();
  EXPECT_EQ(DifferingBalances(), "");
}

TEST_F(SlowAnswers, APaymentOutlivesAnOldTotal) {
  EnterGame(Village::Middle, [](server::Context& context) {
    context.player.Get<server::City>().buildings.at(19000).level = 2;
    context.player.Get<server::Exploration>().teams[1] = {.members = {3}, .endsAt = context.now};
    context.player.Get<server::Exploration>().teams[2] = {.members = {2}, .endsAt = context.now + 3600};
  });
  Press("merBuildingBtn");
  RunUntilAnswered();
  Press("Stage1/stageGo/rewardBtn");
  RunUntilShown("UIShowRewardsView");
  JumpClock(1);  // a heartbeat while the reward is shown, so that all balances are read after it
  RunUntilAnswered();
  Slow(1.5);
  Press("UIShowRewardsView/Panel/closeButton");
  RunUntilGone("UIShowRewardsView");
  Run(0.1);
  Press("Stage2/stageGo/diamondBtn");
  Run(3);
  TaskWindow::CloseReward(*this);
  Settle();
  EXPECT_EQ(DifferingBalances(), "");
}

TEST_F(SlowAnswers, ARuneRaisesWhatIsClaimedRightAfterIt) {
  EnterGame(Village::Late, TaskWindow::CompleteAllTasks);
  RunUntilAnswered();
  TaskWindow::OpenRunes(*this);
  Slow(1);
  Press("Rune" + std::to_string(static_cast<int>(QuenmarkConfig::RuneType::DailyTask)) + "/CellBtn");
  Press("TaskBtn");
  Press("Task" + std::to_string(UITaskController::Instance().UITaskModel.ItemData.front().taskType) + "/myButton");
  RunUntilShown("UIShowRewardsView");
  Settle();
  TaskWindow::CloseReward(*this);
  Settle();
  EXPECT_EQ(DifferingBalances(), "");
}

TEST_F(SlowAnswers, ARuneRaisesTheGiftThatIsBoughtRightAfterIt) {
  EnterGame(Village::Early, [](server::Context& context) {
    ReportToRune(context, server::RuneType::TimeGift, 10);
    context.player.items[server::Player::Diamond] = 1000;
  });
  JumpToHour(12);
  NetWorkRequest::GetGift();
  RunUntilAnswered();
  TaskWindow::OpenRunes(*this);
  Slow(2);
  Press("Rune2/CellBtn");
  TaskWindow::Close(*this);
  Press("btnGiftPacks");
  Press("adsReceiveBtn");
  RunUntilShown("UIShowRewardsView");
  Settle();
  for (int popUps = 0; popUps < 2; ++popUps) {
    if (Find("UIShowRewardsView")) TaskWindow::CloseReward(*this);
  }
  Settle();
  EXPECT_EQ(DifferingBalances(), "");
}

TEST_F(SlowAnswers, GoldEarnedAwayIsOfferedOnce) {
  EnterGame(Village::Early, [](server::Context& context) { context.player.earnedAway = 5000; });
  RunUntilShown("UIOfflineRevenue");
  RunUntilAnswered();
  Slow(1);
  LoseConnection();
  Press("normalBtn");
  RunUntilGone("UIOfflineRevenue");
  Settle();
  EXPECT_FALSE(Find("UIOfflineRevenue"));
}

TEST_F(SlowAnswers, AShowHasOneBoostAndNoneAfterItsEnd) {
  trading::EnterShop(*this);
  trading::OpenMarket(*this);
  trading::FillWarehouse(*this);
  trading::StartShow(*this);
  Run(5);
  RunUntil("the show ends", [] { return TextOf("UiTimeTxt") == Localization::Get("Seconds", 2); });
  Slow(2);
  Run(2.1);
  Press("UILive/adsBtn");
  RunUntilShown("UILiveResult");
  Settle();
  EXPECT_FALSE(Find("UILiveAds"));
  Press(Find("successReceiveBtn") ? "successReceiveBtn" : "failureReceiveBtn");

  trading::FillWarehouse(*this);
  trading::StartShow(*this);
  Slow(2);
  Press("UILive/adsBtn");
  Press("UILiveAds/Panel/adsBtn");
  RunUntilGone("UILiveAds");
  EXPECT_FALSE(Screen::FindPressable("UILive/adsBtn"));
  Settle();
}

TEST_F(SlowAnswers, TheLoadingViewOutlastsTheSweepOfTheAssets) {
  engine::Settings::SetInt("IslandFirst", 1);
  EnterGame(Village::Late);
  RunUntilAnswered();
  JumpToNextDay();
  RunUntilAnswered();
  Slow(2);
  Press("IslandBtn");
  Run(0.6);
  EXPECT_FALSE(NetWorkMgr::Instance()->IsIdle());
  EXPECT_TRUE(Find("UILoadingView"));
  Settle();
}

TEST_F(SlowAnswers, TheVillagesFormDoesNotFollowThePlayer) {
  EnterGame(Village::Early);
  RunUntilAnswered();
  Slow(1.5);
  Press("villageInfoBtn");
  Press("StoreBtn");
  Settle();
  EXPECT_FALSE(Find("UIVillageInfoView"));
}

}  // namespace
