#include "client/Scripts/UIScript/UITask/UITaskController.h"
#include "tests/client/Scripts/UIScript/UITask/TaskWindow.h"
#include "tests/client/Tour.h"

namespace TaskWindow {

TEST_F(Tour, UITask) {
  EnterGame(Village::Middle, [](server::Context& context) { CountTask(context, server::TaskType::LuckyDrawCount); });
  Open(*this);
  Look("tasks");
  OnServer(CompleteAllTasks);
  while (UITaskController::Instance().UITaskModel.TaskProgress() < 1) {
    Close(*this);
    Open(*this);  // which puts a task to claim first
    Press("Task" + std::to_string(UITaskController::Instance().UITaskModel.ItemData[0].taskType) + "/myButton");
    RunUntilAnswered();
  }
  Run(2);
  Look("all-claimed");
  Press("chestButton");
  Look("chest");
  Press("highChestButton");
  Run(0.6);
  Look("opening");
  RunUntilShown("UIShowRewardsView");
  Look("reward");
  CloseReward(*this);
}

}  // namespace TaskWindow
