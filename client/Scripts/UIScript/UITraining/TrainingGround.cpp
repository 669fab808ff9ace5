/*
 * Takes a ground from free to training to collecting and back. While free, Update watches the
 * dragged pet and claims it when it is near; the drop then sends a request through the model, and
 * the pet is bound only when the answer comes. The model's countdown arrives through RefreshTime
 * and its end through the TrainingTimeUp event, which turns the timer into a reward bubble.
 * Pressing the bubble settles the training, raises the level and frees the ground. isTraining
 * stays true from the answer until ReSet, also while the bubble waits.
 */
#include "client/Scripts/UIScript/UITraining/TrainingGround.h"

#include <cmath>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/TimeUtil.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEController.h"
#include "client/Scripts/UIScript/UITraining/BuildPetCtrl.h"
#include "client/Scripts/UIScript/UITraining/UITrainingController.h"
#include "client/Scripts/UIScript/UITraining/UITrainingView.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/scene/Type.h"
#include "tables/GeneralTables.h"
#include "tables/PetTables.h"

COMPONENT(TrainingGround, engine::Component, FIELD(TrainingID), FIELD(TimerObj), FIELD(TimerText),
          FIELD(RewardBubbleBtn), FIELD(RewardAddition), FIELD(Lighting), FIELD(popTxt))

namespace {

// In world units between the two nodes; a pet at exactly 100 isn't caught.
constexpr float catchDistance = 100;

// The power that the pet's next level adds; it grows with the stage of its building.
int32_t PowerGain(const BuildPetCtrl& pet) {
  const auto& factors = ConfigHelper::General(QuenmarkConfig::GeneralType::Training).FloatList_Arg0;
  const int32_t stage = pet.BuildingInfo->BuildLevel;
  // Stages count from 1, the list from 0. With factors 1 and 1.5, stage 2 and an AdditionLv of 5
  // give 7.5, floored to 7; stage 3 has no factor and gives 0.
  if (!pet.CurDefine || stage < 1 || stage > std::ssize(factors)) return 0;
  return engine::ToInteger<int32_t>(std::floor(factors[stage - 1] * static_cast<float>(pet.CurDefine->AdditionLv)));
}

}  // namespace

void TrainingGround::Awake() {
  UIUtils::ButtonAddListener(RewardBubbleBtn, [this] { TrainDone(); });
  // The event goes to each ground, and EndTrain picks out its own by the id.
  EventCenter::AddListener<EventMsgType::TrainingTimeUp, &TrainingGround::EndTrain>(this);
}

// A ground that is shown again starts out free, and must be given its training anew.
void TrainingGround::OnEnable() { ReSet(); }

void TrainingGround::Update() {
  UITrainingController& controller = UITrainingController::Instance();
  if (!controller.isStartCheck || isTraining) return;
  engine::Node& pet = *controller.CurBuildPetCtrl->node;
  if ((pet.WorldPosition() - node->WorldPosition()).Length() < catchDistance) {
    controller.CurCheckTrainingGround = this;
    // Snaps the pet to the ground. The next drag event puts it back under the pointer, so it can
    // still be pulled away.
    pet.SetWorldPosition(node->WorldPosition());
    return Selecting();
  }
  // Clears only its own claim, since another ground may have made one in this frame.
  if (controller.CurCheckTrainingGround == this) controller.CurCheckTrainingGround = nullptr;
  // Also when a neighbour has taken the pet over within this frame.
  NoSelecting();
}

void TrainingGround::SetData(BuildPetCtrl* petCtrl) {
  if (isTraining) return;
  if (!petCtrl) return MyLog::LogColor("petCtrl为空", DebugColorType::Red);
  const int32_t type = petCtrl->BuildingInfo->BuildType;
  // Nothing is marked here, so the ground stays free until the answer. The lambda holds a Ref,
  // which turns false if the ground is gone by then.
  UITrainingController::Instance().model.StartTraining(TrainingID, type,
                                                       [ground = engine::Ref(this), type](int32_t timeLeft) {
                                                         if (ground) ground->OnStarted(type, timeLeft);
                                                       });
}

// The view may have made its pets anew since the request.
void TrainingGround::OnStarted(int32_t buildType, int32_t timeLeft) {
  if (BuildPetCtrl* pet = UITrainingController::Instance().view->FindPet(buildType)) SetData(*pet, timeLeft);
  PlayShortSound("Training");
  TutorialController::Instance().ReportStep(GuideStep::StartTraining);
}

void TrainingGround::SetData(BuildPetCtrl& petCtrl, int32_t timeLeft) {
  // Must come first, because it clears the pet and the flag that are set next.
  ReSet();
  PetCtrlCache = &petCtrl;
  // Stops the pet's walk before StartTrain moves it onto the ground.
  petCtrl.StartTrain();
  StartTrain(timeLeft);
}

void TrainingGround::StartTrain(int32_t timeLeft) {
  isTraining = true;
  // The full time comes from the row, not from the time left, so a training that is shown midway
  // has the right share: 150 of 600 seconds fill a quarter.
  AllTime = PetCtrlCache->CurDefine ? PetCtrlCache->CurDefine->Time : timeLeft;
  PetCtrlCache->node->SetWorldPosition(node->WorldPosition());
  TimerObj->node->Parent()->SetActive(true);
  TimerText->node->SetActive(true);
  Lighting->SetActive(true);
  RefreshTime(timeLeft);
  // A training that came with no time left has no timer and sends no event, so the bubble must be
  // brought up from here.
  if (timeLeft < 1) EndTrain(TrainingID);
}

void TrainingGround::RefreshTime(int32_t timeRefresh) {
  TimerText->SetText(TimeUtil::ConvertToHMS(timeRefresh));
  TimerObj->SetFillAmount(AllTime > 0 ? static_cast<float>(timeRefresh) / static_cast<float>(AllTime) : 0);
}

void TrainingGround::EndTrain(int32_t trainingID) {
  if (trainingID != TrainingID) return;
  TimerObj->node->Parent()->SetActive(false);
  // A hidden ground or one without a pet gets no bubble.
  if (!node->ActiveInHierarchy() || !PetCtrlCache) return;
  TimerText->node->SetActive(false);
  RewardBubbleBtn->node->SetActive(true);
  // The level isn't raised yet, so CurDefine is still the row of the level just trained.
  RewardAddition->SetText(FormatText("+{0}", PowerGain(*PetCtrlCache)));
  TutorialController::Instance().ReportStep(GuideStep::AwaitTraining);
}

// The bubble stays until the server has answered; only then does OnSettled change anything.
void TrainingGround::TrainDone() {
  UITrainingController::Instance().model.SettleTraining(TrainingID, [ground = engine::Ref(this)] {
    if (ground) ground->OnSettled();
  });
}

void TrainingGround::OnSettled() {
  PetInfo& info = *PetCtrlCache->BuildingInfo;
  // Raised before the pet's EndTrain, which shows the level and looks up the next row from it.
  ++info.TrainingLevel;
  if (auto* building = Buildings().GetPbModelByTypeId(info.BuildType)) {
    // The pet's record is a copy of the building's values, so both have to be raised.
    building->TrainingLevel = info.TrainingLevel;
  }
  PetCtrlCache->EndTrain();
  UITrainingController::Instance().view->ShowHint();
  PopTxt();
  // Comes after all that uses the pet, because it drops the reference.
  ReSet();
  EventCenter::Broadcast<EventMsgType::TrainingRedDot>();
  UIPVEController::Instance().model->CheckChallengeDot();
}

void TrainingGround::PopTxt() {
  // Takes over the bubble's text, so the gain isn't computed again from the row of the following
  // level.
  popTxt->SetText("<sprite index=3>" + RewardAddition->Text());
  popTxt->node->SetActive(true);
  Invoke(1, [this] { popTxt->node->SetActive(false); });
}

void TrainingGround::CancelTrain() {
  // The pet walks off with its level unchanged.
  if (PetCtrlCache) PetCtrlCache->EndTrain();
}

// Only forgets the pet. One that is still training has to be released through its EndTrain first,
// or it stays standing with isTraining set.
void TrainingGround::ReSet() {
  RewardBubbleBtn->node->SetActive(false);
  TimerObj->node->Parent()->SetActive(false);
  Lighting->SetActive(false);
  NoSelecting();
  PetCtrlCache = nullptr;
  isTraining = false;
}

void TrainingGround::Selecting() { node->SetScale(1.2f); }

void TrainingGround::NoSelecting() { node->SetScale(1); }
