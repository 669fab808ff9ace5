/*
 * Plays the stage map and the arena from the outside, as a player would: the tests press buttons
 * and tap cells, wait for views to appear or go, and then compare what the client shows with what
 * the server holds. The steps they share, such as opening the map, fighting a stage and closing a
 * reward, come from Battles.h. Tests that span several sessions hand PlayWithRestarts a list of
 * parts, where a later part checks what an earlier one left behind. The table at the end describes
 * requests whose connection breaks, each with its preparation, its trigger and the state expected
 * afterwards.
 */
#include <gmock/gmock.h>

#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Request/UISupervisor.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIArena/ArenaController.h"
#include "client/Scripts/UIScript/UIArena/ArenaResult.h"
#include "client/Scripts/UIScript/UIArena/ArenaStage.h"
#include "client/Scripts/UIScript/UIArena/UIArena.h"
#include "client/Scripts/UIScript/UIPVE/UIPVETypePanelView.h"
#include "client/Scripts/UIScript/UISceneUnlockTalk/SceneUnlockTalkController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorInfo/UISpvsrCharacter.h"
#include "protocol/guide.pb.h"
#include "server/features/Rewards.h"
#include "tables/BattleTables.h"
#include "tables/GeneralTables.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Restarts.h"
#include "tests/client/Scripts/UIScript/UIPVE/Battles.h"

namespace {

using namespace battles;
using testing::HasSubstr;

class Battles : public Play {};

// The result is returned straight after OnServer, so this relies on the callback having run by
// then. It reads the server's own exact count, which the gold checks need because they subtract
// one balance from another.
uint64_t CountOnServer(Play& game, uint32_t item) {
  uint64_t count = 0;
  game.OnServer([&](server::Context& context) { count = context.player.Count(item); });
  return count;
}

// Expects the stage panel to be open, since the picker is entered through its button. The
// character's button is reached through the id instead of a node name, and the id must be one that
// the picker holds, as the result is dereferenced unchecked. Returning only when the picker is
// gone lets the caller press buttons of the panel below.
void PickSupervisor(Play& game, int32_t id) {
  game.Press("AvaterBtn");
  game.RunUntilShown("UISupervisorView");
  Play::Run(1);
  engine::Pointer::Tap(*SupervisorController::Instance().GetUISpvsrCharacterByID(id)->multiFuncBtn->node);
  game.RunUntilGone("UISupervisorView");
}

// Writes the power of the current stage into the client's tables and into the server's, so that
// both sides measure the fight by the same number. The getters hand out const rows, hence the
// cast. The current order must still have a stage: after the last one there is no row to write to.
void SetStagePower(Play& game, int32_t power) {
  const auto set = [&](const QuenmarkConfig::TableConfig& tables) {
    const_cast<QuenmarkConfig::PVEDefine*>(tables.GetPVEByOrder(Pve().GetCurOrder()))->Power = power;
  };
  set(*ConfigHelper::tableConfig);
  game.OnServer([&](server::Context& context) { set(context.tables); });
}

// Changes the server's tables only, so the client learns of the new strength at the earliest
// through the outcome of a fight.
void SetArenaPower(Play& game, int32_t power) {
  game.OnServer([&](server::Context& context) {
    const auto* row = context.tables.GetGeneralByGeneral_Type(QuenmarkConfig::GeneralType::Arena);
    const_cast<QuenmarkConfig::GeneralDefine*>(row)->intList_Arg0[0] = power;
  });
}

// Waits for the fight to start before waiting for its end, or a view that has not opened yet would
// count as one already closed. After 60 rounds of Run(1) it gives up without failing, and the
// caller's next step has to notice that the fight still runs.
void WatchFight(Play& game) {
  game.RunUntilShown("UIPKView");
  for (int seconds = 0; Play::Find("UIPKView") && seconds < 60; ++seconds) Play::Run(1);
}

int32_t Dot(const char* path) { return RedDotController::Instance().GetValue(path); }
// A lifted cloud is expected to stay in the hierarchy and merely be inactive. The child is
// dereferenced unchecked, so the name must exist on the current map.
bool IsCloudThere(const char* name) { return Map().CloudParent->Find(name)->ActiveSelf(); }

}  // namespace

TEST(BattleRestarts, TheFirstStageIsWonOnceAndStaysSo) {
  const auto first = [](Play& game) {
    OpenMap(game, 0);
    EXPECT_TRUE(Play::Find("Content/Hand"));
    EXPECT_EQ(Dot("PVE/Challenge"), 1);
    const int32_t diamonds = Purse().diamond;
    Tap(Cell("Foe1"));
    // The pointing hand belongs to the untouched map and has to go with the first tap.
    EXPECT_FALSE(Play::Find("Content/Hand"));
    PickSupervisor(game, 2);
    EXPECT_EQ(Play::TextOf("PowerAdditionText"), "战力加成:4%");
    game.Press("plotBtn");
    SkipTalk(game);
    game.JumpClock(1);  // a heartbeat, whose gold holds the stage's reward already
    Play::Run(4);
    EXPECT_FALSE(Play::Find("SkipBtn")) << "the first fight is watched to its end";
    WatchFight(game);
    CloseReward(game);
    SkipTalk(game);
    Play::RunUntilAnswered();
    EXPECT_EQ(game.DifferingBalances(), "");
    // The five diamonds are compared only after the closing talk and the server's answer, with the
    // balance read before the fight as the base.
    EXPECT_EQ(Purse().diamond, diamonds + 5);
    EXPECT_EQ(Cell("Foe1").boxType, BoxType::Normal);

    const TokenNum gold = Purse().goldNum;
    Tap(Cell("Gold21"));
    CloseReward(game);
    EXPECT_GT(Purse().goldNum, gold);
    EXPECT_EQ(Cell("Gold21").boxType, BoxType::Normal);
    // Walks back from the gold, so that the session ends on the cell where the next part expects
    // the marker.
    Tap(Cell("Foe1"));
    Play::Run(3);
  };
  const auto second = [](Play& game) {
    // Passing 0 again does not reset the progress: the stage won in the first part still counts,
    // which is why the current order is 2 and not 1.
    OpenMap(game, 0);
    EXPECT_EQ(Pve().GetCurOrder(), 2);
    EXPECT_EQ(Pve().model->spvsrID(), 2);
    EXPECT_EQ(&MarkerCell(), &Cell("Foe1"));
    EXPECT_EQ(Cell("Gold21").boxType, BoxType::Normal);
    EXPECT_EQ(Cell("Foe2").boxType, BoxType::Monster);
    // Winning the first stage lifts the first cloud only, and the new session has to rebuild
    // exactly that state.
    EXPECT_FALSE(IsCloudThere("Cloud1"));
    EXPECT_TRUE(IsCloudThere("Cloud2"));
  };
  PlayWithRestarts({first, second});
}

TEST(BattleRestarts, AStageOnePointTooStrongNeedsABetterSupervisor) {
  // Opening the map with 7 stages cleared makes stage 8 the current one. A failed ASSERT leaves
  // this lambda but not the part that called it, so the steps after the call would still run.
  const auto meetStage = [](Play& game) {
    OpenMap(game, 7);
    ASSERT_EQ(Pve().GetCurOrder(), 8);
    // The supervisor has to be sent before the stage's power is set, because the player's power
    // depends on who is sent. The stage then gets that power plus one, the narrowest margin by
    // which a fight can be lost.
    Pve().OnSpvsrDispatch(2);
    SetStagePower(game, SystemControl::Get<PlayerSystem>()->GetPower() + 1);
    StandAt(0, 2);
    Tap(Cell("Foe1"));
    game.RunUntilShown("UIPVEPanelInfo");
  };
  const auto lose = [&](Play& game) {
    meetStage(game);
    FightStage(game);
    CloseReward(game);
    EXPECT_EQ(Cell("Foe1").boxType, BoxType::Monster);
  };
  const auto win = [&](Play& game) {
    meetStage(game);
    const std::string before = Play::TextOf("selfPowerText");
    // The upgrade happens while the stage panel is open. Its power text must change without the
    // panel being reopened, and the gain has to cover the single missing point for the same stage
    // to be won now.
    NetWorkRequest::UpGradeSupervisor(2);
    game.RunUntilShown("UIShowRewardsView");
    UIManager::Instance().CloseUIForms("UIShowRewardsView");
    game.RunUntilGone("UIShowRewardsView");
    EXPECT_NE(Play::TextOf("selfPowerText"), before);
    FightStage(game);
    CloseReward(game);
    SkipTalk(game);
    EXPECT_EQ(Pve().GetCurOrder(), 9);
    // The client's order has moved from 8 to 9, and the server must agree that 8 was the last
    // stage cleared.
    game.OnServer([](server::Context& context) { EXPECT_EQ(server::LastClearedOrder(context), 8); });
  };
  PlayWithRestarts({lose, win});
}

TEST(BattleRestarts, TheNextChapterBeginsAtItsEntryAlsoAfterQuittingInTheClosingTalk) {
  const auto quitInTheTalk = [](Play& game) {
    OpenMap(game, 6);
    StandAt(2, 15);
    Tap(Cell("Boss14"));
    FightStage(game);
    CloseReward(game);
    // The session ends here, with the closing talk still open. By then the win has to be recorded,
    // as the next part expects the following chapter although nobody finished the talk.
    game.RunUntilShown("UITalkView");
  };
  const auto comeBack = [](Play& game) {
    // The 6 does not take the player back to stage 7: the win of the first part stands, and the
    // second chapter's map comes up. The marker starts in column 0 and the clouds lie over the new
    // map again, from the first to the seventh.
    OpenMap(game, 6);
    EXPECT_EQ(Map().node->name, "MapRiver");
    EXPECT_EQ(MarkerCell().col, 0);
    EXPECT_TRUE(IsCloudThere("Cloud1"));
    EXPECT_TRUE(IsCloudThere("Cloud7"));
  };
  PlayWithRestarts({quitInTheTalk, comeBack});
}

TEST_F(Battles, AChaptersLastStageOpensTheNext) {
  OpenMap(*this, 6);
  StandAt(2, 15);
  Tap(Cell("Boss14"));
  FightStage(*this);
  CloseReward(*this);
  SkipTalk(*this);
  RunUntilShown("UIPVETypePanelView");
  // The cards are judged by their position among the children: the first chapter is passed, the
  // second carries the flag of the current one and the third is still locked. The panel opened by
  // itself after the talk, and behind it the map has already changed.
  const auto cards = Pve().panelView->cellParent->GetAllInChildren<TypePanelCell>();
  EXPECT_TRUE(cards[0]->passCustoms->ActiveSelf());
  EXPECT_TRUE(cards[1]->FlagObj->ActiveSelf());
  EXPECT_TRUE(cards[2]->LockImg->ActiveSelf());
  EXPECT_EQ(Map().node->name, "MapRiver");
  EXPECT_EQ(MarkerCell().col, 0);
}

TEST_F(Battles, MapChaptersAndArenaWorkAfterTheLastStage) {
  OpenMap(*this, 55, Village::Late);
  Pve().OnSpvsrDispatch(102);
  StandAt(2, 15);
  Tap(Cell("Boss14"));
  RunUntilShown("UIPVEPanelInfo");
  const int32_t power = Pve().model->GetCurConfig()->Power;
  // The text check below is worth something only for a number that is shortened when shown, as
  // 288000 becomes 28.8万. The sign 万 stands for ten thousand, so a smaller power could match with
  // its plain digits.
  ASSERT_GT(power, 10000);
  EXPECT_EQ(TextOf("otherPowerText"), "总战力 " + TokenNum(int64_t{power}).TokenCountText());
  FightStage(*this);
  CloseReward(*this);
  SkipTalk(*this);
  RunUntilShown("UIPVETypePanelView");
  // With 55 stages cleared, the fight above was stage 56, the last one. The order still moves on
  // to 57, for which there is no stage, so code that looks up the current stage must cope with
  // finding none. The dot goes out and each chapter counts as passed.
  EXPECT_EQ(Pve().GetCurOrder(), 57);
  EXPECT_EQ(Dot("PVE/Challenge"), 0);
  for (const auto* card : Pve().panelView->cellParent->GetAllInChildren<TypePanelCell>()) {
    EXPECT_TRUE(card->passCustoms->ActiveSelf());
  }
  Drag("UIPVETypePanelView/Panel/Scroll", {0, 400});
  Run(1);
  const engine::Vector2 scrolled = Pve().panelView->cellParent->AnchoredPosition();
  // Makes sure that the drag has moved the list. Otherwise the comparison after reopening would
  // also hold for a panel that jumps back to its top.
  EXPECT_GT(scrolled.y, 200);
  Press("UIPVETypePanelView/Panel/CloseBtn");
  RunUntilGone("UIPVETypePanelView");
  Press("TypeBtn");
  RunUntilShown("UIPVETypePanelView");
  EXPECT_EQ(Pve().panelView->cellParent->AnchoredPosition(), scrolled);
  Press("UIPVETypePanelView/Panel/CloseBtn");
  RunUntilGone("UIPVETypePanelView");
  // The finished map stays usable: a box that was left behind still opens and pays its one ticket.
  const int32_t tickets = Purse().ArenaNum;
  Tap(Cell("Box25"));
  CloseReward(*this);
  EXPECT_EQ(Purse().ArenaNum, tickets + 1);

  Press("UIPVEView/CloseBtn");
  RunUntilGone("UIPVEView");
  StartArenaRun(*this);
  Press("plotBtn");
  Press("SkipBtn");
  RunUntilShown("ArenaResult");
}

TEST_F(Battles, AStoryTalkWaitsUntilTheStageIsOver) {
  OpenMap(*this, 0);
  Tap(Cell("Foe1"));
  Press("plotBtn");
  SkipTalk(*this);
  SceneUnlockTalkController& story = SceneUnlockTalkController::Instance();
  story.model.ResLoadData(protoDef::resGetGuide());  // the first talk is due
  // Asking has a side effect, since CheckTutorial starts the talk as soon as it may. The checks
  // that expect false therefore come first, and the one that expects true ends the test.
  const auto storyBegins = [&] {
    story.CheckTutorial();
    return story.isTalking;
  };
  EXPECT_FALSE(storyBegins()) << "in the fight";
  WatchFight(*this);
  EXPECT_FALSE(storyBegins()) << "before the claim";
  CloseReward(*this);
  EXPECT_FALSE(storyBegins()) << "in the closing talk";
  Run(0.6);
  Press("skipBtn");
  // The monster turns into a normal cell only after the closing talk, and that is the moment from
  // which the story may begin.
  RunUntil("the monster is gone", [] { return Cell("Foe1").boxType == BoxType::Normal; });
  EXPECT_TRUE(storyBegins());
}

TEST_F(Battles, AMonsterWaitsForTheCommittee) {
  OpenMap(*this, 49);
  StandAt(2, 2);
  Tap(Cell("Foe1"));
  // Gives the panel time to open, so that its absence means a refusal and not merely a tap that
  // has not been handled yet.
  Run(0.5);
  EXPECT_FALSE(Find("UIPVEPanelInfo"));
  EXPECT_EQ(TextOf("RemindMessage"), "请先升级部落");
}

TEST_F(Battles, ThePaidCellTakesItsDiamondsOnceAndGivesTheGoldShown) {
  OpenMap(*this, 6);
  StandAt(0, 11);
  Tap(Cell("Pile26"));
  RunUntilShown("UIPVERewardView");
  // The offer is computed before the purchase for the same 30 * 60 that the view uses, and the
  // view must show the same text.
  const TokenNum offer = Buildings().GetCurPBGold(30 * 60);
  EXPECT_EQ(TextOf("Profit"), offer.TokenCountText());
  const int32_t diamonds = Purse().diamond;
  const uint64_t gold = CountOnServer(*this, server::Player::Gold);
  // The second tap follows at once, while the first may still be under way. Together they may cost
  // 20 diamonds and not 40, and bring the gold once.
  Press("AdBtn");
  engine::Pointer::Tap(*Find("AdBtn"));
  CloseReward(*this);
  EXPECT_EQ(Purse().diamond, diamonds - 20);
  // The gain is compared in its shortened form, because that is the promise the view made: digits
  // which the text drops may differ.
  EXPECT_EQ(TokenNum(CountOnServer(*this, server::Player::Gold) - gold).TokenCountText(), offer.TokenCountText());
  // Once paid for, the cell is an ordinary one. The marker walks onto it, where an unpaid cell
  // would have opened the offer again.
  Tap(Cell("Pile26"));
  Run(1);
  EXPECT_EQ(&MarkerCell(), &Cell("Pile26"));
}

TEST_F(Battles, AnArenaRunPaysThePrizeShownOrLosesItAll) {
  EnterMeadow(*this, 7);
  const uint64_t gold = CountOnServer(*this, server::Player::Gold);
  const int32_t tickets = Purse().ArenaNum;
  StartArenaRun(*this);
  // The stake is already spent at this point, so the panel must offer no way to back out.
  EXPECT_FALSE(Find("UIPVEPanelInfo/Panel/CloseBtn"));
  Press("plotBtn");
  WatchFight(*this);
  CloseReward(*this);
  EXPECT_THAT(TextOf("nextRewardCoin"), HasSubstr("28.8万"));
  Press("ContinueBtn");
  Press("SkipBtn");
  CloseReward(*this);
  EXPECT_EQ(TextOf("ArenaResult/Panel/TitleBg"), "2连胜！");
  EXPECT_THAT(TextOf("getRewardCoin"), HasSubstr("28.8万"));
  Press("ExitBtn");
  CloseReward(*this);
  // The stake of 200000 is taken at the start and the prize for two wins is 288000, which leaves
  // the player 88000 richer. The run costs one ticket, however many fights it has.
  EXPECT_EQ(CountOnServer(*this, server::Player::Gold), gold - 200000 + 288000);
  EXPECT_EQ(Purse().ArenaNum, tickets - 1);
  EXPECT_EQ(DifferingBalances(), "");

  StartArenaRun(*this);
  EXPECT_EQ(ArenaController::Instance().UIArena->WinCount->Text(), "最高连胜 2");
  Press("plotBtn");
  Press("SkipBtn");
  CloseReward(*this);
  // The enemy becomes overwhelming only after a first win, so that there is a prize to lose. The
  // second run then ends without a result window and without pay: its stake brings the total to
  // 400000 spent against 288000 won, 112000 less than at the start.
  SetArenaPower(*this, 1000000);
  Press("ContinueBtn");
  Press("SkipBtn");
  CloseReward(*this);
  EXPECT_FALSE(Find("ArenaResult"));
  EXPECT_EQ(CountOnServer(*this, server::Player::Gold), gold - 400000 + 288000);
}

TEST(BattleRestarts, AnArenaRunThatWasBrokenOffIsPaidQuietlyAtTheNextVisit) {
  const auto breakOff = [](Play& game) {
    EnterMeadow(game, 7);
    StartArenaRun(game);
    game.Press("plotBtn");
    game.Press("SkipBtn");
    // Without this wait the session could end before the server has answered the fight, and there
    // would be no win to pay for later.
    game.RunUntilAnswered();
  };
  const auto comeBack = [](Play& game) {
    EnterMeadow(game, 7);
    const uint64_t gold = CountOnServer(game, server::Player::Gold);
    game.Press("ArenaBtn");
    game.RunUntilShown("UIArena");
    game.RunUntilAnswered();
    // One win is worth 240000, that is 1.2 times the stake of 200000, and a second win would make
    // it 288000. The prize arrives by merely opening the arena, with equal balances on both sides
    // and no pop-up.
    EXPECT_EQ(CountOnServer(game, server::Player::Gold), gold + 240'000);
    EXPECT_EQ(game.DifferingBalances(), "");
    EXPECT_FALSE(Play::Find("UIShowRewardsView"));

    // Shows the result window with made-up data, because 2400000000 is above 2147483647, the
    // largest 32-bit signed value. The sign 亿 stands for a hundred million, so an amount that got
    // through intact reads 24亿.
    const TokenNum prize = int64_t{2'400'000'000};
    UIManager::Instance().ShowUIForms("ArenaResult", ArenaResultData{2'400'000'000, prize, prize, 0});
    game.Press("ExitBtn");
    game.RunUntilShown("UIShowRewardsView");
    EXPECT_EQ(Play::TextOf("numberTxt"), "24亿");
    CloseReward(game);
  };
  PlayWithRestarts({breakOff, comeBack});
}

TEST_F(Battles, TheArenaOrdersItsCardsAndAsksForStakeAndTicket) {
  EnterGame(Village::Middle, [](server::Context& context) {
    context.player.items[server::Player::GDP] = 5000000;
    // Leaves the player 1000 short of the stake of Arena[2], the entry whose card comes first, and
    // without tickets. Both obstacles exist from the start, so the messages below show which one
    // is checked first.
    context.player.items[server::Player::Gold] = static_cast<uint64_t>(context.tables.Arena[2].ConsumeCoin) - 1000;
    context.player.items[7003] = 0;
  });
  UIManager::Instance().ShowUIForms("UIArena");
  std::string order;
  for (const auto* card : ArenaController::Instance().UIArena->ContentTrans->GetAllInChildren<ArenaStage>()) {
    const auto& stages = ConfigHelper::tableConfig->Arena;
    // Finds the id through the name on the card, which therefore has to match a table entry. An x
    // marks a masked card, so 34x5x6x7x12 reads as 3 open, 4 to 7 masked, then 1 and 2 open.
    order += std::to_string(std::ranges::find(stages, card->Name->Text(), &QuenmarkConfig::ArenaDefine::Name)->Id);
    order += card->MaskGo->ActiveSelf() ? "x" : "";
  }
  EXPECT_EQ(order, "34x5x6x7x12");
  const auto pressFirstCard = [&] {
    Run(4);  // the last toast fades
    const engine::Node& card = *ArenaController::Instance().UIArena->ContentTrans->Child(0);
    engine::Pointer::Tap(*card.Get<ArenaStage>()->StartChallengeBtn->node);
    Run(0.2);
    return TextOf("RemindMessage");
  };
  EXPECT_THAT(pressFirstCard(), HasSubstr("金币不够"));
  // The 1000 that was missing makes the gold exactly enough, which shows that a balance equal to
  // the stake is accepted. SendCoin passes the new amount on to the client, and the complaint
  // moves on to the ticket.
  OnServer([](server::Context& context) {
    Give(context, server::Player::Gold, 1000);
    SendCoin(context);
  });
  EXPECT_THAT(pressFirstCard(), HasSubstr("没有竞技券"));
  EXPECT_EQ(Dot("PVE/Arena"), 0);
}

static void EnterArenaRun(DroppedConnection& game) {
  EnterMeadow(game, 7);
  StartArenaRun(game);
}

// Ignores whether the request reached the server, because the outcome must be the same: no stage
// is left in the saved run and the client counts no challenges. A run that was started or won
// before the break has to be closed by then.
static void ExpectNoOpenRun(DroppedConnection& game, bool) {
  game.OnServer([](server::Context& context) { EXPECT_EQ(context.player.Save()["arena"]["run"]["stage"], 0); });
  EXPECT_EQ(ArenaController::Instance().ChallengeTimes, 0);
}

// For each request, prepare leads up to the button, send presses it, and check is told whether the
// server had received the request before the connection broke. A lost answer must count as done
// and a lost request as never sent: PveChallenge expects order 2 in the first case and 1 in the
// second. Where refused is given, it shows that the player can simply try again.
static const DroppedRequest battleRequests[] = {
    {.name = "PveChallenge",
     .request = ProtoBufType::PveChallenge,
     .prepare =
         [](DroppedConnection& game) {
           OpenMap(game, 0);
           Tap(Cell("Foe1"));
         },
     .send = [](DroppedConnection& game) { game.Press("plotBtn"); },
     .check =
         [](DroppedConnection&, bool reachedServer) {
           EXPECT_EQ(Pve().GetCurOrder(), reachedServer ? 2 : 1);
           EXPECT_EQ(Cell("Foe1").boxType, reachedServer ? BoxType::Normal : BoxType::Monster);
         }},
    {.name = "PveReward",
     .request = ProtoBufType::PveReward,
     .prepare =
         [](DroppedConnection& game) {
           OpenMap(game, 6);
           StandAt(0, 11);
           Tap(Cell("Pile26"));
         },
     .send = [](DroppedConnection& game) { game.Press("AdBtn"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           game.RunUntilGone("UIPVERewardView");
           EXPECT_EQ(Cell("Pile26").boxType, reachedServer ? BoxType::Normal : BoxType::AlotGold);
         },
     .refused =
         [](DroppedConnection& game) {
           game.Press("AdBtn");
           game.RunUntilGone("UIPVERewardView");
           EXPECT_EQ(Cell("Pile26").boxType, BoxType::Normal);
         }},
    {.name = "ArenaStart",
     .request = ProtoBufType::ArenaStart,
     .prepare =
         [](DroppedConnection& game) {
           EnterMeadow(game, 7);
           game.Press("ArenaBtn");
         },
     .send = [](DroppedConnection& game) { game.Press("StartChallengeBtn"); },
     .check = ExpectNoOpenRun},
    {.name = "ArenaChallenge",
     .request = ProtoBufType::ArenaChallenge,
     .prepare = EnterArenaRun,
     .send = [](DroppedConnection& game) { game.Press("plotBtn"); },
     .check = ExpectNoOpenRun},
    {.name = "ArenaSettle",
     .request = ProtoBufType::ArenaSettle,
     .prepare =
         [](DroppedConnection& game) {
           EnterArenaRun(game);
           game.Press("plotBtn");
           game.Press("SkipBtn");
           CloseReward(game);
         },
     .send = [](DroppedConnection& game) { game.Press("ExitBtn"); },
     .check = ExpectNoOpenRun},
};
DROPPED_CONNECTIONS(Battles, battleRequests);
