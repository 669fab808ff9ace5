/*
 * Claims and combines the eight runes, and checks that each pays once and that the higher income
 * lasts. ClaimAllRunes and FindRunesClaimed are two sessions of one village, so the second relies
 * on what the first left behind. Progress is reported directly on the server, while claims go
 * through the buttons. ExpectIncomeFactor holds the client's income against the server's.
 */
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "engine/widgets/Pointer.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Restarts.h"
#include "tests/client/Scripts/UIScript/Rune/RunePage.h"

namespace TaskWindow {
namespace {

// The cast relies on the rune types being numbered from 1 to 8 without a gap.
void EightRunesReady(server::Context& context) {
  for (int order = 1; order <= 8; ++order) ReportToRune(context, static_cast<server::RuneType>(order), 1000);
}

void ExpectIncomeFactor(Play& game, float factor) {
  // The factor comes from the server, so open requests have to be answered before it is read.
  game.RunUntilAnswered();
  EXPECT_FLOAT_EQ(NetWorkRespond::CachePlayerData()->baseIncome, factor);
  game.OnServer(
      [](server::Context& context) { EXPECT_EQ(Buildings().GetCurPBGold(1), TokenNum(context.player.coinRate)); });
}

void ClaimAllRunes(Play& game) {
  game.EnterGame(Village::Early, EightRunesReady);
  OpenRunes(game);
  const int32_t diamonds = Diamonds();
  const TokenNum income = Buildings().GetCurPBGold(1);
  // Rune1 is tapped twice but may pay only once: two reward windows, 100 + 50 diamonds and "2 /
  // 8".
  for (const char* button : {"Rune1/CellBtn", "Rune1/CellBtn", "Rune2/CellBtn"}) {
    engine::Pointer::Tap(*game.Find(button));  // all before the first answer
  }
  CloseReward(game);
  CloseReward(game);
  EXPECT_FALSE(game.Find("UIShowRewardsView"));
  EXPECT_EQ(Diamonds(), diamonds + 100 + 50);
  EXPECT_EQ(game.TextOf("Combined/Bar"), "2 / 8");

  for (int order = 3; order <= 8; ++order) {
    EXPECT_FALSE(HasDot(game, "Task/Rune/Combine"));
    // Counts the runes still to be claimed: before the third claim 9 - 3 = 6 are left. The dot for
    // combining must wait for the last one.
    EXPECT_EQ(RedDotController::Instance().GetValue("Task/Rune"), 9 - order);
    ClaimRune(game, order);
  }
  EXPECT_TRUE(HasDot(game, "Task/Rune/Combine"));
  // Eight single claims leave the factor at 2, as one claim does in the dropped request below;
  // only combining them raises it to 2.5.
  ExpectIncomeFactor(game, 2);
  game.Press("ComposeAllBtn");
  game.RunUntilShown("ComposePanel");
  CloseReward(game);
  EXPECT_FALSE(game.Find("ComposePanel"));
  EXPECT_FALSE(HasDot(game, "Task/Rune"));
  ExpectIncomeFactor(game, 2.5f);
  EXPECT_GT(Buildings().GetCurPBGold(1), income);
}

void FindRunesClaimed(Play& game) {
  game.EnterGame();
  OpenRunes(game);
  EXPECT_TRUE(game.Find("isGetObj"));
  EXPECT_FALSE(game.Find("ComposeAllBtn"));
  EXPECT_FALSE(game.Find("CellBtn"));
  ExpectIncomeFactor(game, 2.5f);
}

}  // namespace

TEST(Runes, PayOnceAndRaiseTheIncomeForGood) { PlayWithRestarts({ClaimAllRunes, FindRunesClaimed}); }

// The 39 reported on top of the 40 make 79, one short of the 80, so a single upgrade must bring
// the dot.
TEST_F(Play, AnUpgradeCompletesTheBuildingRune) {
  // The middle village has 40 of 80.
  EnterGame(Village::Middle, [](server::Context& context) { ReportToRune(context, server::RuneType::Building, 39); });
  RunUntilAnswered();
  EXPECT_FALSE(HasDot(*this, "Task/Rune"));
  Press("Place0/UIProductBuilding/baseInfo/updateBtn");
  RunUntil("the rune has its dot", [&] { return HasDot(*this, "Task/Rune"); });
}

TEST_F(Play, TheHandPointsUntilARuneWasLookedAt) {
  EnterGame();
  OpenRunes(*this);
  EXPECT_TRUE(Find("HandObj"));
  Press("Rune2/AvaterBtn");
  Press("Rune_HDView/button");
  RunUntilGone("Rune_HDView");
  // Leaves the rune page and opens it again, to see that the hand stays away on a fresh visit.
  Press("TaskBtn");
  Press("RuneBtn");
  EXPECT_FALSE(Find("HandObj"));
}

static const DroppedRequest runeRequests[] = {
    {.name = "Claim",
     .request = ProtoBufType::RuneComplete,
     .prepare =
         [](DroppedConnection& game) {
           game.EnterGame(Village::Early,
                          [](server::Context& context) { ReportToRune(context, server::RuneType::Building, 80); });
           OpenRunes(game);
           // Rune5 is further down the list, so it is brought into view beforehand and the send
           // step is the bare press.
           game.Drag("RunePanel/List", {0, 300});
           game.Run(1);
         },
     .send = [](DroppedConnection& game) { game.Press("Rune5/CellBtn"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           // A claim that never arrived must be possible again, and one that did must show as
           // claimed without another press. Both ways end at "1 / 8".
           if (!reachedServer) ClaimRune(game, 5);
           EXPECT_TRUE(game.Find("Rune5/isGetImage"));
           EXPECT_EQ(game.TextOf("Combined/Bar"), "1 / 8");
           ExpectIncomeFactor(game, 2);
         }},
    {.name = "List",
     .request = ProtoBufType::GetRuneInfo,
     .send = [](DroppedConnection& game) { game.EnterGame(Village::New, EightRunesReady); },
     .check = [](DroppedConnection& game, bool) { EXPECT_TRUE(HasDot(game, "Task/Rune")); }},
};
DROPPED_CONNECTIONS(Rune, runeRequests);

}  // namespace TaskWindow
