#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UIPlots/PlotsController.h"
#include "protocol/mainTask.pb.h"

namespace NetWorkRespond {

static void ResCompleteMainTask(const protoDef::resCompleteMainTask& answer) {
  ReceiveMsg();
  if (const auto& plots = PlotsController::Instance().uiPlotInfoModel) plots->ResSetData(answer.taskid());
}

static void ResGetMainTask(const protoDef::resGetMainTask& answer) {
  if (const auto& plots = PlotsController::Instance().uiPlotInfoModel) plots->ResGetData(answer.taskid());
}

static const Handlers plotsHandlers{ResCompleteMainTask, ResGetMainTask};

}  // namespace NetWorkRespond
