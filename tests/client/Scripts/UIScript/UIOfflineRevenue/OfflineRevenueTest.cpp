/*
 * Checks the offer of coins earned while away: how much each button pays, how the offer shares the
 * screen with the guide and the store, and what a dropped connection does to a claim. Amounts are
 * read from the server's player before and after a claim, then the client's balances are compared
 * with them.
 */
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/Player.h"
#include "server/player/Feature.h"
#include "tables/ServiceTables.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Scripts/UIScript/UITutorial/Guide.h"

namespace {

class OfflineRevenue : public Play {};

TEST_F(OfflineRevenue, IsTakenOnceTwiceOrThreeTimesOver) {
  // Enough diamonds for the way that costs some.
  EnterGame(Village::Early, [](server::Context& context) { context.player.items[1002] = 1000; });
  const auto price = static_cast<uint64_t>(
      ConfigHelper::tableConfig->GetAdvertiseById(QuenmarkConfig::AdsInfoType::Offline)->ConsumeDiamond);
  const struct {
    const char* button;
    uint64_t times, price;
  } ways[] = {{"normalBtn", 1, 0}, {"adsReceiveBtn", 2, 0}, {"diamondBtn", 3, price}};
  for (const auto& way : ways) {
    SCOPED_TRACE(way.button);
    RunUntilAnswered();
    // The connection is cut before the clock jumps an hour, so that the hour counts as time away.
    local->server->Drop();
    JumpClock(3600);
    RunUntilShown("UIOfflineRevenue");
    // The copy is taken once the offer is open, when the earnings are known but not yet paid.
    server::Player before;
    OnServer([&](server::Context& context) { before = context.player; });
    Press(way.button);
    RunUntilGone("UIOfflineRevenue");
    RunUntilAnswered();
    OnServer([&](server::Context& context) {
      // Whole division gives the factor and drops the few coins earned meanwhile: with 500 earned
      // away, a gain of 1,520 still counts as 3.
      EXPECT_EQ((context.player.Count(1001) - before.Count(1001)) / before.earnedAway, way.times);
      EXPECT_EQ(before.Count(1002) - context.player.Count(1002), way.price);
      // The claimed earnings are cleared, so they cannot be taken twice.
      EXPECT_EQ(context.player.earnedAway, 0u);
    });
    EXPECT_EQ(DifferingBalances(), "");
  }
}

TEST_F(OfflineRevenue, HoldsTheGuideBackAndOutlastsAVisitToTheStore) {
  guided::EnterAsNewcomer(*this);
  guided::SkipTalk(*this);
  guided::AwaitStep(*this, 1001);
  OnServer([](server::Context& context) {
    context.player.earnedAway = 5000;
    context.player.items[1002] = 19;
  });
  // The change on the server does not reach the client by itself, so its copy is set to the same
  // 19. That is too few for the diamond button, which therefore opens the store.
  NetWorkRespond::CachePlayerData()->diamond = 19;
  NetWorkRequest::ReqOfflineIncome();
  Press("diamondBtn");
  Press("UIStoreView/Panel/CloseBtn");
  RunUntilGone("UIStoreView");
  // A further exchange with the server must neither start the guide nor clear the unclaimed
  // earnings.
  NetWorkRequest::ReqHeartBeat();
  RunUntilAnswered();
  EXPECT_FALSE(Find("TutorialView"));
  OnServer([](server::Context& context) { EXPECT_EQ(context.player.earnedAway, 5000u); });

  Press("normalBtn");
  // The claim lets the guide go on at the step where it was held back.
  guided::AwaitStep(*this, 1001);
}

const DroppedRequest offlineRequests[] = {
    {.name = "Claim",
     .request = ProtoBufType::ReceiveOfflineIncome,
     .prepare =
         [](DroppedConnection& game) {
           game.EnterGame(Village::Early, [](server::Context& context) { context.player.earnedAway = 5000; });
         },
     .send = [](DroppedConnection& game) { game.Press("diamondBtn"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           game.Run(2);
           // The offer closes if the server took the claim, and otherwise stays open to be pressed
           // again.
           EXPECT_EQ(Play::Find("UIOfflineRevenue") != nullptr, !reachedServer);
         }},
};
DROPPED_CONNECTIONS(OfflineRevenue, offlineRequests);

}  // namespace
