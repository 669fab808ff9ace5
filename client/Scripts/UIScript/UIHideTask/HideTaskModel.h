#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "tables/TaskTables.h"

namespace protoDef {
class resGetHideTask;
}

// How far the player is with the hidden task: four stages, in each of which a figure has to be found again and again.
class HideTaskModel {
 public:
  static constexpr uint32_t lastStage = 4;

  uint32_t hideTaskIndex = 0;                                  // the present stage; stays 4 after the end
  const QuenmarkConfig::HideTaskDefine* stage = nullptr;       // its row; null when there is none
  std::vector<QuenmarkConfig::GlobalsVector3> hideTaskPosLst;  // a hiding place for each find still to make
  bool isFinishHideTask = false;                               // so the statue stands
  bool isStatueClaimed = false;                                // for today
  bool isDefeate = false;                                      // the committee has outgrown a stage; for good
  bool isWait = false;                                         // the committee is too small for the stage

  void Init();
  // Takes stage and finds from the server. The places are drawn at random, and may repeat.
  void UpdateHideTaskPosLstData(const protoDef::resGetHideTask& hideTaskData);
  void BeginNextStage();  // with all of its places, in the table's order

  size_t Total() const { return stage ? stage->taskPos.size() : 0; }
  size_t Found() const { return Total() - hideTaskPosLst.size(); }
  uint32_t ClaimedStages() const { return isFinishHideTask || !stage ? hideTaskIndex : hideTaskIndex - 1; }
  bool IsClaimable() const { return stage && hideTaskPosLst.empty() && !isDefeate && !isFinishHideTask; }
  void SetHiddenTaskRedPointState();
  const std::string& GetHiddenTaskDotPath() const { return _hiddenTaskFullPath; }

 private:
  void SetStage(uint32_t index);

  std::string _hiddenTaskFullPath;
};
