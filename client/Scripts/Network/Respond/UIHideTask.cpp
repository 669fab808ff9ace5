#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UIHideTask/HideTaskController.h"
#include "client/Scripts/UIScript/UITask/HideTaskItem.h"
#include "protocol/hideTask.pb.h"

namespace NetWorkRespond {

static void RspProgressHideTask(const protoDef::resProgressHideTask&) {
  ReceiveMsg();
  if (HideTaskItem* item = HideTaskController::Item()) item->FindHideTaskCallBack();
}

static void RspCompleteHideTask(const protoDef::resCompleteHideTask&) {
  ReceiveMsg();
  HideTaskController::Instance().CompleteHideTaskCallBack();
}

static void FreeFigure() {
  if (HideTaskItem* item = HideTaskController::Item()) item->Release();
}

static const Handlers hideTaskHandlers{RspProgressHideTask, RspCompleteHideTask};
static const Failure findFailed(ProtoBufType::ProgressHideTask, FreeFigure);
static const Reconnection hideTaskReconnection([] { HideTaskController::Instance().Reconnected(); });

}  // namespace NetWorkRespond
