#pragma once

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UISceneUnlockTalk/SceneUnlockTalkModel.h"

// The story talks. Each starts when the GDP reaches its mark, pays its reward and hands over to a chain of guide steps.
class SceneUnlockTalkController : public BaseController<SceneUnlockTalkController> {
 public:
  SceneUnlockTalkModel model;
  bool isTalking = false;         // one of these talks is on the screen
  bool isContestRunning = false;  // holds talks and steps back; whoever clears it calls CheckTutorial

  void Init() { model.LoadData(); }
  void OnRecordReceived(const protoDef::resGetGuide& record);
  void OnGameOpened();  // after the opening comic; nothing is shown before

  // Shows the guide step or the talk that is due, unless something holds them back. A talk returns to the city and
  // closes all pop-ups.
  void CheckTutorial();

 private:
  const char* PauseReason() const;  // null when nothing holds them back
  void GdpChange();
  void OnShowTalk();
  void TalkEnd();

  bool isGameOpen = false;
};
