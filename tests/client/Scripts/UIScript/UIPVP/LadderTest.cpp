/*
 * Tests the ladder through its windows: fights against rivals, the daily challenges, milestones,
 * the ranking and the end of a season. The steps come from Ladder.h, and the tests compare the
 * client's season data with the texts on screen. Several of them move the clock to just before or
 * just after the season's end, because what is open at that moment decides what the player may
 * see. The table at the end covers requests whose connection breaks.
 */
#include "client/Scripts/Network/Request/UIPVP.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "client/Scripts/UIScript/UIMenu/UIMenu.h"
#include "client/Scripts/UIScript/UIPVP/PVPChallengeController.h"
#include "client/Scripts/UIScript/UIPVP/UIPVPChallenge.h"
#include "client/Scripts/UIScript/UIPVP/UIPVPRank.h"
#include "server/player/Feature.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Restarts.h"
#include "tests/client/Scripts/UIScript/UIPVP/Ladder.h"
#include "tests/client/Toasts.h"

namespace {

using Ladder = Play;

uint32_t LadderPoints() { return Season().PVPInfo.integral(); }
int32_t DiamondsHeld() { return SystemControl::Get<PlayerSystem>()->GetDiamond(); }
bool IsLadderDotLit() {
  // Asks for the state in the hierarchy, so a sign below a hidden parent does not count as lit.
  return MenuController::Instance().menuView->PVPBtn->node->FindDeep("Sign")->ActiveInHierarchy();
}

// The title node is the proof of victory or defeat and has to be looked for before the result is
// closed.
void FightAndCloseResult(Play& game, const std::string& button, const std::string& title) {
  ladder::Fight(game, button);
  game.RunUntilShown(title);
  battles::CloseReward(game);
}

TEST_F(Ladder, FightsChangePointsUntilNoChallengeIsLeftAndOneIsBought) {
  ladder::Enter(*this, 130);
  // Read after entering, because the visit itself may already have cost some of the 130 points.
  const uint32_t start = LadderPoints();
  EXPECT_TRUE(IsLadderDotLit());
  ladder::SeeRivals(*this);
  FightAndCloseResult(*this, "Rival3/pkBtn", "charmCityFailureTitle");
  EXPECT_EQ(LadderPoints(), start - 5);
  for (int i = 0; i < 4; ++i) FightAndCloseResult(*this, "Rival1/pkBtn", "charmCitySuccessTitle");
  // The defeat cost 5 points and the four wins brought 10 each, which makes 35. These five fights
  // use up the day's challenges, and the dot goes out with the last one.
  EXPECT_EQ(LadderPoints(), start + 35);
  EXPECT_EQ(TextOf("challengeNumTxt"), "今日还能挑战0次");
  EXPECT_FALSE(IsLadderDotLit());
  Press("Rival1/pkBtn");
  Run(1);
  EXPECT_FALSE(Find("UIPKView"));

  const int32_t diamonds = DiamondsHeld();
  Press("addChallengeNumBtn");
  RunUntil("the challenge is bought", [] { return TextOf("challengeNumTxt") == "今日还能挑战1次"; });
  EXPECT_EQ(DiamondsHeld(), diamonds - 20);
  // Fetching the challenge info again must not make the button usable while the window stays open.
  NetWorkRequest::PVPGetChallengeInfo();
  RunUntilAnswered();
  EXPECT_FALSE(Find("addChallengeNumBtn")->Get<MyButton>()->selfInteractable) << "until the window is shown again";
  FightAndCloseResult(*this, "Rival2/pkBtn", "charmCitySuccessTitle");

  JumpToNextDay();
  RunUntil("the new day's challenges light the dot", IsLadderDotLit);
  FightAndCloseResult(*this, "Rival1/pkBtn", "charmCitySuccessTitle");
  Press("UIPVPChallenge/closeBtn");
  RunUntilShown("Stage2/btnChallage");
  // After the 35 points above, the win over Rival2 brought 20 and the one over Rival1 on the new
  // day 10, together 65. Of the new day's five challenges four are left.
  EXPECT_EQ(TextOf("Points/Text"), std::to_string(start + 65));
  EXPECT_EQ(TextOf("Challenges/Text"), "可挑战4次");
}

TEST_F(Ladder, ALostDefenceIsAvengedOnce) {
  ladder::Enter(*this, 100);
  ladder::SeeRivals(*this);
  Press("recordBtn");
  const uint32_t before = LadderPoints();
  ladder::Fight(*this, "challengeBtn");
  battles::CloseReward(*this);
  // The entry loses its button once it has been avenged. The fight still counts as one of the
  // day's five challenges, so four remain.
  EXPECT_FALSE(Find("challengeBtn"));
  EXPECT_NE(LadderPoints(), before);
  EXPECT_EQ(TextOf("challengeNumTxt"), "今日还能挑战4次");

  // Jumps to a minute after the season's end, which has to close the window by itself. The next
  // visit first shows a reward, and the ladder opens behind it.
  JumpClock(Season().StopTime - LocalServer::Now() + 60);
  RunUntilGone("UIPVPChallenge");
  Press("UIMenu/PVPBtn");
  battles::CloseReward(*this);
  RunUntilShown("UIPVP");
  ladder::SeeRivals(*this);
  RunUntilAnswered();
  EXPECT_FALSE(Find("recordGo")) << "the new season has no entries";
  EXPECT_FALSE(Find("UIDescription"));
}

TEST_F(Ladder, AMilestoneAndTheSeasonPayOnce) {
  ladder::Enter(*this, 200);
  Press("Stage1/Milestone4/btnProgressReward");
  battles::CloseReward(*this);
  EXPECT_TRUE(Find("Stage1/Milestone4/btnProgressReward/getRewardGo"));
  Press("Stage1/Milestone4/btnProgressReward");
  Run(1);
  EXPECT_FALSE(Find("UIShowRewardsView"));
  // The view staying away is not enough, as the server could have refused a second claim. The log
  // shows whether one was sent at all.
  EXPECT_FALSE(HasLogged("错误类型")) << "it was asked for again";

  // Stops five seconds before the end, so that the ladder is open when the season runs out.
  JumpClock(Season().StopTime - LocalServer::Now() - 5);
  Press("BuildingBtn");
  ladder::Open(*this);
  RunUntil("the season is over", [] { return IsToastShown("魅力城市本期结束!结算中..."); });
  RunUntilGone("UIPVP");
  Run(2);
  const int32_t diamonds = DiamondsHeld();
  Press("UIMenu/PVPBtn");
  RunUntilShown("UIShowRewardsView");
  // Slows the server down, so that the wait between closing the reward and opening the ladder is
  // long enough to be seen.
  local->server->Delay(1);
  battles::CloseReward(*this);
  RunUntilShown("UILoadingView");  // or the ladder would open over the tab that is chosen meanwhile
  RunUntilShown("UIPVP");
  EXPECT_GT(DiamondsHeld(), diamonds);
  EXPECT_EQ(TextOf("Points/Text"), "0");
}

TEST_F(Ladder, AFightIsSeenToItsEndWhenTheSeasonIsOver) {
  ladder::Enter(*this, 130);
  // The six seconds leave time to start a fight, which is then still running when the season ends.
  JumpClock(Season().StopTime - LocalServer::Now() - 6);
  Press("BuildingBtn");
  ladder::Open(*this);
  ladder::SeeRivals(*this);
  Press("Rival1/pkBtn");
  RunUntilShown("UIPKView");
  // Remembers the points during the fight, before the new day replaces them. The result must still
  // show this number, and the message about the season's end has to wait until the result is
  // closed.
  const uint32_t points = LadderPoints();
  RunUntil("the new day is told", [&] { return LadderPoints() != points; });
  RunUntilShown("charmCitySuccessTitle");
  EXPECT_EQ(TextOf("IntegralText"), std::to_string(points));
  EXPECT_FALSE(IsToastShown("魅力城市本期结束!结算中..."));
  battles::CloseReward(*this);
  RunUntil("the season is over", [] { return IsToastShown("魅力城市本期结束!结算中..."); });
  EXPECT_FALSE(Find("UIPVPChallenge"));
}

void WinAndClaim(Play& game) {
  // Two wins over Rival2 at 20 points each make 40 and leave three of five challenges. That is
  // enough for the first milestone, which is claimed here.
  ladder::Enter(game, 0);
  ladder::SeeRivals(game);
  for (int i = 0; i < 2; ++i) FightAndCloseResult(game, "Rival2/pkBtn", "charmCitySuccessTitle");
  game.Press("UIPVPChallenge/closeBtn");
  game.Press("Stage1/Milestone1/btnProgressReward");
  battles::CloseReward(game);
}

void FindTheSameStanding(Play& game) {
  // Enters without any setup, since setting the points again would hide a standing that was not
  // saved.
  game.EnterGame();
  ladder::Open(game);
  EXPECT_EQ(Play::TextOf("Points/Text"), "40");
  EXPECT_EQ(Play::TextOf("Challenges/Text"), "可挑战3次");
  EXPECT_TRUE(Play::Find("Stage1/Milestone1/btnProgressReward/getRewardGo"));
  EXPECT_FALSE(Play::Find("Stage1/Milestone2/btnProgressReward/getRewardGo"));
}

TEST(LadderRestarts, PointsChallengesAndClaimsStay) { PlayWithRestarts({WinAndClaim, FindTheSameStanding}); }

TEST_F(Ladder, TheRankingShowsThePlaceThatAFightBrought) {
  ladder::Enter(*this, 400);  // more than any rival has on the first day
  Press("rankBtn");           // its rows are built now, and filled anew later
  Press("UIPVPRank/Panel/CloseBtn");
  RunUntilGone("UIPVPRank");
  ladder::SeeRivals(*this);
  FightAndCloseResult(*this, "Rival1/pkBtn", "charmCitySuccessTitle");
  Press("UIPVPChallenge/closeBtn");
  Press("rankBtn");
  RunUntilShown("UIPVPRank");
  EXPECT_EQ(TextOf("mySelfRankTxt"), "我的排名：1");
  // The first row shown must carry the points from after the fight. The row was built on the
  // earlier visit, so old contents would give away a list that is not refilled.
  const engine::Node& first = *Find("UIPVPRank")->Get<UIPVPRank>()->mLoopListView->Shown(0)->node;
  EXPECT_EQ(first.Get<PVPRankPlayer>()->integralTxt->Text(), "积分：" + std::to_string(LadderPoints()));
}

// Nothing in the game shows the panel, so the test does.
TEST_F(Ladder, TheDuelCountsTheSmallerNumberOffBothSides) {
  ladder::Enter(*this, 0);
  ladder::SeeRivals(*this);
  RankDuel& duel = *PVPChallengeController::Instance().UIPVPChallenge->PKGo;
  // The challenger's 3000 is the smaller number here: it runs down to 0, and the winner's mark
  // ends up on the other side, left of the centre.
  duel.SetPKChallengePlayerData({.id = 7, .avatar = 3}, TokenNum(3000));
  duel.node->SetActive(true);
  duel.Play();
  RunUntilShown("PKGo/Winner");
  EXPECT_EQ(TextOf("challengeGDPTxt"), "0");
  EXPECT_LT(duel.Winner->WorldPosition().x, duel.VSAni->WorldPosition().x);
}

void EnterWithRivals(DroppedConnection& game) {
  ladder::Enter(game, 0);
  ladder::SeeRivals(game);
}

// Each check expects a request that reached the server to count once, even though its answer was
// lost. A fight then gives 10 points instead of 0, a purchase makes six challenges of five, and a
// milestone is marked as claimed. After the broken fight another one must work normally.
const DroppedRequest ladderRequests[] = {
    {.name = "Fight",
     .request = ProtoBufType::PvpPK,
     .prepare = EnterWithRivals,
     .send = [](DroppedConnection& game) { game.Press("Rival1/pkBtn"); },
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           EXPECT_EQ(LadderPoints(), reachedServer ? 10u : 0u);
           FightAndCloseResult(game, "Rival1/pkBtn", "charmCitySuccessTitle");
         }},
    {.name = "BoughtChallenge",
     .request = ProtoBufType::PvpAD,
     .prepare = EnterWithRivals,
     .send = [](DroppedConnection& game) { game.Press("addChallengeNumBtn"); },
     .check = [](DroppedConnection&,
                 bool reachedServer) { EXPECT_EQ(Season().ChallengesLeft(), reachedServer ? 6u : 5u); }},
    {.name = "Milestone",
     .request = ProtoBufType::PvpIntegralReward,
     .prepare = [](DroppedConnection& game) { ladder::Enter(game, 100); },
     .send = [](DroppedConnection& game) { game.Press("Stage1/Milestone1/btnProgressReward"); },
     .check = [](DroppedConnection&, bool reachedServer) { EXPECT_EQ(Season().IsClaimed(0), reachedServer); }},
};
DROPPED_CONNECTIONS(Ladder, ladderRequests);

}  // namespace
