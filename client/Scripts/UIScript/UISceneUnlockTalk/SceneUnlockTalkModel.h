#pragma once

#include <memory>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"

namespace protoDef {
class resGetGuide;
}
namespace QuenmarkConfig {
struct SceneUnlockTalkDefine;
}

// The guide record, which the server keeps, and the story talk that it names.
class SceneUnlockTalkModel : public BaseModel {
 public:
  std::shared_ptr<protoDef::resGetGuide> ResGetGuide;  // shared with TutorialModel; null until the server has answered

  void LoadData();
  void ResLoadData(const protoDef::resGetGuide& record);
  void SaveData() const;

  // The talk that plays or comes next; null without a record and after the last talk.
  const QuenmarkConfig::SceneUnlockTalkDefine* CurTalkDefine() const { return _sceneTalkDefine; }
  bool GetCurTalkState() const;  // the GDP has reached its mark
  void MoveToNextTalk();

 private:
  void LoadTalk();
  const QuenmarkConfig::SceneUnlockTalkDefine* _sceneTalkDefine = nullptr;
};
