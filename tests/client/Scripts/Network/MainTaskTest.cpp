#include "client/Scripts/DataStructure/LoginData.h"
#include "client/Scripts/Network/Request/UIPlots.h"
#include "tables/StoryTables.h"
#include "tests/client/Scripts/Network/Network.h"

// The server's chain of main tasks.
class MainTaskAnswers : public Network {
 protected:
  MainTaskAnswers() {
    tables.Plot = {{.ID = 1, .LimitCond = {.TargetGDP = 0}, .RewardList = {{1002, 10}}},
                   {.ID = 2, .LimitCond = {.TargetGDP = 500}, .RewardList = {{1002, 70}}}};
    tables.BuildIndexes();
    EXPECT_TRUE(LogIn());
  }

  // What the next login tells of it.
  void Complete(uint32_t task) {
    NetWorkRequest::CompleteMainTask(task);
    Run(0.1f);
  }
  uint64_t DiamondsAtLogin() {
    LogInAgain();
    uint64_t diamonds = 0;
    for (const protoDef::resItem& item : NetWorkRespond::LastLogin().Items) {
      if (item.id() == 1002) diamonds = item.number();
    }
    return diamonds;
  }
  void LogInAgain() {
    NetWorkRequest::ReqLoginGame();
    Run(0.1f);
  }
};

TEST_F(MainTaskAnswers, EachCountsOnceAndInItsTurn) {
  Complete(2);
  EXPECT_TRUE(HasLogged("MainTaskUnComplete"));
  Complete(1);
  Complete(1);  // its answer may have been lost
  EXPECT_EQ(DiamondsAtLogin(), 10u);
  EXPECT_EQ(NetWorkRespond::LastLogin().MainTaskID, 1u);
  Complete(2);
  EXPECT_EQ(DiamondsAtLogin(), 10u) << "there is no GDP yet";
}
