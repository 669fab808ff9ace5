
/*
 * Plays live selling shows against a local server, from a full warehouse to the settled result.
 * The helpers fix market prices and the chance of success, so that gold, GDP and diamonds can be
 * compared with exact sums. The tests then vary one thing at a time: gifts and the advert,
 * failure, a show bought back, closed forms, a waiting story talk, a refusal, a restart. Two more
 * check how comments break into lines, and a table at the end repeats four requests over a
 * connection that drops.
 */
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/UIScript/UILive/UILive.h"
#include "client/Scripts/UIScript/UILive/UILivePage/UILiveBarrage.h"
#include "client/Scripts/UIScript/UISceneUnlockTalk/SceneUnlockTalkController.h"
#include "protocol/guide.pb.h"
#include "tables/GeneralTables.h"
#include "tables/ItemTables.h"
#include "tables/StoryTables.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Restarts.h"
#include "tests/client/Scripts/UIScript/UIECom/Trading.h"

using namespace trading;

namespace {

// A full warehouse is 50 pieces: bought at 60 they leave 47,000 of 50,000 gold, and at 75 they are
// worth 3,750.
constexpr int32_t stockWorth = 50 * 75;
constexpr int32_t goldAfterStocking = 50'000 - 50 * 60;

// Random price changes would upset the fixed sums above, so the chance of each quotation is set to
// 0 in the server's tables.
void CalmMarket(Play& game) {
  for (auto& row : game.local->tables.MarketQuotation) row.Probability = 0;
}

// A full warehouse is on sale at medium risk.
void EnterShow(Play& game, float chance) {
  CalmMarket(game);
  FixChance(game, chance);
  EnterShop(game);
  OpenMarket(game);
  FillWarehouse(game);
  StartShow(game);
}

// Compares the shown time across two seconds of play. Those seconds are really spent, so a running
// show is that much nearer its end afterwards.
bool CountdownRuns(Play& game) {
  const std::string before = game.TextOf("UiTimeTxt");
  game.Run(2);
  return game.TextOf("UiTimeTxt") != before;
}

// What the show's prize adds to the gold of the sale: minutes of production, or nothing when it is a gift.
int32_t PrizeInGold(Play& game) {
  // The prize is the third reward, after gold and GDP. Item 9001 counts minutes, so 5 of them at a
  // coin rate of 10 would be 5 × 60 × 10 = 3,000 gold. The rate is read on the server, which does
  // the paying.
  const auto& prize = Show().LiveEndRewards.at(2);
  if (prize.ItemID != 9001) return 0;
  int32_t gold = 0;
  game.OnServer(
      [&](server::Context& context) { gold = prize.ItemNumber * 60 * static_cast<int32_t>(context.player.coinRate); });
  return gold;
}

class LiveSelling : public Play {};

}  // namespace

TEST_F(LiveSelling, GiftsAndAnAdvertMakeItSureAndThePrizeIsPaid) {
  CalmMarket(*this);
  FixChance(*this, 0.7f);
  EnterGame(Village::New, [](server::Context& context) {
    PrepareSite(context);
    // The server's state is arranged while entering. Gift N is item 6001 + N, so item 6004 puts
    // two pieces behind Gift3 and the other gifts are not stocked here.
    context.player.Get<server::City>().buildings[18000].level = 1;
    context.player.items[6004] = 2;
  });
  OpenMarket(*this);
  FillWarehouse(*this);
  Press("openLiveBtn");
  // Without a supervisor the show does not open and a toast says why. The supervisor given next
  // arrives with a reward pop-up, which has to be closed before the show can be started.
  EXPECT_TRUE(IsToastShown(Localization::Get("UnLockSupervisor")));
  OnServer([](server::Context& context) { GiveSupervisor(context, 2); });
  RunUntilShown("UIShowRewardsView");
  Run(1);
  UIManager::Instance().CloseUIForms("UIShowRewardsView");
  StartShow(*this);
  EXPECT_EQ(TextOf("riskValueTxt"), "70%");

  Press("Gift0");
  EXPECT_TRUE(IsToastShown(Localization::Get("EComPropTips")));
  // The delayed answer arrives while the displayed chance is still counting, so both changes have
  // to end up in the total: 70% and the gift's 20 make 90%.
  local->server->Delay(1.5);
  Press("Gift3");
  // The number is caught on its way up. A value below 50 can only be seen during the count, since
  // the chance itself starts at 70%.
  RunUntil("the first change counts up from 0", [] { return std::stoi(TextOf("riskValueTxt")) < 50; });
  RunUntil("a late answer is counted too", [] { return TextOf("riskValueTxt") == "90%"; });
  local->server->Delay(0);
  Press("UILive/adsBtn");
  // The countdown stands still while the boost form is open and goes on once the advert has been
  // watched.
  EXPECT_FALSE(CountdownRuns(*this));
  Press("UILiveAds/Panel/adsBtn");
  EXPECT_TRUE(CountdownRuns(*this));
  // The advert adds 10 to the 90%. Its button then disappears, so there is one boost in a show.
  EXPECT_EQ(TextOf("riskValueTxt"), "100%");
  EXPECT_FALSE(Find("UILive/adsBtn"));
  // At 100% another gift is refused and not used up: of the two pieces one is left.
  Press("Gift3");
  EXPECT_TRUE(IsToastShown("成功率已到100%"));
  EXPECT_EQ(TextOf("Gift3/num"), "1");

  RunToResult(*this);
  RunUntilAnswered();
  const auto rewards = Show().LiveEndRewards;
  ASSERT_EQ(rewards.size(), 3);
  // Success pays 30% on top: 3,750 × 13 / 10 = 4,875. Multiplying before dividing keeps the sum
  // exact in integers.
  EXPECT_EQ(rewards[0].ItemNumber, stockWorth * 13 / 10);
  const int32_t production = PrizeInGold(*this);
  // The purse already holds the rewards here, before the receive button is pressed; the button
  // only closes the result.
  EXPECT_EQ(Purse().goldNum, TokenNum(goldAfterStocking + rewards[0].ItemNumber + production));
  EXPECT_EQ(Purse().gdpNum, TokenNum(5000 + rewards[1].ItemNumber));
  Press("successReceiveBtn");
  EXPECT_EQ(TextOf("whCapacityTxt"), "0/50");

  FillWarehouse(*this);
  StartShow(*this);
  // A prize in minutes leaves the one remaining Gift3 to give. Otherwise the prize itself is used,
  // which proves that it was paid: item 6003, for example, is Gift2.
  Press(production > 0 ? "Gift3" : "Gift" + std::to_string(rewards[2].ItemID - 6001));
  // The new show starts at 0.7 again, and the limit of 0.71 leaves room for float rounding.
  RunUntil("the gift has raised the chance", [] { return Show().CurRiskValue > 0.71f; });
}

TEST_F(LiveSelling, AFailurePaysHalfAndDiamondsBuyTheRest) {
  EnterShow(*this, 0);
  RunToResult(*this);
  RunUntilAnswered();
  // Half of 3,750 is 1,875, paid at settlement without a press. The diamonds then bring the other
  // 1,875, so the total is the plain worth without the 30% bonus.
  EXPECT_EQ(Purse().goldNum, TokenNum(goldAfterStocking + stockWorth / 2));
  Press("diamondReceiveBtn");
  RunUntilGone("UILiveResult");
  RunUntilAnswered();
  EXPECT_EQ(Purse().goldNum, TokenNum(goldAfterStocking + stockWorth));
  EXPECT_EQ(Purse().diamond, 18);
}

TEST_F(LiveSelling, WithNoShowLeftOneIsBoughtOrComesBack) {
  // The rows must be changed before the game is entered below, so that it starts with a single
  // show.
  for (auto& row : local->tables.General) {
    if (row.General_Type != QuenmarkConfig::GeneralType::ECom) continue;
    row.Int_Arg1 = 1;   // shows
    row.Int_Arg3 = 50;  // seconds until one comes back
  }
  EnterShow(*this, 1);
  RunToResult(*this);
  Press("successReceiveBtn");
  // The only show is used up, so the button to open one is gone until another is bought with
  // diamonds.
  EXPECT_FALSE(Find("openLiveBtn"));
  Press("restoreBtn");
  FillWarehouse(*this);
  EXPECT_EQ(Purse().diamond, 17);
  StartShow(*this);
  RunToResult(*this);
  Press("successReceiveBtn");
  EXPECT_TRUE(TextOf("adsLiveNumTimeTxt").starts_with("29:")) << "the cooldown";
  Run(25);
  RunUntilShown("openLiveBtn");
}

TEST_F(LiveSelling, ThePickerChangesTheHostAndResetsTheRisk) {
  EnterGame(Village::Middle);
  OpenMarket(*this);
  FillWarehouse(*this);
  Press("openLiveBtn");
  // The risk ids do not follow the order of danger one might expect: High is 1, and changing the
  // host puts back 2.
  Press("Risks/High");
  EXPECT_EQ(Show().curRiskId, 1);
  const std::string first = TextOf("spvsrName");
  Press("changeBtn");
  Press("multiFuncBtn");
  RunUntilGone("UISupervisorView");
  EXPECT_NE(TextOf("UILivePreparation/Panel/Host/spvsrName"), first);
  EXPECT_EQ(Show().curRiskId, 2);
}

// As the end of a season does.
TEST_F(LiveSelling, AShowIsSettledWhenItsFormsWereClosed) {
  EnterShow(*this, 1);
  // The boost form holds the countdown, so closing all forms now also has to release it, or the
  // result would never come.
  Press("UILive/adsBtn");
  Run(1);
  UIManager::Instance().CloseAllUIToPopShow();
  RunUntilGone("UILive");
  RunToResult(*this);
  Press("successReceiveBtn");
  // Filling the warehouse again shows that the sale emptied it.
  FillWarehouse(*this);
}

TEST_F(LiveSelling, AStoryTalkWaitsUntilTheResultIsClosed) {
  EnterShow(*this, 1);
  SceneUnlockTalkController& story = SceneUnlockTalkController::Instance();
  // An empty answer from the server means no guide progress yet.
  story.model.ResLoadData(protoDef::resGetGuide());  // the first talk is due
  // The check is made just once, during the show. The talk must therefore be remembered and start
  // by itself after the result is closed.
  story.CheckTutorial();
  EXPECT_FALSE(story.isTalking) << "in the show";
  RunToResult(*this);
  RunUntilAnswered();
  EXPECT_FALSE(story.isTalking) << "before the result is closed";
  Press("successReceiveBtn");
  RunUntilShown("UITalkView");
}

TEST_F(LiveSelling, ARefusedSettlementLeadsBackToTheMarket) {
  EnterShow(*this, 1);
  // The error has to be announced before the server sends it, and the refusal set before the show
  // reaches its end.
  ExpectError("paramError");
  local->server->Refuse(ProtoBufType::ECommerceBringGoodsSettle, protoDef::paramError);
  Run(5);
  RunUntilGone("UILive");
  EXPECT_FALSE(Find("UILiveResult"));
  // A new show starts without refilling, so the refused settlement has kept the stock.
  StartShow(*this);
}

// The first session ends ten seconds into a show, before its settlement. Stock and shows are spent
// at settlement, so the second session finds all 50 pieces and all three shows.
TEST(LiveSellingRestart, KeepsStockAndCount) {
  const auto first = [](Play& game) {
    EnterShow(game, 1);
    game.Run(10);
  };
  const auto second = [](Play& game) {
    game.EnterGame();
    OpenMarket(game);
    EXPECT_EQ(game.TextOf("whCapacityTxt"), "50/50");
    EXPECT_EQ(Market().LiveTimes, 3);
    StartShow(game);
  };
  PlayWithRestarts({first, second});
}

TEST_F(LiveSelling, EveryCommentFitsOneLineBesideEveryName) {
  EnterShow(*this, 1);
  const auto linesOf = [](QuenmarkConfig::LinesType type) { return ConfigTool::Instance().GetLinesByType(type); };
  // The width comes from a real comment node, and its pool belongs to the running show, so a show
  // has to be entered first.
  const int width = LiveController::Instance().uiLive->spawnPool->Spawn()->Get<UILiveBarrage>()->changeLines;
  for (const auto* name : linesOf(QuenmarkConfig::LinesType::UsrName)) {
    for (const auto* comment : linesOf(QuenmarkConfig::LinesType::Barrage)) {
      // An unchanged comment means that no line break was put in beside this name.
      EXPECT_EQ(UILiveBarrage::BreakLines(name->LineEntry, comment->LineEntry, width), comment->LineEntry);
    }
  }
}

// The width is 5 characters, not bytes. A name of two leaves room for two on the first line, as if
// one more place were taken, and the following lines hold five. A name of four leaves no room, so
// the text starts with a break, but an empty text stays empty.
TEST(LiveBarrage, BreaksByCharactersAndSharesTheFirstLineWithTheName) {
  const struct {
    const char* name;
    const char* content;
    const char* lines;
  } cases[] = {{"阿花", "好吃", "好吃"},
               {"阿花", "好吃不贵买它呀", "好吃\n不贵买它呀"},
               {"阿花", "好吃不贵买它呀6", "好吃\n不贵买它呀\n6"},
               {"村口阿花", "好", "\n好"},
               {"村口阿花", "", ""}};
  for (const auto& [name, content, lines] : cases) EXPECT_EQ(UILiveBarrage::BreakLines(name, content, 5), lines);
}

// Each entry brings the game to the point before one request, sends it while the connection drops,
// and checks the outcome. The flag given to the check tells whether the server had received the
// request. Where it is unnamed, the result must be the same either way.
static const DroppedRequest liveRequests[] = {
    {.name = "Gift",
     .request = ProtoBufType::ECommerceBringGoodsGiveGift,
     .prepare =
         [](Play& game) {
           game.EnterGame(Village::Middle);
           OpenMarket(game);
           FillWarehouse(game);
           StartShow(game);
         },
     .send = [](Play& game) { game.Press("Gift0"); },
     .check = [](Play& game, bool arrived) { EXPECT_EQ(game.TextOf("Gift0/num"), arrived ? "2" : "3"); }},
    {.name = "AdvertBoost",
     .request = ProtoBufType::ECommerceBringGoodsAd,
     .prepare =
         [](Play& game) {
           EnterShow(game, 0.5f);
           game.Press("UILive/adsBtn");
         },
     .send = [](Play& game) { game.Press("UILiveAds/Panel/adsBtn"); },
     .check =
         [](Play& game, bool) {
           EXPECT_TRUE(CountdownRuns(game));
           // The 50% rises by 10 just once, even if the request had to be repeated.
           EXPECT_EQ(game.TextOf("riskValueTxt"), "60%");
           EXPECT_FALSE(game.Find("UILive/adsBtn"));
         }},
    {.name = "Settlement",
     .request = ProtoBufType::ECommerceBringGoodsSettle,
     .prepare = [](Play& game) { EnterShow(game, 1); },
     .send = [](Play& game) { game.Run(29); },
     .check =
         [](Play& game, bool) {
           // The settlement is sent by the end of the countdown, not by a press. However the
           // connection broke, the sale pays once, 47,000 + 4,875 and the prize, and costs one
           // show of three.
           const int32_t production = PrizeInGold(game);
           game.Press("successReceiveBtn");
           EXPECT_EQ(Purse().goldNum, TokenNum(goldAfterStocking + stockWorth * 13 / 10 + production));
           EXPECT_EQ(Market().LiveTimes, 2);
         }},
    {.name = "Recovery",
     .request = ProtoBufType::ECommerceBringGoodsRecoverDamages,
     .prepare =
         [](Play& game) {
           EnterShow(game, 0);
           RunToResult(game);
         },
     .send = [](Play& game) { game.Press("diamondReceiveBtn"); },
     .check =
         [](Play& game, bool arrived) {
           // If the server had the request, the rest is already paid and only the result is left
           // to close; otherwise the player pays now. Both ways end with the same gold and with
           // the diamonds taken once.
           game.Press(arrived ? "failureReceiveBtn" : "diamondReceiveBtn");
           game.RunUntilAnswered();
           EXPECT_EQ(Purse().goldNum, TokenNum(goldAfterStocking + stockWorth));
           EXPECT_EQ(Purse().diamond, 18);
         },
     .refused =
         [](Play& game) {
           // After a refusal the purchase cannot be pressed again, but the result can still be
           // left.
           EXPECT_FALSE(game.Find("diamondReceiveBtn")->Get<engine::Button>()->Interactable());
           game.Press("failureReceiveBtn");
         }},
};
DROPPED_CONNECTIONS(LiveSelling, liveRequests);
