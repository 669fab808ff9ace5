#include <algorithm>
#include <functional>
#include <map>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Scripts/UIScript/Building/BuildingButton/BuildButton.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/Building/UIBuilding/FunctionBuildings.h"
#include "client/Scripts/UIScript/Building/UIBuilding/UIProductBuilding.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"
#include "client/Scripts/UIScript/UISceneUnlockTalk/SceneUnlockTalkController.h"
#include "client/Scripts/UIScript/UITraining/TrainingGround.h"
#include "client/Scripts/UIScript/UITraining/UITrainingController.h"
#include "client/Scripts/UIScript/UITraining/UITrainingView.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "server/features/Rewards.h"
#include "tables/StoryTables.h"
#include "tests/client/Restarts.h"
#include "tests/client/Scripts/UIScript/UIBeautyContest/Contest.h"
#include "tests/client/Scripts/UIScript/UIECom/Trading.h"
#include "tests/client/Scripts/UIScript/UIPVE/Battles.h"
#include "tests/client/Scripts/UIScript/UITutorial/Guide.h"

namespace {

using Move = std::function<void(Play& game)>;

void BuyGoods(Play& game) {
  game.RunUntilShown("tutorialHand");
  game.Press("UISpecialtyPurchase/Panel/CloseBtn");  // the lesson begins again
  for (const int32_t step : {9004, 9005}) guided::Follow(game, step);
  game.RunUntilShown("tutorialHand");
  game.Drag("purchaseSlider", {300, 0});
  game.Press("purchaseBtn");
}

void FinishFirstShow(Play& game) {
  game.RunUntilShown("UILive");
  trading::RunToResult(game);
  game.Press(game.Find("successReceiveBtn") ? "successReceiveBtn" : "failureReceiveBtn");
  game.RunUntilGone("UILiveResult");
}

void DragPetOntoGround(Play& game) {
  game.RunUntilShown("UITrainingView/Hand");
  game.Drag("Pet11000", *UITrainingController::Instance().view->FindGround(1)->node);
}

void WalkToFirstFoe(Play& game) {
  game.RunUntilShown("UIPVEView");
  game.Run(1);
  battles::Tap(battles::Cell("Foe1"));
}

void FinishFirstFight(Play& game) {
  guided::SkipTalk(game);
  guided::ClaimReward(game);
  guided::SkipTalk(game);
  game.Press("UIPVEView/CloseBtn");
}

void WinContest(Play& game) {
  contest::AwaitMatch(game);
  contest::FillBar();
  contest::ClaimResult(game);
}

void BuildFirstFloor(Play& game) {
  game.RunUntil("the floor pays", [] { return Play::TextOf("txtCurEarningMsg") == "10%"; });
  game.Press("UIBuildTower/closeBtn");
}

// This village never clears the first chapter.
void LookAtLockedIsland(Play& game) {
  game.RunUntilShown("LockTipsWindow");
  game.Press("UIIslandDevelopmentView/CloseBtn");
}

void FightInArena(Play& game) {
  game.Press("plotBtn");
  game.Press("SkipBtn");
  guided::ClaimReward(game);
  game.Run(1);
  if (!game.Find("ArenaResult")) return;  // the fight was lost
  game.Press("ExitBtn");
  guided::ClaimReward(game);
}

// A row for each chain of the guide, by its first step. The run follows all steps of the chain by itself; the row says
// what the player does without the overlay after the tap of a step. After the last step that is to finish what the
// chain has begun, and to close its pop-ups.
const std::map<int32_t, std::map<int32_t, Move>> chains = {
    {1001, {}},
    {2001,
     {{2003,
       [](Play& game) {
         guided::SkipTalk(game);
         game.Press("NewCloseBtn");
       }},
      {2005, [](Play& game) { game.Press("myButtonSure"); }},
      {2006, [](Play& game) { game.Press("sureButton"); }}}},
    {3001, {{3003, DragPetOntoGround}, {3005, WalkToFirstFoe}, {3008, FinishFirstFight}}},
    {4001, {{4001, guided::ClaimReward}}},
    {5001, {{5003, WinContest}}},
    {7001, {}},
    {8001, {}},
    {9001, {{9005, BuyGoods}, {9007, FinishFirstShow}}},
    {10001, {{10003, [](Play& game) { game.Press("spvsrInfo/Panel/CloseBtn"); }}}},
    {11001, {{11002, [](Play& game) { game.RunUntilShown("Rival1"); }}}},
    {12001, {{12001, LookAtLockedIsland}}},
    {13001, {}},
    {14001, {{14002, BuildFirstFloor}}},
    {15001, {{15001, LookAtLockedIsland}}},
    {16001, {{16004, FightInArena}}},
};

bool IsTalking() { return SceneUnlockTalkController::Instance().isTalking; }

// A free place for a production building, else the lowest building, else the committee. Null while the city is busy.
MyButton* NextUpgrade() {
  const BuildingController& city = Buildings();
  const bool isBusy = TutorialController::Instance().isBuildingTransfer || city.isHaveUpgrade || Play::Find("smook");
  if (isBusy || !NetWorkMgr::Instance()->IsIdle()) return nullptr;
  if (city.GetCurUnlockPbNum() < city.GetPbCount()) {
    const BuildButton* sign = BackGroundController::Instance().uiBackGround->buildBtnList[city.GetCurUnlockPbNum()];
    if (city.NewOrUpgradeBuild(sign->buildId, 0, false, 0)) return sign->buildBtn;
  }
  auto models = city.DicPbModels();
  std::ranges::stable_sort(models, {}, [](const auto& model) { return model->level; });
  for (const auto& model : models) {
    MyButton* upgrade = city.FindPbView(model->buildTypeId())->updateBtn;
    if (upgrade->node->ActiveSelf()) return upgrade;
  }
  return city.uiCommittee->updateBtn->node->ActiveSelf() ? city.uiCommittee->updateBtn.get() : nullptr;
}

using Interruption = void (*)(Play& game);  // of each step, between its tap and what the player does then

void GoAwayForAWhile(Play& game) {
  game.LeaveFor(200, Play::Absence::Disconnected);
  game.Run(0.5);
  if (!game.Find("UIOfflineRevenue")) return;  // nothing was earned
  game.Press("normalBtn");
  game.RunUntilGone("UIOfflineRevenue");
}

void FollowChain(Play& game, int32_t first, Interruption interrupt) {
  const auto chain = chains.find(first);
  ASSERT_TRUE(chain != chains.end()) << "chain " << first << " needs a row";
  game.log.clear();
  for (int32_t step = first; step > 0; step = ConfigHelper::tableConfig->GetTutorialConfigByID(step)->nextID) {
    guided::Follow(game, step);
    if (interrupt) interrupt(game);
    if (chain->second.contains(step)) chain->second.at(step)(game);
  }
  game.RunUntil("the chain is over", [] { return !TutorialController::Instance().model.IsStepPending(); });
  EXPECT_FALSE(game.HasLogged("引导失败"));
}

void SetGold(Play& game, uint64_t gold) {
  game.RunUntilAnswered();
  game.OnServer([gold](server::Context& context) {
    context.player.items[server::Player::Gold] = gold;
    SendCoin(context);
  });
  game.Run(0.1);
}

// With gold to spare, and without sliding to each button.
void GrowUntilTalk(Play& game) {
  if (IsTalking()) return;
  if (!Play::Find("UIBackGround") || !BackGroundController::Instance().IsMain) game.Press("BuildingBtn");
  SetGold(game, 1'000'000'000);
  while (!IsTalking()) {
    game.RunUntil("the city can grow", [] { return IsTalking() || Play::Find("UIShowRewardsView") || NextUpgrade(); });
    if (IsTalking()) return;
    if (Play::Find("UIShowRewardsView")) {
      guided::ClaimReward(game);
      continue;
    }
    NextUpgrade()->clickAction();
    game.Run(0.01);
  }
}

void PlayWholeStory(Play& game, Interruption interrupt) {
  guided::EnterAsNewcomer(game);
  for (const QuenmarkConfig::SceneUnlockTalkDefine& talk : ConfigHelper::tableConfig->SceneUnlockTalk) {
    SCOPED_TRACE(talk.Name);
    if (talk.TypeID > 1) GrowUntilTalk(game);
    game.RunUntil("the talk has begun", IsTalking);
    ASSERT_EQ(SceneUnlockTalkController::Instance().model.CurTalkDefine(), &talk);
    if (talk.TypeID > 1) SetGold(game, 0);  // the talk's reward has to pay for its chain
    game.RunUntilGone("smook");             // its end would report to the chain's first step
    guided::SkipTalk(game);
    FollowChain(game, talk.tutorialID.front(), interrupt);
  }
}

void ComeBack(Play& game) {
  guided::EnterAsNewcomer(game);
  game.JumpClock(60);
  game.Run(3);
  EXPECT_FALSE(game.Find("UITalkView") || game.Find("TutorialView"));
  EXPECT_TRUE(game.Find("plotsInfoObj"));
}

TEST(AllChainsTest, OneVillageFollowsThemAndHearsNoTalkTwice) {
  PlayWithRestarts({[](Play& game) { PlayWholeStory(game, nullptr); }, ComeBack});
}

TEST(AllChainsTest, AnAbsenceAtAnyStepLosesNone) {
  PlayWithRestarts({[](Play& game) { PlayWholeStory(game, GoAwayForAWhile); }});
}

}  // namespace
