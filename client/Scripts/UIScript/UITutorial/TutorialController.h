#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "client/FrameWork/UIFrameWork/MVC/BaseController.h"
#include "client/Scripts/UIScript/UITutorial/GuideStep.h"
#include "client/Scripts/UIScript/UITutorial/TutorialModel.h"
#include "engine/base/Object.h"

class MyButton;
class TutorialView;
struct TutorialStep;

// The guide's step machine. A step points at one button; a tap on the overlay runs that button's action. The step ends
// there, or waits until the feature reports that what was asked for has happened:
//
//   void UIFishing::OnShowed() {
//     UIBase::OnShowed();
//     TutorialController::Instance().SetStateMachine();
//   }
//
// TutorialSteps.cpp says what each step points at, and SceneUnlockTalkController decides when a step is shown.
class TutorialController : public BaseController<TutorialController> {
 public:
  engine::Ref<TutorialView> view;
  TutorialModel model;
  engine::Ref<MyButton> tmpMybutton;  // the target; null while it can't be pressed

  bool isWaiting = false;           // the step ends with the next report
  bool isTutorialing = false;       // the overlay is up
  bool isOfflineWait = false;       // the offline income is shown: steps and talks wait
  bool isBuildingTransfer = false;  // a building changes its stage: steps and talks wait
  bool isWeakGuide = false;         // the overlay shows a hint that is no step
  bool weakGuideFinish = false;     // the next hint is the last one

  void Init(std::shared_ptr<protoDef::resGetGuide> record);

  int32_t CurID() const { return model.CurID(); }                                 // also after its chain has ended
  bool IsAt(int32_t id) const { return model.IsStepPending() && CurID() == id; }  // only while the step is pending
  bool IsStepOpen() const { return step != nullptr; }                             // from its showing to its end

  void SetStateMachine();       // a feature's report: ends a step that waits for any, else does nothing
  void ReportStep(int32_t id);  // the same, only while the guide is at this step
  void DefeatDone();            // gives the chain up; the next story talk starts a new one
  void GoTo(int32_t id);        // to another step of the chain
  void Repeat(int32_t id);      // shows this step again if the form that it waits for won't come
  void OnForceClose();          // closes the overlay; the next CheckTutorial shows the step again

  // The weak guide: points at a button outside the chains, and saves nothing.
  void OnStart(MyButton* button, const std::optional<std::string>& talkInfo);

  // Called by the overlay: when it opens, in each frame, and when the player has tapped or slid.
  void OnStart();
  void FollowTarget();
  void TutorialAction();

 private:
  void TutorialBefore();
  MyButton* FindTarget() const;
  void GiveUp();
  void CloseTutorialView();
  void OnEnd();
  void OnDone();

  const TutorialStep* step = nullptr;
  float secondsWithoutTarget = 0;
};

// A line of the guide's progress in the log.
void LogGuide(const std::string& text);
