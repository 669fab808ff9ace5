#pragma once

#include <cstdint>
#include <map>
#include <memory>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"
#include "tables/Record.h"

namespace protoDef {
class resGetGuide;
}
namespace QuenmarkConfig {
struct TutorialConfigDefine;
}

// The steps that have been reported to the statistics on this device, each with its module.
struct StepData {
  std::map<int32_t, int32_t> stepDic;
  RECORD_MEMBERS(stepDic)

  bool ContainsKey(int32_t key) const { return stepDic.contains(key); }
  void AddKeyToDic(int32_t key, int32_t value) { stepDic.emplace(key, value); }
};

// The guide's progress: the current step of the record that the server keeps.
class TutorialModel : public BaseModel {
 public:
  StepData StepDic;

  // Takes the record and resumes at the saved step's recovery step; a chain that has none is over. Sends nothing.
  void Init(std::shared_ptr<protoDef::resGetGuide> record);
  bool HasRecord() const { return resGetGuide != nullptr; }

  int32_t CurID() const;        // stays at the last step when a chain is over; 0 without a record
  void SetCurID(int32_t step);  // a step below 1, or one without a row, ends the chain
  bool IsStepPending() const;
  const QuenmarkConfig::TutorialConfigDefine* GetCurConfigDefine() const { return tutorialDefine; }

  // Both save the record.
  void TutorialDone();       // moves on to the next step, or ends the chain
  void TutorialForceDone();  // ends the chain

  void AddKeyToDic(int32_t key, int32_t value);  // saves the list at once
  void LoadSteps();
  void SaveSteps() const;  // unless there are none

 private:
  std::shared_ptr<protoDef::resGetGuide> resGetGuide;
  const QuenmarkConfig::TutorialConfigDefine* tutorialDefine = nullptr;
};
