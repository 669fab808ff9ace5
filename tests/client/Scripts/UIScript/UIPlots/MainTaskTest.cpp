#include <gmock/gmock.h>

#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIPlots/PlotsController.h"
#include "client/Scripts/UIScript/UITopInfo/TopInfoController.h"
#include "client/Scripts/UIScript/UITopInfo/UITopInfoView.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "server/features/Building.h"
#include "tables/StoryTables.h"
#include "tests/client/Restarts.h"

namespace {

constexpr const char* settle = "PlotObj/pkButton";
constexpr const char* claim = "buttonsRoot/sureBtn";

class MainTask : public Play {
 protected:
  void Build(const std::string& place) {
    Press(place + "/Sign/buildBtn");
    RunUntilShown(place + "/UIProductBuilding");
    RunUntilGone("smook");
  }

  void Claim() {
    Press(claim);
    RunUntilGone("UIShowRewardsView");
    Run(1.5);  // the news flies to the tip
  }

  static std::string Tip() { return Find("taskTipstext") ? TextOf("taskTipstext") : ""; }
  static uint32_t Task() { return PlotsController::Instance().uiPlotInfoModel->CurTalkID(); }
  static int32_t Diamonds() { return SystemControl::Get<PlayerSystem>()->GetDiamond(); }
  static bool IsBadgeLit() { return RedDotController::Instance().GetValue("City/Target") > 0; }
};

}  // namespace

TEST_F(MainTask, LeadsFromTheTipToTheRewardAndTheNextOne) {
  EnterGame();
  EXPECT_THAT(Tip(), testing::HasSubstr("#ff5a5a>(0/1)"));
  Press("plotsInfoBtn");
  Press(settle);
  Run(1);
  EXPECT_TRUE(Find("UIPlotInfoView")) << "there is nothing to settle yet";
  Press("PlotObj/CloseBtn");
  RunUntilGone("UIPlotInfoView");

  Build("Place0");
  EXPECT_THAT(Tip(), testing::HasSubstr("#00ff1e>(1/1)"));
  EXPECT_TRUE(IsBadgeLit());

  local->server->Refuse(ProtoBufType::CompleteMainTask, protoDef::mainTaskUnComplete);
  Press("plotsInfoBtn");
  Press(settle);
  Run(1);
  EXPECT_FALSE(Find("UIShowRewardsView")) << "a refused task brings nothing";
  EXPECT_EQ(Task(), 1u);

  local->server->AnswerAgain(ProtoBufType::CompleteMainTask);
  Press("plotsInfoBtn");
  Press(settle);
  RunUntilShown(claim);
  EXPECT_EQ(Task(), 1u);
  Claim();
  EXPECT_EQ(Diamonds(), 10);
  EXPECT_EQ(Task(), 2u);
  EXPECT_THAT(Tip(), testing::HasSubstr("#ff5a5a>(1/3)"));
  EXPECT_FALSE(IsBadgeLit());
}

TEST_F(MainTask, TheLastOneLeavesNothingBehind) {
  BalancesMayDiffer("the test changes the client's ledger alone");
  EnterGame();
  auto& tables = const_cast<QuenmarkConfig::TableConfig&>(*ConfigHelper::tableConfig);
  tables.Plot.resize(1);
  tables.BuildIndexes();
  Build("Place0");
  Build("Place1");
  EXPECT_THAT(Tip(), testing::HasSubstr("#00ff1e>(2/1)"));
  Press("plotsInfoBtn");
  Press(settle);
  Claim();
  const TopInfoController& bar = TopInfoController::Instance();
  const auto isOver = [&] { return !Find("plotsInfoObj") && !IsBadgeLit() && !bar.plotResult; };
  EXPECT_TRUE(isOver());
  Ledger().AddGDP(1000);
  Run(11);
  EXPECT_TRUE(isOver());
}

TEST_F(MainTask, AppearsWhenTheGuideHasComeToIt) {
  EnterGame();
  Run(1);
  TutorialModel& guide = TutorialController::Instance().model;
  UITopInfoView& bar = *TopInfoController::Instance().UITopInfoView;
  guide.SetCurID(1007);
  bar.ShowPlotInfoObj();
  EXPECT_FALSE(Find("plotsInfoObj"));
  guide.SetCurID(2001);
  bar.ShowPlotInfoObj();
  EXPECT_TRUE(Find("plotsInfoObj"));

  // The guide announces the tasks in the same form.
  UIManager::Instance().ShowUIForms("UIPlotInfoView", std::string());
  Press("NewCloseBtn");
  RunUntilGone("UIPlotInfoView");
  EXPECT_FALSE(Find("UIShowRewardsView"));
}

static void ExpectTitle(Play& game, const char* title, float income) {
  game.RunUntilAnswered();
  EXPECT_EQ(Play::TextOf("villageTipName"), title);
  EXPECT_FLOAT_EQ(SystemControl::Get<PlayerSystem>()->GetCurrentBaseIncome(), income);
}

TEST(MainTaskRestarts, ATitleNamesTheVillageAlsoOnANewDevice) {
  const auto earn = [](Play& game) {
    game.EnterGame(Village::Middle, [](server::Context& context) {
      context.player.name = "";
      context.player.items[server::Player::GDP] = 4000000;
      context.player.Get<server::City>().buildings[server::City::committee].level = 6;
    });
    ExpectTitle(game, "无名小村", 1);
    EXPECT_THAT(Play::TextOf("taskTipstext"), testing::HasSubstr("400万/300万"));
    for (int task = 0; task < 2; ++task) {
      game.Press("plotsInfoBtn");
      game.Press(settle);
      game.Press(claim);
      game.RunUntilGone("UIShowRewardsView");
      Play::Run(1.5);
    }
    ExpectTitle(game, "花园新城", 1.06f);
  };
  const auto comeBack = [](Play& game) {
    std::filesystem::remove(game.folder / "Saving" / "TitleData.dat");
    game.EnterGame();
    ExpectTitle(game, "花园新城", 1.06f);
  };
  PlayWithRestarts({earn, comeBack});
}
