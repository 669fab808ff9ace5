#pragma once

#include <cstdint>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"

class BuildPetCtrl;

// A spot of the meadow on which one pet trains. While it is free it catches a pet that is dragged near; then it shows
// the time left, and at last a bubble that collects the new level.
class TrainingGround : public engine::Component {
 public:
  int32_t TrainingID = 0;
  bool isTraining = false;              // until the training is collected
  engine::Ref<engine::Image> TimerObj;  // its parent is the whole timer panel
  engine::Ref<engine::Label> TimerText;
  engine::Ref<MyButton> RewardBubbleBtn;
  engine::Ref<engine::Label> RewardAddition;
  engine::Ref<engine::Node> Lighting;
  engine::Ref<engine::Label> popTxt;
  engine::Ref<BuildPetCtrl> PetCtrlCache;  // the pet that trains here

  void Awake() override;
  void OnEnable() override;
  void Update() override;

  void SetData(BuildPetCtrl* petCtrl);                    // it was dropped here: asks for a training
  void SetData(BuildPetCtrl& petCtrl, int32_t timeLeft);  // it trains here
  void RefreshTime(int32_t timeRefresh);
  void CancelTrain();  // lets the pet go, and changes nothing else
  void ReSet();

 private:
  void OnStarted(int32_t buildType, int32_t timeLeft);
  void StartTrain(int32_t timeLeft);
  void EndTrain(int32_t trainingID);
  void TrainDone();
  void OnSettled();
  void PopTxt();
  void Selecting();
  void NoSelecting();

  int32_t AllTime = 0;  // seconds of the whole training
};
