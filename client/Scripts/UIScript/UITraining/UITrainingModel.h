#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"
#include "engine/base/Object.h"

class Timer;
namespace protoDef {
class resGetTraining;
class resSettleTraining;
class resStartTraining;
}  // namespace protoDef

// The pet of a production building.
struct PetInfo {
  int32_t BuildingID = 0;  // the row of the building's present stage
  int32_t BuildType = 0;
  int32_t BuildLevel = 0;  // that stage
  int32_t TrainingLevel = 0;
};

// A training on a ground, running or waiting to be collected. It counts down for as long as it exists, and broadcasts
// TrainingTimeUp at 0, unless it was made with no time left.
class TrainingInfo : public engine::Object {
 public:
  int32_t TrainGroundID;
  int32_t BuildingTypeID;
  int32_t TimeLeft;  // seconds
  bool TrainFinish;

  TrainingInfo(uint32_t trainID, uint32_t typeID, uint32_t time);

 private:
  void TimeUpdate();
  void TimeEndCallBack();
  std::shared_ptr<Timer> timer;
};

// The pets, and the trainings as the server has told them. Grounds are numbered from 1.
class UITrainingModel : public BaseModel {
 public:
  std::map<int32_t, TrainingInfo> TrainingInfoDic;    // by ground
  std::vector<std::shared_ptr<PetInfo>> PetInfoList;  // in the order of the buildings

  void Init();
  bool IsFinishTraining() const;  // any of them waits to be collected
  bool HasTrained() const;        // or trains for the first time
  void UpdatePetInfoList();       // makes new records from the buildings

  void GetTraining();
  void ResGetTraining(const protoDef::resGetTraining& answer);
  // One start and one settlement at a time; a failed one is never called back.
  void StartTraining(int32_t trainingID, int32_t buildingID, std::function<void(int32_t timeLeft)> callBack);
  void ResStartTraining(const protoDef::resStartTraining& answer);
  void SettleTraining(int32_t trainingID, std::function<void()> callBack);
  void ResSettleTraining(const protoDef::resSettleTraining& answer);

 private:
  const TrainingInfo& AddTraining(uint32_t trainingID, uint32_t buildingID, uint32_t timeLeft);
  void OnBuildingTransition(int32_t buildID);

  std::function<void(int32_t)> StartTrainingCallBack;
  std::function<void()> SettleTrainingCallBack;
};
