#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/UIScript/UIPolicy/PolicyController.h"
#include "client/Scripts/UIScript/UIPolicy/UISecretShop/SecretShopController.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "protocol/policy.pb.h"
#include "protocol/secretShop.pb.h"

namespace NetWorkRespond {

static void RspPolicyBuy(const protoDef::resPolicyBuy& answer) {
  PolicyController::Instance().OnRspPolicyBuySuccess(static_cast<int32_t>(answer.policyid()));
  ReceiveMsg();
}

static void RspSecretShopBuy(const protoDef::ResSecretShopBuy& answer) {
  ReceiveMsg();
  SecretShopController::Instance().OnRspShopItemBuySuccess(static_cast<int32_t>(answer.secretshopitemid()),
                                                           static_cast<int32_t>(answer.number()));
}

static const Handlers policyHandlers{RspPolicyBuy, RspSecretShopBuy};

static void PolicyRefused() {
  MyLog::LogColor("钻石不足以购买政策", DebugColorType::Red);
  Message::PushKey("DiamondLacked");
  NetWorkRequest::GetPlayerDiamond();
  UIManager::Instance().ShowUIForms("UIStoreView");
}

static void SecretShopRefused() {
  MyLog::LogError("the secret shop refused");
  Message::PushKey("DiamondLacked");
  NetWorkRequest::GetPlayerDiamond();
}

static const Refusal policyRefusal(ProtoBufType::PolicyBuy, PolicyRefused);
static const Refusal secretShopRefusal(ProtoBufType::SecretShopBuy, SecretShopRefused);

// The purchase may have been made, and then the dialog offers more than the diamonds still pay for.
static const Loss secretShopLoss(ProtoBufType::SecretShopBuy,
                                 [] { UIManager::Instance().CloseUIForms("UIShopItemPurchase"); });

// The login has set the income factor, which a policy whose answer was lost may have raised.
static const Reconnection incomeReconnection([] { EventCenter::Broadcast<EventMsgType::IncomeChange>(); });

}  // namespace NetWorkRespond
