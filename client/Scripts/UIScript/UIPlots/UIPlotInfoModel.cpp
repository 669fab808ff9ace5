/*
 * Keeps the present main task and carries its requests to the server. SetData and GetData store a
 * callback and send; ResSetData and ResGetData run it when the answer comes. SetCurTalkID looks
 * the task up in the table, and a missing row marks the end.
 */
#include "client/Scripts/UIScript/UIPlots/UIPlotInfoModel.h"

#include <utility>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/FrameTools/RunOnce.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/LoginData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/UIPlots.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "tables/CommonTables.h"
#include "tables/StoryTables.h"

// The login brings the last completed task, so 4 makes task 5 the present one and 0 makes it task
// 1.
UIPlotInfoModel::UIPlotInfoModel() { SetCurTalkID(NetWorkRespond::LastLogin().MainTaskID + 1); }

void UIPlotInfoModel::SetCurTalkID(uint32_t value) {
  id = value ? value : 1;
  CurPlotDefine = ConfigHelper::tableConfig->GetPlotByID(static_cast<int32_t>(id));
  if (!CurPlotDefine) isEnd = true;
}

void UIPlotInfoModel::CheckRedDot(bool visible) {
  MenuController::Instance().SetDot(QuenmarkConfig::ModuleType::Target, visible);
}

void UIPlotInfoModel::SetData(uint32_t taskID, std::function<void()> callBack) {
  if (taskID == 0 && !CurPlotDefine) return MyLog::LogError("there is no main task left to complete");
  SetDataCallBack = std::move(callBack);
  NetWorkRequest::CompleteMainTask(taskID ? taskID : static_cast<uint32_t>(CurPlotDefine->ID));
}

void UIPlotInfoModel::ResSetData(uint32_t) { RunOnce(SetDataCallBack); }

void UIPlotInfoModel::GetData(std::function<void(uint32_t)> callBack) {
  GetDataCallBack = std::move(callBack);
  NetWorkRequest::GetMainTask();
}

void UIPlotInfoModel::ResGetData(uint32_t taskID) {
  // Unlike SetData's callback this one is kept, so a further answer runs it again.
  if (GetDataCallBack) GetDataCallBack(taskID);
}
