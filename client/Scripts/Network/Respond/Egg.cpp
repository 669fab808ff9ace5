#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/Egg/EggController.h"
#include "protocol/egg.pb.h"

namespace NetWorkRespond {

static void ResGetEggInfo(const protoDef::resGetEggInfo& answer) { EggController::Instance().model.ResGetData(answer); }

static void ResEggIncubation(const protoDef::resEggIncubation&) {
  ReceiveMsg();
  EggController::Instance().model.ResGetEggIncubation();
}

static void ResEggReward(const protoDef::resEggReward&) {
  ReceiveMsg();
  EggController::Instance().model.ResGetEggReward();
}

static void FetchEgg() { EggController::Instance().model.GetData(); }

static const Handlers eggHandlers{ResGetEggInfo, ResEggIncubation, ResEggReward};
static const Failure eggFailure({ProtoBufType::EggIncubation, ProtoBufType::EggReward}, FetchEgg);

}  // namespace NetWorkRespond
