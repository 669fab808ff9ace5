/*
 * Spins the lucky wheel with tickets from adverts, from the store and from the test's own setup.
 * SpinWheel carries one turn from the start button to the claimed prize and compares the wheel,
 * the ticket count and the balances on the way. The table at the end sends a draw and an advert
 * over a dropped connection.
 */
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/UIScript/UIItem/UIItem.h"
#include "client/Scripts/UIScript/UILuckDraw/LuckDrawController.h"
#include "server/player/Feature.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Scripts/UIScript/UIStore/StoreSteps.h"

namespace {

// Tickets are item 7001 on the server, set while entering so that the client starts with them.
void OpenWheel(Play& game, uint64_t tickets) {
  game.EnterGame(Village::Early, [=](server::Context& context) { context.player.items[7001] = tickets; });
  game.Press("luckDrawBtn");
}

void SpinWheel(Play& game, bool skip) {
  const std::string tickets = Play::TextOf("Tickets/Text");
  game.Press("startBtn");
  if (skip) game.Press("endBtn");
  game.RunUntilShown("UIShowRewardsView");
  EXPECT_EQ(Play::TextOf("Tickets/Text"), tickets) << "until the prize is claimed";
  LuckDrawController& wheel = LuckDrawController::Instance();
  // The highlight is moved into the cell it marks, so its parent tells where the wheel stopped.
  // That cell must hold the prize the server drew.
  const auto& highlighted = Play::Find("selectBG")->Parent()->Get<UIItem>()->Data;
  EXPECT_EQ(highlighted.ItemID, wheel.luckDrawModel.GetReardsItem.at(0).ItemID);
  EXPECT_EQ(highlighted.ItemNumber, wheel.luckDrawModel.GetReardsItem.at(0).ItemNumber);
  // Ending a finished spin again must change nothing, or the ticket count and balances below would
  // be off.
  wheel.LuckDrawEnd();  // a late skip
  game.Press("sureBtn");
  game.Run(1.5);
  EXPECT_EQ(Play::TextOf("Tickets/Text"), std::to_string(std::stoi(tickets) - 1));
  EXPECT_FALSE(Balances::IsRewardPending());
  EXPECT_EQ(game.DifferingBalances(), "");
}

class LuckDraw : public Play {};

TEST_F(LuckDraw, AdvertsGiveThreeTicketsAndEachSpinOnePrize) {
  OpenWheel(*this, 0);
  for (int i = 0; i < 3; ++i) {
    Press("playAdsBtn");
    CloseStoreReward(*this);
  }
  EXPECT_EQ(TextOf("Tickets/Text"), "3");
  // Three adverts are the limit for a day, and the button becomes active again after the jump to
  // the next one.
  EXPECT_FALSE(Find("playAdsBtn")->Get<MyButton>()->Interactable());
  // Two of the three tickets are used here, one with a skip and one without; the third is for the
  // interrupted spin.
  for (const bool skip : {true, false}) SpinWheel(*this, skip);

  JumpToNextDay();
  EXPECT_TRUE(Find("playAdsBtn")->Get<MyButton>()->Interactable());

  Press("startBtn");
  RunUntilShown("endBtn");
  // The forms are closed in mid-spin, yet the prize must still come up to be claimed.
  UIManager::Instance().CloseAllUIToPopShow();  // as a story talk does
  Press("sureBtn");
}

TEST_F(LuckDraw, ATicketFromTheStoreCanBeUsedAtOnce) {
  OpenWheel(*this, 0);
  // Without a ticket the start button leads to the store.
  Press("startBtn");
  RunUntilShown("UIStoreView");
  // The row with the ticket lies further down the list.
  Drag("storeScrollView", {0, 700});
  Run(1);
  OpenStoreRow(*this, 301);
  Press("SureBtn");
  CloseStoreReward(*this);
  Press("UIStoreView/Panel/CloseBtn");
  EXPECT_EQ(TextOf("Tickets/Text"), "1");
  SpinWheel(*this, true);
}

const DroppedRequest wheelRequests[] = {
    {.name = "Draw",
     .request = ProtoBufType::LuckyDraw,
     .prepare = [](DroppedConnection& game) { OpenWheel(game, 1); },
     .send = [](DroppedConnection& game) { game.Press("startBtn"); },
     .check = [](DroppedConnection&,
                 bool reachedServer) { EXPECT_EQ(Play::TextOf("Tickets/Text"), reachedServer ? "0" : "1"); }},
    {.name = "Advert",
     .request = ProtoBufType::LuckyDrawAD,
     .prepare = [](DroppedConnection& game) { OpenWheel(game, 0); },
     .send = [](DroppedConnection& game) { game.Press("playAdsBtn"); },
     .check =
         [](DroppedConnection&, bool reachedServer) {
           // The count is of adverts left: it falls from 3 to 2 only if the server got the
           // request.
           EXPECT_EQ(LuckDrawController::Instance().luckDrawModel.luckDarwADCount, reachedServer ? 2 : 3);
         }},
};
DROPPED_CONNECTIONS(LuckDraw, wheelRequests);

}  // namespace
