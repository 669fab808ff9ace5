/*
 * Keeps the running and finished trainings by ground, and a record for each building's pet.
 * Requests go out through NetWorkRequest, and the matching Res method changes the map before it
 * calls back or refreshes the view. Each training counts down by its own timer, reports the time
 * through the controller and announces its end by event. Building events rebuild the pets, and
 * stale server data leads to a new request for the whole list.
 */
#include "client/Scripts/UIScript/UITraining/UITrainingModel.h"

#include <algorithm>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/Scripts/Network/Request/UITraining.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UITraining/UITrainingController.h"
#include "protocol/training.pb.h"

TrainingInfo::TrainingInfo(uint32_t trainID, uint32_t typeID, uint32_t time)
    : TrainGroundID(static_cast<int32_t>(trainID)),
      BuildingTypeID(static_cast<int32_t>(typeID)),
      TimeLeft(static_cast<int32_t>(time)),
      TrainFinish(time == 0) {
  // Such a training gets no timer and no event; the ground shows the bubble by itself when it is
  // given 0 seconds.
  if (TrainFinish) return;
  timer = Timer::RegisterInterval(
      this, static_cast<float>(TimeLeft), [this] { TimeEndCallBack(); }, 1, [this] { TimeUpdate(); });
}

void TrainingInfo::TimeUpdate() {
  TimeLeft = timer->SecondsLeft();
  UITrainingController::Instance().RefreshTrainingTime(TrainGroundID, TimeLeft);
}

void TrainingInfo::TimeEndCallBack() {
  TimeLeft = 0;
  // Set before the broadcasts, so a listener that asks IsFinishTraining already gets true.
  TrainFinish = true;
  EventCenter::Broadcast<EventMsgType::TrainingTimeUp>(TrainGroundID);
  EventCenter::Broadcast<EventMsgType::TrainingRedDot>();
}

void UITrainingModel::Init() {
  EventCenter::AddListener<EventMsgType::ProductBuildingUnlock, &UITrainingModel::UpdatePetInfoList>(this);
  EventCenter::AddListener<EventMsgType::BuildingTransition, &UITrainingModel::OnBuildingTransition>(this);
  EventCenter::AddListener<EventMsgType::ServerDataStale, &UITrainingModel::GetTraining>(this);
  // The pets are made before the request, so they are there when its answer reloads the view.
  UpdatePetInfoList();
  GetTraining();
}

bool UITrainingModel::IsFinishTraining() const {
  return std::ranges::any_of(TrainingInfoDic, [](const auto& entry) { return entry.second.TrainFinish; });
}

bool UITrainingModel::HasTrained() const {
  return !TrainingInfoDic.empty() ||
         std::ranges::any_of(PetInfoList, [](const auto& pet) { return pet->TrainingLevel > 0; });
}

void UITrainingModel::UpdatePetInfoList() {
  // Pet objects that share the old records keep them alive, but no longer see changes made to the
  // list.
  PetInfoList.clear();
  for (const auto& building : Buildings().DicPbModels()) {
    PetInfoList.push_back(std::make_shared<PetInfo>(
        PetInfo{building->buildid, building->buildTypeId(), building->curLevel, building->TrainingLevel}));
  }
}

// A new stage ends the training of the building's pet. The server drops it too, without a message.
void UITrainingModel::OnBuildingTransition(int32_t buildID) {
  // Has to run first: buildID is compared with the row of the building's present stage, which the
  // old records don't hold.
  UpdatePetInfoList();
  for (const auto& pet : PetInfoList) {
    if (pet->BuildingID != buildID) continue;
    // Trainings know only the type of the building, so the pet's record serves to get from the row
    // to the type.
    std::erase_if(TrainingInfoDic, [&](const auto& entry) { return entry.second.BuildingTypeID == pet->BuildType; });
  }
  EventCenter::Broadcast<EventMsgType::TrainingRedDot>();
}

const TrainingInfo& UITrainingModel::AddTraining(uint32_t trainingID, uint32_t buildingID, uint32_t timeLeft) {
  const auto ground = static_cast<int32_t>(trainingID);
  // try_emplace leaves an existing entry as it is, so the old training and its countdown must go
  // first.
  TrainingInfoDic.erase(ground);
  // Built in place, because the timer's callbacks hold the address of the object. Entries of a map
  // don't move.
  return TrainingInfoDic.try_emplace(ground, trainingID, buildingID, timeLeft).first->second;
}

void UITrainingModel::GetTraining() { NetWorkRequest::GetTraining(); }

void UITrainingModel::ResGetTraining(const protoDef::resGetTraining& answer) {
  // The answer replaces all that was known; a ground that it doesn't name is free.
  TrainingInfoDic.clear();
  for (const auto& info : answer.traininginfo()) AddTraining(info.trainingid(), info.buildingid(), info.timeleft());
  EventCenter::Broadcast<EventMsgType::TrainingRedDot>();
  UITrainingController::Instance().ReloadView();
}

void UITrainingModel::StartTraining(int32_t trainingID, int32_t buildingID, std::function<void(int32_t)> callBack) {
  StartTrainingCallBack = std::move(callBack);
  // A finished training blocks its ground as well, until it is settled.
  if (TrainingInfoDic.contains(trainingID)) {
    return MyLog::LogColor(FormatText("当前训练场已存在训练数据，训练场ID：{0}", trainingID), DebugColorType::Red);
  }
  NetWorkRequest::StartTraining(trainingID, buildingID);
}

void UITrainingModel::ResStartTraining(const protoDef::resStartTraining& answer) {
  const TrainingInfo& training = AddTraining(answer.trainingid(), answer.buildingid(), answer.timeleft());
  // The time may be 0, and the ground then goes straight to its bubble.
  if (StartTrainingCallBack) StartTrainingCallBack(training.TimeLeft);
}

void UITrainingModel::SettleTraining(int32_t trainingID, std::function<void()> callBack) {
  SettleTrainingCallBack = std::move(callBack);
  if (!TrainingInfoDic.contains(trainingID)) {
    return MyLog::LogColor(FormatText("当前训练场不存在训练数据，训练场ID：{0}", trainingID), DebugColorType::Red);
  }
  NetWorkRequest::SettleTraining(trainingID);
}

void UITrainingModel::ResSettleTraining(const protoDef::resSettleTraining& answer) {
  // Erased before the callback, so the red dot event that the ground sends from there no longer
  // counts this training.
  TrainingInfoDic.erase(static_cast<int32_t>(answer.trainingid()));
  if (SettleTrainingCallBack) SettleTrainingCallBack();
}
