#include "client/Scripts/Network/Request/UITask.h"

#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/DataStructure/LoginData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UITask/UITaskController.h"
#include "protocol/dailyTask.pb.h"

namespace NetWorkRespond {

static void RspDailyTask(const protoDef::resDailyTask& answer) {
  ReceiveMsg();
  UITaskController::Instance().UITaskModel.CreateItemData(answer);
  UITaskController::Instance().RefreshUITaskView();
  if (!std::exchange(LastLogin().isDailyTaskFirst, false)) UIManager::Instance().ShowUIForms("UITask_Rune");
}

static void RspCompleteDailyTask(const protoDef::resCompleteDailyTask& answer) {
  ReceiveMsg();
  EventCenter::Broadcast<EventMsgType::CompleteDailyTask>(static_cast<int32_t>(answer.tasktype()));
}

static void RspCompleteAllDailyTask(const protoDef::resCompleteAllDailyTask&) {
  ReceiveMsg();
  UITaskController::Instance().GetChestRewards();
}

static void RspDailyTaskCompleted(const protoDef::dailyTaskCompleted& push) {
  UITaskController::Instance().UITaskModel.MarkCompleted(static_cast<int32_t>(push.tasktype()));
}

static const Handlers taskHandlers{RspDailyTask, RspCompleteDailyTask, RspCompleteAllDailyTask, RspDailyTaskCompleted};
static const Failure taskFailure({ProtoBufType::CompleteDailyTask, ProtoBufType::CompleteAllDailyTask},
                                 NetWorkRequest::GetDailyTask);
static const Failure listFailure(ProtoBufType::GetDailyTask, [] { LastLogin().isDailyTaskFirst = false; });

}  // namespace NetWorkRespond
