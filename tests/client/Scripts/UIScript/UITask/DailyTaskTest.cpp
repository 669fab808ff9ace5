#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/UIScript/UITask/UITaskController.h"
#include "protocol/dailyTask.pb.h"
#include "protocol/rune.pb.h"
#include "server/features/Building.h"
#include "tables/TaskTables.h"
#include "tests/client/DroppedConnection.h"
#include "tests/client/Restarts.h"
#include "tests/client/Scripts/UIScript/UITask/TaskWindow.h"

namespace TaskWindow {
namespace {

const UITaskModel& Tasks() { return UITaskController::Instance().UITaskModel; }

// The first row of each day asks for upgrades.
const QuenmarkConfig::TaskConfigDefine& UpgradeTask() { return ConfigHelper::tableConfig->TaskConfig.front(); }
std::string OfGoal(int32_t count) { return std::to_string(count) + "/" + std::to_string(UpgradeTask().CompleteNumber); }

void Claim(Play& game, int32_t type) {
  game.Press("Task" + std::to_string(type) + "/myButton");
  game.RunUntilAnswered();
}

// A new player's first day has these three tasks.
void ClaimAllOnServer(server::Context& context) {
  CompleteAllTasks(context);
  for (const uint32_t type : {1, 8, 9}) {
    protoDef::completeDailyTask claim;
    claim.set_tasktype(type);
    context.Answer(claim);
  }
}

void OpenChest(Play& game) {
  game.Press("chestButton");
  game.Press("highChestButton");
}

void EarnTheChest(Play& game) {
  game.EnterGame(Village::New, [](server::Context& context) {
    context.player.items[server::Player::Gold] = 100000;
    context.player.Get<server::City>().buildings[11000].level = 1;
    context.player.Get<server::City>().buildings[12000].level = 1;
    RenewIncome(context);
  });
  game.RunUntilAnswered();
  EXPECT_FALSE(game.Find("UITask_Rune")) << "the first list opens nothing";
  for (int upgrade = 0; upgrade < UpgradeTask().CompleteNumber; ++upgrade) {
    EXPECT_FALSE(HasDot(game, "Task"));
    game.Press("Place" + std::to_string(upgrade % 2) + "/UIProductBuilding/baseInfo/updateBtn");
    game.Run(0.5);
  }
  EXPECT_TRUE(HasDot(game, "Task"));

  Open(game);
  Close(game);
  Open(game);
  const int32_t diamonds = Diamonds();
  game.Drag("viewList", {0, 200});
  game.Run(1);
  EXPECT_EQ(game.TextOf("Task1/Bar"), OfGoal(UpgradeTask().CompleteNumber));
  Claim(game, 1);
  EXPECT_EQ(Diamonds(), diamonds + 10);
  EXPECT_FALSE(game.Find("Task1/myButton"));
  EXPECT_EQ(game.TextOf("Chest/Bar"), "33%");
  EXPECT_FALSE(HasDot(game, "Task"));
  Close(game);

  game.OnServer(CompleteAllTasks);
  Open(game);
  EXPECT_EQ(Tasks().ItemData.back().taskType, 1) << "claimed tasks go last";
  Claim(game, 8);
  EXPECT_FALSE(HasDot(game, "Task/Chest"));
  Claim(game, 9);
  EXPECT_TRUE(HasDot(game, "Task/Chest"));
  OpenChest(game);
  CloseReward(game);
  EXPECT_EQ(Diamonds(), diamonds + 10 + 5 + 10 + 30);
  EXPECT_FALSE(HasDot(game, "Task"));
}

void FindAllClaimed(Play& game) {
  game.EnterGame();
  Open(game);
  EXPECT_EQ(game.TextOf("Chest/Bar"), "100%");
  EXPECT_FALSE(game.Find("myButton"));
  EXPECT_FALSE(HasDot(game, "Task"));
  game.Press("chestButton");
  EXPECT_FALSE(game.Find("showChestGo"));
}

}  // namespace

TEST(DailyTasks, PayOnceAndOpenTheChest) { PlayWithRestarts({EarnTheChest, FindAllClaimed}); }

TEST_F(Play, AClaimFromYesterdaysListOnlyBringsTheNewTasks) {
  EnterGame(Village::New, CompleteAllTasks);
  Open(*this);
  const int32_t diamonds = Diamonds();
  local->server->Refuse(ProtoBufType::GetDailyTask, protoDef::unknownError);
  JumpToNextDay();
  local->server->AnswerAgain(ProtoBufType::GetDailyTask);
  Claim(*this, 1);
  EXPECT_EQ(Diamonds(), diamonds);
  EXPECT_EQ(Tasks().CurrentDay, 2);
  EXPECT_EQ(TextOf("Task1/Bar"), OfGoal(0));
}

TEST_F(Play, MidnightTakesYesterdaysDotAndOpensNoWindow) {
  EnterGame(Village::New, CompleteAllTasks);
  RunUntilAnswered();
  EXPECT_TRUE(HasDot(*this, "Task"));
  JumpToNextDay();
  RunUntilAnswered();
  EXPECT_FALSE(HasDot(*this, "Task"));
  EXPECT_FALSE(Find("UITask_Rune"));
}

TEST_F(Play, TheRuneOfTheDailyTasksRaisesTheirRewards) {
  EnterGame(Village::New, [](server::Context& context) {
    CompleteAllTasks(context);
    ReportToRune(context, server::RuneType::DailyTask, 30);
    protoDef::runeComplete claim;
    claim.set_order(static_cast<uint32_t>(server::RuneType::DailyTask));
    context.Answer(claim);
  });
  Open(*this);
  const int32_t diamonds = Diamonds();
  EXPECT_EQ(TextOf("Task8/txtRewardsNum"), "7");
  Claim(*this, 8);
  EXPECT_EQ(Diamonds(), diamonds + 7) << "5 x 1.5, cut";
}

static const DroppedRequest taskRequests[] = {
    {.name = "Task",
     .request = ProtoBufType::CompleteDailyTask,
     .prepare =
         [](DroppedConnection& game) {
           game.EnterGame(Village::New, CompleteAllTasks);
           Open(game);
         },
     .send = [](DroppedConnection& game) { game.Press("Task1/myButton"); },
     .check = [](DroppedConnection& game,
                 bool reachedServer) { EXPECT_EQ(game.Find("Task1/myButton") == nullptr, reachedServer); }},
    {.name = "Chest",
     .request = ProtoBufType::CompleteAllDailyTask,
     .prepare =
         [](DroppedConnection& game) {
           game.EnterGame(Village::New, ClaimAllOnServer);
           Open(game);
         },
     .send = OpenChest,
     .check =
         [](DroppedConnection& game, bool reachedServer) {
           EXPECT_EQ(HasDot(game, "Task/Chest"), !reachedServer);
           if (reachedServer) return;
           OpenChest(game);
           CloseReward(game);
         }},
    {.name = "List",
     .request = ProtoBufType::GetDailyTask,
     .send = [](DroppedConnection& game) { game.EnterGame(Village::New, CompleteAllTasks); },
     .check =
         [](DroppedConnection& game, bool) {
           EXPECT_TRUE(HasDot(game, "Task/Daily"));
           EXPECT_FALSE(game.Find("UITask_Rune"));
         }},
};
DROPPED_CONNECTIONS(DailyTask, taskRequests);

}  // namespace TaskWindow
