/*
 * Buys store rows and the daily card through the dialogs, then compares button states, the
 * client's diamonds and the logs with what the server should have granted. EnterStore sets the
 * diamonds on the server before the store opens, and OpenStoreRow names the cells and opens a
 * dialog. The later tests delay the server's answers or drop the connection to show that a
 * purchase is granted once. The expected numbers build on one another: the bag row gives 30
 * diamonds and the card 200.
 */
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/Player.h"
#include "protocol/store.pb.h"
#include "server/player/Feature.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Restarts.h"
#include "tests/client/Scripts/UIScript/UIStore/StoreSteps.h"
#include "tests/client/Toasts.h"

namespace {

constexpr int32_t advertRow = 101, bagRow = 102, chestRow = 103, fiveMinutesRow = 201, ticketRow = 301;

int32_t StoreDiamonds() { return NetWorkRespond::CachePlayerData()->diamond; }
bool CanPress(const std::string& button) { return Play::Find(button)->Get<MyButton>()->selfInteractable; }

// The cells carry these names only after OpenStoreRow has run, so a test opens some row before it
// asks about a button.
std::string RowButton(int32_t row) { return "Row" + std::to_string(row) + "/BuyButton"; }

void EnterStore(Play& game, uint64_t diamonds = 0) {
  game.EnterGame(Village::Early, [=](server::Context& context) { context.player.items[1002] = diamonds; });
  game.Press("StoreBtn");
}

void BuyCard(Play& game) {
  game.Press("Banner/BuyVIPBtn");
  game.Press("NOVIPPanel/BuyVIPBtn");
}

class Store : public Play {};

TEST_F(Store, AFreeRowIsGivenOnceADay) {
  EnterStore(*this);
  for (const int32_t row : {advertRow, bagRow}) {
    OpenStoreRow(*this, row);
    Press("SureBtn");
    CloseStoreReward(*this);
  }
  // The bag row gives 30 of these, which leaves 15 for the advert row.
  EXPECT_EQ(TextOf("Panel/Diamonds/Text"), "45");

  EXPECT_FALSE(CanPress(RowButton(advertRow)) || CanPress(RowButton(bagRow)));

  OnServer([](server::Context& context) {  // on another device
    protoDef::storeBuy purchase;
    purchase.set_itemid(chestRow);
    purchase.set_num(1);
    context.Answer(purchase);
    // With the frames dropped the client doesn't hear of this purchase, so it still offers the row
    // and learns from the refusal that it is sold out.
    context.frames.clear();
  });
  OpenStoreRow(*this, chestRow);
  Press("SureBtn");
  RunUntil("it is refused", [&] { return HasLogged("sold out"); });
  EXPECT_FALSE(CanPress("SureBtn"));
  Press("StoreBuyView/Panel/CloseBtn");
  EXPECT_FALSE(CanPress(RowButton(chestRow)));

  JumpToNextDay();
  // The chest row was bought on the other device, yet it has to open again at midnight like the
  // two bought here.
  for (const int32_t row : {advertRow, bagRow, chestRow}) {
    RunUntil("it is sold again", [&] { return CanPress(RowButton(row)); });
  }
}

TEST(StoreRows, StaySoldOutOverARestart) {
  const auto buy = [](Play& game) {
    EnterStore(game);
    OpenStoreRow(game, advertRow);
    game.Press("SureBtn");
    CloseStoreReward(game);
  };
  const auto comeBack = [](Play& game) {
    game.EnterGame();
    game.Press("StoreBtn");
    // Opening the bag row also gives the cells their names, which both checks below rely on.
    OpenStoreRow(game, bagRow);
    EXPECT_FALSE(CanPress(RowButton(advertRow)));
    EXPECT_TRUE(CanPress(RowButton(bagRow)));
  };
  PlayWithRestarts({buy, comeBack});
}

TEST_F(Store, ADiamondRowNeedsItsWholePrice) {
  // The row costs 60, so 71 diamonds pay for it once and leave 11, too few for a second time.
  EnterStore(*this, 71);
  const TokenNum gold = NetWorkRespond::CachePlayerData()->goldNum;
  OpenStoreRow(*this, fiveMinutesRow);
  Press("SureBtn");
  CloseStoreReward(*this);
  EXPECT_EQ(StoreDiamonds(), 11);
  EXPECT_TRUE(gold < NetWorkRespond::CachePlayerData()->goldNum);

  OpenStoreRow(*this, fiveMinutesRow);
  Press("SureBtn");
  RunUntilAnswered();
  EXPECT_FALSE(HasLogged("ItemNotEnough")) << "the server isn't asked";
  EXPECT_TRUE(Find("StoreBuyView"));
  EXPECT_EQ(StoreDiamonds(), 11);
  Press("StoreBuyView/Panel/CloseBtn");
  Drag("storeScrollView", {0, 700});
  OpenStoreRow(*this, ticketRow);
  EXPECT_FALSE(Find("StoreBuyView/Panel/Number")) << "a prop keeps the count as it was";
}

TEST_F(Store, ALateAnswerGivesOneRewardOfTheRowThatWasBought) {
  EnterStore(*this, 100);
  // The answer is held back while the player presses twice and then tries another row.
  local->server->Delay(4);
  OpenStoreRow(*this, bagRow);
  Press("SureBtn");
  Press("SureBtn");
  Press("StoreBuyView/Panel/CloseBtn");
  OpenStoreRow(*this, chestRow);
  Press("SureBtn");
  // If the answer had already come, the presses above wouldn't have overlapped it and the test
  // would prove nothing.
  ASSERT_FALSE(Find("UIShowRewardsView"));
  local->server->Delay(0);

  RunUntilShown("UIShowRewardsView");
  EXPECT_EQ(TextOf("numberTxt"), "30");
  CloseStoreReward(*this);
  EXPECT_FALSE(Balances::IsRewardPending());
  EXPECT_FALSE(HasLogged("sold out"));
  // The 100 at the start and 30 from the bag row; the chest row tried in the meantime adds
  // nothing.
  EXPECT_EQ(StoreDiamonds(), 130);
}

TEST_F(Store, TheCardPaysEachDayOnceUntilItEnds) {
  EnterStore(*this);
  local->server->Delay(0.5);
  BuyCard(*this);
  // A second press while the first purchase is unanswered; the 200 diamonds below show that it was
  // paid once.
  Press("NOVIPPanel/BuyVIPBtn");
  NetWorkRequest::GetPlayerDiamond();  // arrives between the purchase and its pop-up
  local->server->Delay(0);
  CloseStoreReward(*this);
  EXPECT_EQ(StoreDiamonds(), 200);
  EXPECT_FALSE(CanPress("VIPBtn"));

  JumpToNextDay();
  RunUntil("the next reward waits", [] { return CanPress("VIPBtn"); });
  Press("VIPBtn");
  EXPECT_EQ(TextOf("TimeRemaining"), "29天");
  Press("GetRewardsBtn");
  CloseStoreReward(*this);
  EXPECT_EQ(StoreDiamonds(), 220);
  EXPECT_FALSE(CanPress("VIPBtn"));

  // The card showed 29 days left, so this jump uses them up and the offer returns in place of the
  // card's button.
  JumpClock(29 * 24 * 3600);
  RunUntilShown("Banner/BuyVIPBtn");
  EXPECT_FALSE(Find("VIPBtn"));
}

// Each entry brings the game up to a request, sends it and then checks the outcome, where
// reachedServer tells whether the server had handled it before the connection was lost.
const DroppedRequest storeRequests[] = {
    {.name = "Row",
     .request = ProtoBufType::StoreBuy,
     .prepare =
         [](DroppedConnection& game) {
           EnterStore(game);
           OpenStoreRow(game, bagRow);
         },
     .send = [](DroppedConnection& game) { game.Press("SureBtn"); },
     .check =
         [](DroppedConnection&, bool reachedServer) {
           EXPECT_TRUE(CanPress("SureBtn"));
           EXPECT_EQ(StoreDiamonds(), reachedServer ? 30 : 0);
         },
     .refused =
         [](DroppedConnection& game) {
           EXPECT_TRUE(CanPress(RowButton(bagRow)));
           EXPECT_FALSE(IsAnyToastShown());
           // After a refusal the same dialog must still work, and the second try pays the 30
           // diamonds once.
           game.Press("SureBtn");
           game.ClaimRewards();
           EXPECT_EQ(StoreDiamonds(), 30);
         }},
    {.name = "Card",
     .request = ProtoBufType::VipBuy,
     .prepare = [](DroppedConnection& game) { EnterStore(game); },
     .send = BuyCard,
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           EXPECT_EQ(game.Find("IsVIPPanel") != nullptr, reachedServer);
           EXPECT_EQ(StoreDiamonds(), reachedServer ? 200 : 0);
         }},
    {.name = "QuestionAfterTheCard",
     .request = ProtoBufType::GetVipInfo,
     .prepare = [](DroppedConnection& game) { EnterStore(game); },
     .send = BuyCard,
     .check =
         [](DroppedConnection& game, bool) {
           // The card is already paid for here, so losing the question that follows may not cost
           // the player the pop-up or the diamonds.
           EXPECT_TRUE(game.Find("UIShowRewardsView"));
           game.ClaimRewards();
           EXPECT_EQ(StoreDiamonds(), 200);
         }},
    {.name = "Claim",
     .request = ProtoBufType::VipDailyReward,
     .prepare =
         [](DroppedConnection& game) {
           // This village already has a card with a reward to collect, so no purchase is needed
           // first.
           game.EnterGame(Village::Late);
           game.Press("StoreBtn");
           game.Press("VIPBtn");
         },
     .send = [](DroppedConnection& game) { game.Press("GetRewardsBtn"); },
     .check = [](DroppedConnection&, bool reachedServer) { EXPECT_EQ(CanPress("GetRewardsBtn"), !reachedServer); }},
};

}  // namespace

DROPPED_CONNECTIONS(Store, storeRequests);
