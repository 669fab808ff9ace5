#include "client/FrameWork/Localization/Localization.h"
#include "client/Screen.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/Network/Request/UIGift.h"
#include "client/Scripts/Network/Request/UIHeadBook.h"
#include "client/Scripts/UIScript/UITask/UITaskController.h"
#include "engine/app/Settings.h"
#include "protocol/player.pb.h"
#include "server/features/Building.h"
#include "server/features/UIExplore.h"
#include "server/features/UISceneUnlockTalk.h"
#include "tests/client/Scripts/UIScript/UIECom/Trading.h"
#include "tests/client/Scripts/UIScript/UIPVE/Battles.h"
#include "tests/client/Scripts/UIScript/UITask/TaskWindow.h"

namespace {

// Over a slow line the player goes on before the answers have come. Each test ends when they have and all rewards are
// claimed, with the server's balances.
class SlowAnswers : public Play {
 protected:
  void Slow(double seconds) { local->server->Delay(seconds); }

  void Settle() {
    Slow(0);
    RunUntilAnswered();
    Run(3);
    for (int rewards = 0; rewards < 3 && Find("UIShowRewardsView"); ++rewards) {
      Press(Screen::FindPressable("buttonsRoot/sureBtn") ? "buttonsRoot/sureBtn"
                                                         : "UIShowRewardsView/Panel/closeButton");
      Run(1);
    }
  }

  void TearDown() override {
    if (!HasFailure()) Settle();
    EXPECT_FALSE(Balances::IsRewardPending());
    Play::TearDown();
  }

  void LoseConnection() {
    local->server->Drop();
    RunUntil("the game has logged in again", [&] { return HasLogged("重新登陆成功"); });
  }

  static constexpr uint64_t gdpOfLastTalk = 500'000;
  static void PrepareLastTalk(server::Context& context) {
    context.player.items[server::Player::GDP] = gdpOfLastTalk - 1;
    context.player.Get<server::Guide>() = {.talk = 15, .step = 16004, .chainFinished = true};
    server::SetLastClearedOrder(context, 0);
  }
  // The talk begins when the news arrives, and closes all pop-ups.
  void ReachLastTalk() {
    OnServer([](server::Context& context) {
      context.player.items[server::Player::GDP] = gdpOfLastTalk;
      protoDef::resGetGDP news;
      news.set_gdp(gdpOfLastTalk);
      context.Send(news);
    });
  }
};

TEST_F(SlowAnswers, AClosingWheelStillGivesItsPrize) {
  EnterGame(Village::Late, PrepareLastTalk);
  Press("luckDrawBtn");
  Run(1);
  Slow(1);
  ReachLastTalk();
  Press("UILuckDraw/startBtn");
  guided::SkipTalk(*this);
}

TEST_F(SlowAnswers, AStoryTalkWaitsForTheFightThatWasAskedFor) {
  EnterGame(Village::Late, PrepareLastTalk);
  Press("UIMenu/PVEBtn");
  Press("UITrainingView/PVEBtn");
  RunUntilShown("UIPVEView");
  Run(1);
  battles::Tap(battles::Cell("Foe1"));
  RunUntilShown("plotBtn");
  Slow(1);
  ReachLastTalk();
  Press("plotBtn");
  battles::SkipTalk(*this);
  battles::CloseReward(*this);
  battles::SkipTalk(*this);  // of the won fight
  guided::SkipTalk(*this);
}

TEST_F(SlowAnswers, AStoryTalkWaitsForTheArenaRunThatWasAskedFor) {
  EnterGame(Village::Late, PrepareLastTalk);
  Press("UIMenu/PVEBtn");
  Press("ArenaBtn");
  RunUntilShown("StartChallengeBtn");
  Slow(1);
  ReachLastTalk();
  Press("StartChallengeBtn");
  RunUntilShown("UIPVEPanelInfo");
  EXPECT_FALSE(Find("UITalkView")) << "the run would begin below it";

  Slow(0);
  const auto hearGdp = [] {
    NetWorkRequest::GetPlayerGDP();
    RunUntilAnswered();
    Run(1);
  };
  hearGdp();
  Press("plotBtn");  // the run goes on
  battles::CloseReward(*this);
  hearGdp();
  Press("ExitBtn");
  battles::CloseReward(*this);
  hearGdp();
  guided::SkipTalk(*this);
}

TEST_F(SlowAnswers, AStoryTalkWaitsForTheShowThatWasAskedFor) {
  EnterGame(Village::New, [](server::Context& context) {
    trading::PrepareShop(context);
    PrepareLastTalk(context);
  });
  trading::OpenMarket(*this);
  trading::FillWarehouse(*this);
  Press("openLiveBtn");
  Run(1);
  Slow(1);
  ReachLastTalk();
  Press("startLiveBtn");
  RunUntilShown("UILive");
  EXPECT_FALSE(Find("UITalkView")) << "the show would run above it";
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
}

TEST_F(SlowAnswers, APaymentOutlivesAnOldTotal) {
  EnterGame(Village::Middle, [](server::Context& context) {
    context.player.Get<server::City>().buildings.at(19000).level = 2;
    context.player.Get<server::Exploration>().teams[1] = {.members = {2}, .endsAt = context.now + 3600};
  });
  Press("merBuildingBtn");
  RunUntilAnswered();
  Slow(1);
  NetWorkRequest::GetPlayerDiamond();
  Press("Stage1/stageGo/diamondBtn");
}

TEST_F(SlowAnswers, ARuneRaisesWhatIsClaimedRightAfterIt) {
  EnterGame(Village::Late, TaskWindow::CompleteAllTasks);
  RunUntilAnswered();
  TaskWindow::OpenRunes(*this);
  Slow(1);
  Press("Rune" + std::to_string(static_cast<int>(QuenmarkConfig::RuneType::DailyTask)) + "/CellBtn");
  Press("TaskBtn");
  Press("Task" + std::to_string(UITaskController::Instance().UITaskModel.ItemData.front().taskType) + "/myButton");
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
}

TEST_F(SlowAnswers, TheLoadingViewWaitsForTheLastOfTwoAnswers) {
  EnterGame(Village::Middle);
  RunUntilAnswered();
  Slow(1);
  NetWorkRequest::RenewAchievementBook();
  Run(0.6);
  NetWorkRequest::RenewAchievementBook();
  Run(0.7);
  EXPECT_TRUE(Find("UILoadingView")) << "of two claims in a row, the second would take the first one's place";
  RunUntilAnswered();
  Run(0.5);
  EXPECT_FALSE(Find("UILoadingView"));
}

TEST_F(SlowAnswers, TheVillagesFormDoesNotFollowThePlayer) {
  EnterGame(Village::Early);
  RunUntilAnswered();
  Slow(1);
  Press("villageInfoBtn");
  Press("StoreBtn");
  Settle();
  EXPECT_FALSE(Find("UIVillageInfoView"));
}

}  // namespace
