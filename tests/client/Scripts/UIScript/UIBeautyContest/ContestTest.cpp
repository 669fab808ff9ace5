/*
 * Plays beauty contests against the local server and checks popularity, rivals, entries, rewards
 * and red dots on the client. The tests set up a village with EnterStages, start a match and then
 * cheer, give gifts, shoot or fill the bar, reading the shared model through Match() and the
 * balances through Holdings(). Many expected numbers are sums that start from 100 popularity, 100
 * diamonds and three entries. The table at the end repeats the contest's requests over a dropped
 * connection.
 */
#include <algorithm>
#include <map>

#include "client/Screen.h"
#include "client/Scripts/DataStructure/PlayerData.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/UIScript/UIBeautyContest/BeautyContestController.h"
#include "client/Scripts/UIScript/UIBeautyContest/Combo/ComboController.h"
#include "client/Scripts/UIScript/UIItem/UIItem.h"
#include "client/Scripts/UIScript/UISceneUnlockTalk/SceneUnlockTalkController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Pointer.h"
#include "protocol/beautyContest.pb.h"
#include "server/features/UIBeautyContest.h"
#include "server/features/UISupervisor.h"
#include "server/player/Feature.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Restarts.h"
#include "tests/client/Scripts/UIScript/UIBeautyContest/Contest.h"

namespace {

using namespace contest;

constexpr int32_t rose = 3002;

PlayerData& Holdings() { return *NetWorkRespond::CachePlayerData(); }
int32_t EntriesDot() { return RedDotController::Instance().GetValue("Mano/Contest/Entries"); }
int32_t HiddenDot() { return RedDotController::Instance().GetValue("Mano/Contest/Hidden"); }
bool TalksWait() { return SceneUnlockTalkController::Instance().isContestRunning; }
bool IsOn(const std::string& button) { return Play::Find(button)->Get<engine::Button>()->Interactable(); }

// The hand's picture is larger than the spot it points at, so the fingertip is tested and not the
// middle. For a picture of 100 by 100 it lies at (-8, 38) in local coordinates, and World()
// carries that point to where the button's rectangle is measured.
bool HandPointsAt(const std::string& button) {
  const engine::Node& picture = *Play::Find("HandObj")->Child(0);
  const engine::Rect shape = picture.LocalRect();
  const engine::Vector2 fingertip{-0.08f * shape.width, 0.38f * shape.height};
  return Play::Find(button)->WorldRect().Contains(picture.World() * fingertip);
}

// The item's number decides where it is kept: 1002 is the diamonds, numbers above 3000 are gifts
// such as the rose, and the rest are taken as pieces. A piece has to belong to a supervisor,
// because the result of the lookup is used unchecked.
int32_t Held(int32_t item) {
  if (item == 1002) return Holdings().diamond;
  if (item > 3000) return Holdings().PopularityItemDic[item];
  return SupervisorController::Instance().GetSupervisorByPieceID(item)->PieceNum;
}

void GiveRoses(server::Context& context) { context.player.items[rose] = 2; }

// Starts three matches on the server without settling them, which spends the day's three entries
// before the client asks for its state.
void UseUpEntries(server::Context& context) {
  protoDef::startBeautyContest start;
  start.set_stage(1);
  for (int entry = 0; entry < 3; ++entry) context.Answer(start);
}

// Shows that a match is really running, which matters after a pause or an earlier match that ended
// in an unusual way.
void ExpectRivalsToMove(Play& game) {
  const std::vector<int32_t> before = Match().AISliders;
  game.RunUntil("a rival has gained", [&] { return Match().AISliders != before; });
}

using BeautyContest = Play;

// Holds right after the won match and again after the restart: one of three entries is spent and
// one win is counted.
void ExpectOneWin() {
  EXPECT_EQ(EntriesDot(), 2);
  EXPECT_EQ(Play::TextOf("Wins/Text"), "1/10");
}

void WinByCheering(Play& game) {
  EnterStages(game);
  EXPECT_EQ(EntriesDot(), 3);
  engine::Pointer::Tap(*game.Find("Stage2/enrollBtn"));
  game.Run(0.5);
  EXPECT_FALSE(game.Find("UIBeautyParticipateView")) << "stage 2 is locked";

  StartMatch(game);
  EXPECT_TRUE(TalksWait());
  // Cheers one tap at a time, so that it stops as soon as a reward is pending. The limit of 250
  // taps of 0.15 seconds ends the loop after 37.5 seconds of play at the latest.
  for (int taps = 0; taps < 250 && !Balances::IsRewardPending(); ++taps) Cheer(game, 1);
  game.RunUntilShown("UIBeautyResultView");
  EXPECT_EQ(game.TextOf("rankTxt"), "1");
  // The sums are taken before the claim, while the balances are still the old ones. With 100
  // diamonds held and 10 on the cell, 110 are expected afterwards.
  std::map<int32_t, int32_t> expected;
  for (const UIItem* cell : game.Find("signInPool")->GetAllInChildren<UIItem>()) {
    expected[cell->Data.ItemID] = Held(cell->Data.ItemID) + cell->Data.ItemNumber;
  }
  EXPECT_EQ(expected.size(), 3u) << "diamonds, a gift and pieces";
  // The talks are held back until the reward is claimed and not just until the match is over.
  EXPECT_TRUE(TalksWait());

  ClaimResult(game);
  for (const auto& [item, count] : expected) EXPECT_EQ(Held(item), count) << item;
  EXPECT_EQ(game.DifferingBalances(), "");
  EXPECT_FALSE(TalksWait());
  ExpectOneWin();
}

void LoseByDoingNothing(Play& game) {
  EnterStages(game);
  // The win of the part before has to have survived the restart.
  ExpectOneWin();
  StartMatch(game);
  // Without a tap the player keeps the 100 it started with, which is last among four.
  game.Run(44);
  game.RunUntilShown("UIBeautyResultView");
  EXPECT_EQ(game.TextOf("rankTxt"), "4");
  EXPECT_EQ(game.TextOf("finalPopValue"), "100");
}

// The order matters, because the second part expects the win of the first.
TEST(BeautyContestRestart, CheeringWinsAndDoingNothingLoses) { PlayWithRestarts({WinByCheering, LoseByDoingNothing}); }

TEST_F(BeautyContest, AComboLightsAGunWhoseShotsMovePopularity) {
  EnterStages(*this);
  StartMatch(*this);
  EXPECT_TRUE(HandPointsAt("supportBtn"));
  Cheer(*this, 14);
  EXPECT_FALSE(IsOn("Bubbles/Gun"));
  Run(1.1);
  Cheer(*this, 14);
  EXPECT_FALSE(IsOn("Bubbles/Gun")) << "the gap has broken the combo";
  // This is the fifteenth tap since the gap, and it lights the gun. Popularity counts taps of both
  // combos, 100 + 14 + 14 + 1 = 129, and the press right after it adds nothing.
  Press("supportBtn");
  Press("supportBtn");
  EXPECT_EQ(Match().player.Popularity, 129) << "the second tap came too soon";
  EXPECT_TRUE(IsOn("Bubbles/Gun"));
  EXPECT_FALSE(IsOn("Petals/Gun"));
  EXPECT_TRUE(HandPointsAt("Bubbles/Gun"));

  Press("Bubbles/Gun");
  RunUntil("the gun is ready", [] { return Find("fireBtn") && IsOn("fireBtn"); });
  EXPECT_FALSE(Find("HandObj") || Find("supportBtn"));
  BeautyContestController::Instance().SetGamePause(true);  // so that only the shots change the rivals
  std::vector<int32_t> rivals = Match().AIPreSliders;
  Press("leftBtn");
  Press("fireBtn");
  // The shot takes 2 from the rival at index 2 and gives them to the player, 129 + 2 = 131, while
  // the others stay as they were.
  rivals[2] -= 2;
  EXPECT_EQ(Match().AIPreSliders, rivals);
  EXPECT_EQ(Match().player.Popularity, 131);

  Run(0.2);
  // This rival has less than a shot takes, so only 1 moves: the rival ends at 0 and the player at
  // 131 + 1 = 132.
  Match().AIBeautyList[0].Popularity = 1;
  Press("rightBtn");
  Press("fireBtn");
  EXPECT_EQ(Match().AIPreSliders[0], 0);
  EXPECT_EQ(Match().player.Popularity, 132) << "no more than the rival had";
  RunUntilShown("supportBtn");
  // The gun has been used up and needs a new combo.
  EXPECT_FALSE(IsOn("Bubbles/Gun"));
}

TEST_F(BeautyContest, GiftsAndBoostsAddToTheSkinsBonus) {
  EnterStages(*this, GiveRoses);
  SupervisorController& roster = SupervisorController::Instance();
  roster.supervisorModel->SetSkin(*roster.GetSupervisor(2), 23);
  StartMatch(*this);
  Cheer(*this, 1);
  // The skin raises the start from 100 to 120, and the tap adds 1.
  EXPECT_EQ(TextOf("playerSlider/Text"), "121");

  Press("presentBtn");
  Press("UIPresentView/Panel/CloseBtn");
  Press("presentBtn");
  Press("Gift1");  // the player has none
  // The slow answer leaves time for three taps on the same gift. Only one may be sent, so one of
  // two roses is left and popularity grows once, 121 + 10 = 131.
  local->server->Delay(0.3);
  for (int tap = 0; tap < 3; ++tap) engine::Pointer::Tap(*Find("Gift2"));
  RunUntilGone("UIPresentView");
  local->server->Delay(0);
  EXPECT_EQ(Held(rose), 1);
  EXPECT_EQ(Match().player.Popularity, 131);

  // Now the answer is slower than the player, who has closed the gifts and opened the boosts
  // before it comes. It still counts, 131 + 10 = 141, but must not end the pause.
  local->server->Delay(1.5);
  Press("presentBtn");
  Press("Gift2");
  Press("UIPresentView/Panel/CloseBtn");
  Press("bottomPanel/adsBtn");
  Run(1.5);
  local->server->Delay(0);
  EXPECT_EQ(Match().player.Popularity, 141);
  EXPECT_FALSE(Screen::FindPressable("supportBtn")) << "the gift's late answer has bared the paused match";
  // Clock and rivals are noted during the pause and have to be the same three seconds later.
  const std::string clock = TextOf("timerText");
  const std::vector<int32_t> rivals = Match().AIPreSliders;
  Run(3);
  EXPECT_EQ(TextOf("timerText"), clock);
  EXPECT_EQ(Match().AIPreSliders, rivals);
  Press("diamondBtn");
  Press("bottomPanel/adsBtn");
  Press("UIBeautyContestAds/Panel/adsBtn");
  RunUntilAnswered();
  // The two boosts add 40 together, 141 + 40 = 181, and cost 10 diamonds in all. After both of
  // them the button is off.
  EXPECT_EQ(Match().player.Popularity, 181);
  EXPECT_EQ(Holdings().diamond, 90);
  EXPECT_FALSE(IsOn("bottomPanel/adsBtn"));
  ExpectRivalsToMove(*this);
}

TEST_F(BeautyContest, TooFewDiamondsLeadToTheStoreWhileTheMatchWaits) {
  // A boost costs 10 diamonds, so 9 is just too few.
  EnterStages(*this, [](server::Context& context) { context.player.items[server::Player::Diamond] = 9; });
  StartMatch(*this);
  Press("bottomPanel/adsBtn");
  Press("UIBeautyContestAds/Panel/diamondBtn");
  Press("UIStoreView/Panel/CloseBtn");
  RunUntilGone("UIStoreView");
  // Closing the store leads back to the boost dialog, which keeps the match paused until it is
  // closed too.
  EXPECT_TRUE(BeautyContestController::Instance().IsPausing);
  EXPECT_EQ(Match().player.Popularity, 100);
  Press("UIBeautyContestAds/Panel/CloseBtn");
  ExpectRivalsToMove(*this);
}

TEST_F(BeautyContest, RivalsStopAtTheirCapAndATieGoesToThePlayer) {
  EnterStages(*this);
  StartMatch(*this);
  Supervisor& rival = Match().AIBeautyList[1];
  BeautyContestController::Instance().AddPresentPop(1000, true, &rival);
  // Of the 1000 added only as much counts as fits under the cap of 595.
  EXPECT_EQ(rival.Popularity, 595);
  // One point below the rival makes the player second, and the same 595 makes it first, so only a
  // rival with more ranks ahead.
  Match().player.Popularity = 594;
  EXPECT_EQ(Match().GetRank(), 2);
  Match().player.Popularity = 595;
  EXPECT_EQ(Match().GetRank(), 1);
}

TEST_F(BeautyContest, ABarThatFillsDuringThePauseClosesTheBoostDialog) {
  EnterStages(*this);
  StartMatch(*this);
  Press("bottomPanel/adsBtn");
  FillBar();
  ClaimResult(*this);
  EXPECT_FALSE(Find("UIBeautyContestAds"));
  // The pause must not be carried over from the match that ended under the dialog.
  StartMatch(*this);
  ExpectRivalsToMove(*this);
}

TEST_F(BeautyContest, ALevelUpWaitsForTheClaim) {
  EnterStages(*this);
  StartMatch(*this);
  FillBar();
  RunUntilShown("UIBeautyResultView");
  OnServer([](server::Context& context) { server::GiveSupervisor(context, 9); });
  Run(1);
  // The server has already given the supervisor, but the client holds the news back while the
  // result is shown.
  EXPECT_FALSE(SupervisorController::Instance().GetSupervisor(9)->Owned());
  Press("getRewardBtn");
  // Checked right after the press without running on, so the claim itself has to let the news
  // through.
  EXPECT_TRUE(SupervisorController::Instance().GetSupervisor(9)->Owned());
  Press("sureBtn");
}

TEST_F(BeautyContest, TwoEntriesCanBeBoughtAndTheNextDayBringsThree) {
  EnterStages(*this, UseUpEntries);
  // An entry costs 30: 100 - 30 = 70, the win makes 80, and 80 - 30 = 50. The third time there is
  // nothing left to buy.
  for (const int32_t diamonds : {70, 50}) {  // each win pays 10
    Press("Stage1/enrollBtn");
    EXPECT_FALSE(Find("joinBtn"));
    Press("UIBeautyParticipateView/adsBtn");
    Join(*this);
    EXPECT_EQ(Holdings().diamond, diamonds);
    FillBar();
    ClaimResult(*this);
  }
  Press("Stage1/enrollBtn");
  EXPECT_TRUE(Find("countZeroView"));
  EXPECT_FALSE(IsOn("joinBtn"));

  // The form stays open over midnight and has to notice the new entries by itself.
  JumpToNextDay();
  RunUntilGone("countZeroView");
  EXPECT_TRUE(IsOn("joinBtn"));
  EXPECT_EQ(EntriesDot(), 3);
}

TEST_F(BeautyContest, WithoutASupervisorNobodyCanJoin) {
  EnterGame(Village::New, [](server::Context& context) { context.player.items[server::Player::GDP] = 24000; });
  Press("ManoBtn");
  Press("Stage1/enrollBtn");
  // The new day refreshes the open form, which must not bring the button to someone who has nobody
  // to enter.
  JumpToNextDay();
  Run(1);
  RunUntilAnswered();
  EXPECT_EQ(TextOf("Count/Text"), "0/12");
  EXPECT_FALSE(Find("joinBtn"));
}

TEST_F(BeautyContest, TheChosenCardIsEnteredAndNeverMeetsItself) {
  EnterStages(*this, [](server::Context& context) { server::SetSupervisorLevel(context, 5, 2); });
  Press("Stage1/enrollBtn");
  EXPECT_TRUE(Find("Card1/checkMarkTxt"));
  // Supervisor 5 is on the first card and already chosen, so the press on the second card switches
  // to supervisor 2. The third card changes nothing.
  EXPECT_EQ(TextOf("Card1/beautyPop"), "130");
  Press("Card2");
  Press("Card3");  // not owned
  EXPECT_FALSE(Find("Card1/checkMarkTxt"));
  Join(*this);
  EXPECT_EQ(Match().player.ID, 2);
  // The draw is random, so a single one could miss the player's supervisor by chance.
  for (int draw = 0; draw < 20; ++draw) {
    Match().GetRandomBeauties(2, 3);
    EXPECT_EQ(std::ranges::count(Match().AIBeautyList, 2, &Supervisor::ID), 0);
  }
}

TEST_F(BeautyContest, TheTenthWinBringsTheHiddenSupervisor) {
  EnterStages(*this, [](server::Context& context) { server::SetContestWins(context, 9); });
  Press("hiddenBtn");
  EXPECT_EQ(TextOf("lockState"), "未解锁");
  EXPECT_FALSE(IsOn("gainBtn"));
  Press("spvsrInfo/Panel/CloseBtn");
  StartMatch(*this);
  FillBar();
  ClaimResult(*this);
  EXPECT_EQ(HiddenDot(), 1);

  Press("hiddenBtn");
  EXPECT_EQ(TextOf("lockState"), "已解锁");
  Press("gainBtn");
  Press("sureBtn");
  RunUntilGone("hiddenBtn");
  EXPECT_EQ(HiddenDot(), 0);
  Press("Stage1/enrollBtn");
  // The hidden supervisor counts as one more in the roster, 13 and not 12, and stands on the first
  // card.
  EXPECT_EQ(TextOf("Count/Text"), "2/13");
  EXPECT_EQ(TextOf("Card1/spvsrName"), SupervisorController::Instance().GetSupervisor(101)->Name);
}

TEST_F(BeautyContest, ARefusedSettlementLeadsBackToTheStages) {
  EnterStages(*this);
  StartMatch(*this);
  BeautyContestController::Instance().SetStage(2);  // not the open match
  FillBar();
  RunUntilGone("UIBeautyContestView");
  RunUntilAnswered();
  // Nothing of the refused match may linger: a pending reward or waiting talks would hold up the
  // game from here on.
  EXPECT_FALSE(Find("UIBeautyResultView") || Balances::IsRewardPending() || TalksWait());
  // The entry remains spent, although the match brought no result.
  EXPECT_EQ(EntriesDot(), 2);
  StartMatch(*this);
  ExpectRivalsToMove(*this);
}

TEST_F(BeautyContest, AGiftStaysSpentWhenAnOlderTotalArrives) {
  EnterStages(*this, GiveRoses);
  StartMatch(*this);
  Press("presentBtn");
  Run(1);
  // The total is asked for before the gift is sent, so it still says two roses. Its late answer
  // must not give the spent one back.
  local->server->Delay(0.5);
  Balances::ReadAgain();
  Run(0.1);
  Press("Gift2");
  RunUntilGone("UIPresentView");
  RunUntilAnswered();
  EXPECT_EQ(Held(rose), 1);
}

void OpenParticipation(Play& game, const Play::ServerCall& change = {}) {
  EnterStages(game, change);
  game.Press("Stage1/enrollBtn");
}

const DroppedRequest contestRequests[] = {
    {.name = "Start",
     .request = ProtoBufType::StartBeautyContest,
     .prepare = [](DroppedConnection& game) { OpenParticipation(game); },
     .send = [](DroppedConnection& game) { game.Press("joinBtn"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           // The entry is gone only if the server started the match, but joining has to work in
           // both cases.
           EXPECT_EQ(EntriesDot(), reachedServer ? 2 : 3);
           EXPECT_FALSE(TalksWait());
           Join(game);
         }},
    {.name = "BoughtEntry",
     .request = ProtoBufType::BeautyAd,
     .prepare = [](DroppedConnection& game) { OpenParticipation(game, UseUpEntries); },
     .send = [](DroppedConnection& game) { game.Press("UIBeautyParticipateView/adsBtn"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           // A second press is needed only if the first was lost. Either way one entry is paid
           // for, 100 - 30 = 70.
           if (!reachedServer) game.Press("UIBeautyParticipateView/adsBtn");
           Join(game);
           EXPECT_EQ(Holdings().diamond, 70);
         }},
    {.name = "Gift",
     .request = ProtoBufType::BeautySendGift,
     .prepare =
         [](DroppedConnection& game) {
           EnterStages(game, GiveRoses);
           StartMatch(game);
           game.Press("presentBtn");
         },
     .send = [](DroppedConnection& game) { game.Press("Gift2"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           // Sends another rose after the drop. If the first arrived too, both are spent,
           // otherwise one of the two is left.
           game.Press("Gift2");
           game.RunUntilGone("UIPresentView");
           EXPECT_EQ(Held(rose), reachedServer ? 0 : 1);
         }},
    {.name = "Settlement",
     .request = ProtoBufType::SettleBeautyContest,
     .prepare =
         [](DroppedConnection& game) {
           EnterStages(game);
           StartMatch(game);
         },
     .send = [](DroppedConnection&) { FillBar(); },
     .check =
         [](DroppedConnection& game, bool) {
           ClaimResult(game);
           // The win is paid and counted exactly once, 100 + 10 = 110, however far the first
           // settlement came.
           EXPECT_EQ(Holdings().diamond, 110);
           EXPECT_EQ(game.TextOf("Wins/Text"), "1/10");
           StartMatch(game);
           ExpectRivalsToMove(game);
         }},
    {.name = "HiddenReward",
     .request = ProtoBufType::BeautyHideReward,
     .prepare =
         [](DroppedConnection& game) {
           EnterStages(game, [](server::Context& context) { server::SetContestWins(context, 12); });
           game.Press("hiddenBtn");
         },
     .send = [](DroppedConnection& game) { game.Press("gainBtn"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           // A dropped claim closes the panel, while a refused one below leaves it open for
           // another try.
           EXPECT_FALSE(game.Find("spvsrInfo"));
           EXPECT_EQ(HiddenDot(), reachedServer ? 0 : 1);
           EXPECT_EQ(SupervisorController::Instance().GetSupervisor(101)->Owned(), reachedServer);
         },
     .refused =
         [](DroppedConnection& game) {
           EXPECT_TRUE(game.Find("spvsrInfo"));
           game.Press("gainBtn");
           game.RunUntilGone("spvsrInfo");
         }},
};

}  // namespace

DROPPED_CONNECTIONS(BeautyContest, contestRequests);
