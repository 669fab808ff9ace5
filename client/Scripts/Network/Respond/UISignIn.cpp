#include "client/Scripts/Network/Request/UISignIn.h"

#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UISignIn/UISignInController.h"
#include "protocol/signIn.pb.h"

namespace NetWorkRespond {

static void RspGetSignIn(const protoDef::resGetSignIn& answer) {
  UISignInController& controller = UISignInController::Instance();
  controller.isSignIn = answer.signed_();
  controller.model.signInDay = static_cast<int32_t>(answer.days());
  controller.model.RefreshData();
}

static void RspSignIn(const protoDef::resSignIn& answer) {
  ReceiveMsg();
  UISignInController& controller = UISignInController::Instance();
  controller.isSignIn = answer.signed_();
  controller.model.signInDay = static_cast<int32_t>(answer.days());
  controller.GetSignInRewards(answer.days());
  controller.model.RefreshData();
}

static const Failure signInFailure(ProtoBufType::SignIn, NetWorkRequest::GetSignIn);
static const Handlers signInHandlers{RspGetSignIn, RspSignIn};

}  // namespace NetWorkRespond
