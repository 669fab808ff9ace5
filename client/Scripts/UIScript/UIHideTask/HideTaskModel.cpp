#include "client/Scripts/UIScript/UIHideTask/HideTaskModel.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/FrameTools/Random/RandomUtil.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/RedDotOptimized/Runtime/RedDotController.h"
#include "client/Scripts/UIScript/UIMenu/MenuController.h"
#include "protocol/hideTask.pb.h"
#include "tables/CommonTables.h"

void HideTaskModel::Init() {
  _hiddenTaskFullPath = MenuController::Instance().AddDotPath(QuenmarkConfig::ModuleType::HiddenTask);
  EventCenter::AddListener<EventMsgType::HideTaskRedPoint, &HideTaskModel::SetHiddenTaskRedPointState>(this);
}

void HideTaskModel::SetStage(uint32_t index) {
  hideTaskIndex = index;
  hideTaskPosLst.clear();
  stage = ConfigHelper::tableConfig->GetHideTaskByID(index);
  if (!stage) MyLog::LogError("GetHideTaskByID failed, ID: {0}", index);
}

void HideTaskModel::UpdateHideTaskPosLstData(const protoDef::resGetHideTask& hideTaskData) {
  SetStage(hideTaskData.taskid());
  isFinishHideTask = hideTaskData.finish();
  isStatueClaimed = hideTaskData.reward();
  for (size_t find = hideTaskData.find(); find < Total(); ++find) {
    hideTaskPosLst.push_back(RandomUtil::Pick(stage->taskPos));
  }
}

void HideTaskModel::BeginNextStage() {
  SetStage(hideTaskIndex + 1);
  if (stage) hideTaskPosLst = stage->taskPos;
}

void HideTaskModel::SetHiddenTaskRedPointState() {
  RedDotController::Instance().ChangeValue(_hiddenTaskFullPath, IsClaimable());
}
