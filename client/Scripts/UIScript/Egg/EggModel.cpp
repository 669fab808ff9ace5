#include "client/Scripts/UIScript/Egg/EggModel.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Request/Egg.h"
#include "client/Scripts/UIScript/Egg/EggController.h"
#include "client/Scripts/UIScript/Egg/EggView.h"
#include "protocol/egg.pb.h"
#include "tables/PetTables.h"

void EggModel::Init() {
  define = &ConfigHelper::tableConfig->Egg.at(0);
  EventCenter::AddListener<EventMsgType::ServerDataStale, &EggModel::GetData>(this);
  GetData();
}

bool EggModel::IsHatched() const { return eggData->hatchCount >= define->IshatchCount; }

bool EggModel::IsDoneToday() const { return IsHatched() ? eggData->isTodayGet : eggData->ishatch; }

void EggModel::GetData() { NetWorkRequest::GetEggInfo(); }

void EggModel::ResGetData(const protoDef::resGetEggInfo& answer) {
  eggData = {.ishatch = answer.incubationflag(),
             .hatchCount = static_cast<int32_t>(answer.incubationdays()),
             .isTodayGet = answer.rewardflag()};
  if (EggView* view = EggController::Instance().view) view->ShowIfUnlocked();
}

void EggModel::GetEggIncubation(std::function<void()> callBack) {
  GetEggIncubationCallBack = std::move(callBack);
  NetWorkRequest::GetEggIncubation();
}

void EggModel::ResGetEggIncubation() {
  if (!eggData) return;
  eggData->ishatch = true;
  if (GetEggIncubationCallBack) GetEggIncubationCallBack();
}

void EggModel::GetEggReward(std::function<void()> callBack) {
  GetEggRewardCallBack = std::move(callBack);
  NetWorkRequest::GetEggReward();
}

void EggModel::ResGetEggReward() {
  if (!eggData) return;
  eggData->isTodayGet = true;
  if (GetEggRewardCallBack) GetEggRewardCallBack();
  if (EggView* view = EggController::Instance().view) view->UpdateUI();
}
