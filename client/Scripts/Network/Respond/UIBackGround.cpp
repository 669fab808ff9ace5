#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"

#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "protocol/hideTask.pb.h"

namespace NetWorkRespond {

static void RspHideTaskReward(const protoDef::resHideTaskReward&) {
  ReceiveMsg();
  if (UIBackGround* city = BackGroundController::Instance().uiBackGround) city->GetStatueDiamondSuccess();
}

static void BuildingRefused() {
  if (UIBackGround* city = BackGroundController::Instance().uiBackGround) city->BuildingRefused();
}

static void AnswerLost() {
  if (UIBackGround* city = BackGroundController::Instance().uiBackGround) city->AnswerLost();
}

static const Handlers handlers{RspHideTaskReward};
static const Refusal refusal(ProtoBufType::UpgradeBuilding, BuildingRefused);
static const Reconnection reconnection(AnswerLost);

}  // namespace NetWorkRespond
