#include "client/Scripts/UIScript/UITutorial/TutorialModel.h"

#include <utility>

#include "client/FrameWork/FrameTools/DataStore/DataStore.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Request/UISceneUnlockTalk.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "protocol/guide.pb.h"
#include "tables/StoryTables.h"

void TutorialModel::Init(std::shared_ptr<protoDef::resGetGuide> record) {
  resGetGuide = std::move(record);
  tutorialDefine = nullptr;
  LoadSteps();
  if (!IsStepPending()) return;
  SetCurID(CurID());
  if (!tutorialDefine) return;
  if (tutorialDefine->nextID < 1 || tutorialDefine->recovery < 1) return resGetGuide->set_guidefinish(true);
  SetCurID(tutorialDefine->recovery);
}

int32_t TutorialModel::CurID() const { return resGetGuide ? static_cast<int32_t>(resGetGuide->guideid()) : 0; }

void TutorialModel::SetCurID(int32_t step) {
  tutorialDefine = step < 1 ? nullptr : ConfigHelper::tableConfig->GetTutorialConfigByID(step);
  if (step >= 1 && !tutorialDefine) MyLog::LogError("GetTutorialConfigByID failed, ID: {0}", step);
  resGetGuide->set_guideid(static_cast<uint32_t>(step));
  resGetGuide->set_guidefinish(!tutorialDefine);
}

bool TutorialModel::IsStepPending() const { return resGetGuide && !resGetGuide->guidefinish(); }

void TutorialModel::TutorialDone() {
  LogGuide("准备更新引导数据");
  if (!IsStepPending()) return LogGuide("引导已完成");
  if (tutorialDefine->nextID < 0) {
    resGetGuide->set_guidefinish(true);
    MyLog::LogColor("没有下一次引导，当前阶段结束", DebugColorType::Cyan);
  } else {
    SetCurID(tutorialDefine->nextID);
    MyLog::LogColor(FormatText("有下一次引导，更新ID：{0}", CurID()), DebugColorType::Cyan);
  }
  NetWorkRequest::SetGuide(*resGetGuide);
}

void TutorialModel::TutorialForceDone() {
  if (!resGetGuide) return;
  resGetGuide->set_guidefinish(true);
  NetWorkRequest::SetGuide(*resGetGuide);
}

void TutorialModel::AddKeyToDic(int32_t key, int32_t value) {
  StepDic.AddKeyToDic(key, value);
  SaveSteps();
}

void TutorialModel::LoadSteps() {
  const auto saved = DataStore::Read<StepData>(DS_Identifier::StepData);
  if (!saved) MyLog::Log("无新手引导信息！");
  StepDic = saved.value_or(StepData());
}

void TutorialModel::SaveSteps() const {
  if (StepDic.stepDic.empty()) return MyLog::Log("没有新手引导步骤信息！");
  DataStore::Write(DS_Identifier::StepData, StepDic);
}
