#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"

#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "protocol/hideTask.pb.h"

namespace NetWorkRespond {

static void RspHideTaskReward(const protoDef::resHideTaskReward&) {
  ReceiveMsg();
  if (UIBackGround* city = BackGroundController::Instance().uiBackGround) city->GetStatueDiamondSuccess();
}

static void StatueFailed() {
  if (UIBackGround* city = BackGroundController::Instance().uiBackGround) city->UpdateStatueImage();
}

static void CheckPendingSign() {
  if (UIBackGround* city = BackGroundController::Instance().uiBackGround) city->CheckPendingSign();
}

static const Handlers backGroundHandlers{RspHideTaskReward};
static const Failure statueFailure(ProtoBufType::HideTaskReward, StatueFailed);
static const Failure buildingFailure(ProtoBufType::UpgradeBuilding, CheckPendingSign);

}  // namespace NetWorkRespond
