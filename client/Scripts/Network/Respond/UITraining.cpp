#include "client/Scripts/DataStructure/LoginData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UITraining/UITrainingController.h"
#include "protocol/training.pb.h"

namespace NetWorkRespond {

static UITrainingModel& Trainings() { return UITrainingController::Instance().model; }

static void ResGetTraining(const protoDef::resGetTraining& answer) { Trainings().ResGetTraining(answer); }

static void ResStartTraining(const protoDef::resStartTraining& answer) {
  ReceiveMsg();
  Trainings().ResStartTraining(answer);
}

static void ResSettleTraining(const protoDef::resSettleTraining& answer) {
  ReceiveMsg();
  Trainings().ResSettleTraining(answer);
}

static void FetchTrainings() { Trainings().GetTraining(); }

// A settlement whose answer was lost may have raised a level.
static void CatchUpTrainingLevels() {
  for (const protoDef::building& building : LastLogin().Buildings) {
    if (auto* model = Buildings().FindPbModel(static_cast<int32_t>(building.buildingid()))) {
      model->TrainingLevel = static_cast<int32_t>(building.traininglevel());
    }
  }
  Trainings().UpdatePetInfoList();
  UITrainingController::Instance().ReloadView();
}

static const Handlers trainingHandlers{ResGetTraining, ResStartTraining, ResSettleTraining};
static const Failure trainingFailure({ProtoBufType::StartTraining, ProtoBufType::SettleTraining}, FetchTrainings);
static const Reconnection trainingReconnection(CatchUpTrainingLevels);

}  // namespace NetWorkRespond
