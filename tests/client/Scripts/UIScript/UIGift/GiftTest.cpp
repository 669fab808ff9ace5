#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/UIGift.h"
#include "client/Scripts/UIScript/UIItem/UIItem.h"
#include "server/player/Feature.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Scripts/UIScript/Rune/RunePage.h"
#include "tests/client/Scripts/UIScript/UIStore/StoreSteps.h"

namespace {

void OpenGiftPack(DroppedConnection& game) {
  game.EnterGame(Village::Early);
  NetWorkRequest::GetGift();
  game.Press("btnGiftPacks");
}

std::string GiftCounts(const std::string& form) {
  std::string counts;
  for (const UIItem* item : Play::Find(form)->GetAllInChildren<UIItem>()) counts += item->numberTxt->Text() + " ";
  return counts;
}

class TimeGift : public Play {};

TEST_F(TimeGift, ComesAfterThreeMinutesAndWaitsForDiamondsFromTheStore) {
  EnterGame(Village::New, [](server::Context& context) { context.player.items[1002] = 20; });
  JumpToHour(12);
  Run(170);
  EXPECT_FALSE(Find("btnGiftPacks"));
  Run(10);
  Press("btnGiftPacks");
  Press("adsReceiveBtn");
  OpenStoreRow(*this, 102);
  Press("SureBtn");
  CloseStoreReward(*this);
  Press("UIStoreView/Panel/CloseBtn");
  Press("adsReceiveBtn");
  CloseStoreReward(*this);
  EXPECT_EQ(NetWorkRespond::CachePlayerData()->diamond, 20);
  EXPECT_FALSE(Find("btnGiftPacks"));

  NetWorkRequest::GetGift();  // as the next run does
  RunUntilAnswered();
  EXPECT_FALSE(Find("btnGiftPacks"));
}

TEST_F(TimeGift, IsDoubledByItsRuneOnBothSides) {
  constexpr int contestGift = 3003;  // the noon pack has 3
  uint64_t before = 0;
  EnterGame(Village::Early, [&](server::Context& context) {
    ReportToRune(context, server::RuneType::TimeGift, 10);
    before = context.player.Count(contestGift);
  });
  TaskWindow::OpenRunes(*this);
  TaskWindow::ClaimRune(*this, 2);
  TaskWindow::Close(*this);
  JumpToHour(12);
  NetWorkRequest::GetGift();
  Press("btnGiftPacks");
  const std::string offer = GiftCounts("UIGiftPacks");
  EXPECT_NE(offer.find(" 6 "), std::string::npos) << offer;
  Press("adsReceiveBtn");
  RunUntilShown("UIShowRewardsView");
  EXPECT_EQ(GiftCounts("UIShowRewardsView"), offer);
  CloseStoreReward(*this);
  OnServer([&](server::Context& context) { EXPECT_EQ(context.player.Count(contestGift), before + 6); });
  EXPECT_EQ(DifferingBalances(), "");
}

TEST_F(TimeGift, EndsWithItsWindow) {
  EnterGame();
  JumpToHour(11 - 5.0 / 3600);
  NetWorkRequest::GetGift();
  Press("btnGiftPacks");
  RunUntilShown("UIGiftPacks");
  RunUntilGone("UIGiftPacks");
  EXPECT_FALSE(Find("btnGiftPacks"));
}

TEST_F(TimeGift, IsNotLeftOnOfferAfterItsWindow) {
  EnterGame(Village::New, [](server::Context& context) { context.player.items[1002] = 100; });
  JumpToHour(12);
  NetWorkRequest::GetGift();
  RunUntilShown("btnGiftPacks");
  LeaveFor(600, Absence::InBackground);
  EXPECT_TRUE(Find("btnGiftPacks"));
  LeaveFor(8 * 3600, Absence::Asleep);
  EXPECT_FALSE(Find("btnGiftPacks"));

  NetWorkRequest::GetGift();
  Press("btnGiftPacks");
  local->server->Refuse(ProtoBufType::ReceiveTimeGift, protoDef::timeGiftTimeErr);
  Press("adsReceiveBtn");
  RunUntilAnswered();
  EXPECT_TRUE(Find("UIGiftPacks")) << "the player may still give it up";
}

const DroppedRequest giftRequests[] = {
    {.name = "Pack",
     .request = ProtoBufType::ReceiveTimeGift,
     .prepare = OpenGiftPack,
     .send = [](DroppedConnection& game) { game.Press("adsReceiveBtn"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           if (reachedServer) game.ExpectError("timeGiftReceived");
           game.Press("adsReceiveBtn");
           game.RunUntilGone("UIGiftPacks");
           EXPECT_EQ(NetWorkRespond::CachePlayerData()->diamond, 70);
         },
     .refused =
         [](DroppedConnection& game) {
           game.Press("adsReceiveBtn");  // or the offer could only be given up
           game.RunUntilGone("UIGiftPacks");
         }},
    {.name = "Skip",
     .request = ProtoBufType::SkipTimeGift,
     .prepare = OpenGiftPack,
     .send = [](DroppedConnection& game) { game.Press("UIGiftPacks/Panel/CloseBtn"); },
     .check = [](DroppedConnection& game, bool) { game.RunUntilGone("btnGiftPacks"); }},
};
DROPPED_CONNECTIONS(TimeGift, giftRequests);

}  // namespace
