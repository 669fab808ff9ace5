#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UIDragon/UIDragonController.h"
#include "protocol/flashAd.pb.h"

namespace NetWorkRespond {

static void RspGetFlashAD(const protoDef::resGetFlashAD& answer) {
  ReceiveMsg();
  UIDragonController::Instance().SetRequestIndex(answer.index());
}

static void RspFlashADReward(const protoDef::resGetFlashADReward& answer) {
  ReceiveMsg();
  UIDragonController::Instance().OnRewardsConfirmed(answer.index());
}

static const Failure dragonFailure(ProtoBufType::FlashADReward, [] { UIDragonController::Instance().OnClaimFailed(); });
static const Handlers dragonHandlers{RspGetFlashAD, RspFlashADReward};

}  // namespace NetWorkRespond
