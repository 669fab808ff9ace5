#include "client/Scripts/SDK/SDKTool.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "tables/StoryTables.h"

static int32_t ModuleOf(int32_t step) {
  constexpr int32_t lastOfTheStart = 3;
  if (step <= lastOfTheStart) return step;
  const auto* row = ConfigHelper::tableConfig->GetTutorialConfigByID(step);
  if (!row) MyLog::LogError("GetTutorialConfigByID failed, ID: {0}", step);
  return row ? row->moduleID : 0;
}

void SDKTool::OnNewUserGuideEvent(int32_t eventTargetId, const std::string& eventTargetName) {
  const int32_t module = ModuleOf(eventTargetId);
  if (module == 0) return;
  TutorialModel& guide = TutorialController::Instance().model;
  if (module != 1 && guide.HasRecord()) {
    if (guide.StepDic.ContainsKey(eventTargetId)) return;
    guide.AddKeyToDic(eventTargetId, module);
  }
  MyLog::Log("新手引导:{0}   {1}", module, eventTargetName);
}
