#include "client/Scripts/UIScript/UILive/UILive.h"

#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/UIECom/EComController.h"
#include "client/Scripts/UIScript/UILive/LiveController.h"
#include "client/Scripts/UIScript/UILive/LiveModel.h"
#include "client/Scripts/UIScript/UILive/UILiveResult.h"
#include "protocol/eCommerce.pb.h"
#include "tables/ServiceTables.h"

namespace NetWorkRespond {

// Null until the e-commerce building stands.
static LiveModel* Show() { return LiveController::Instance().liveModel.get(); }

static void RspStartLive(const protoDef::resECommerceBringGoodsStart& answer) {
  ReceiveMsg();
  if (!Show()) return;
  Show()->CurRiskValue = answer.risk();
  EComController::Instance().StartLiveCallBack();
}

static void RspGiveGift(const protoDef::resECommerceBringGoodsGiveGift& answer) {
  ReceiveMsg();
  if (Show()) Show()->CurRiskValue = answer.risk();
  // The gift's gain has flown to the chance before a late answer, which that doesn't show yet.
  UILive* window = LiveController::Instance().uiLive;
  if (window && window->riskTxtPool->SpawnedCount() == 0) window->RefreshRisk();
}

static void RspLiveAd(const protoDef::resECommerceBringGoodsAd& answer) {
  ReceiveMsg();
  Balances::ReadAgain();  // the price was counted with the choice, and a total may have come since
  if (Show()) Show()->CurRiskValue = answer.risk();
  if (UILive* window = LiveController::Instance().uiLive) window->AdsCallBack();
}

static void RspLiveEnd(const protoDef::resECommerceBringGoodsSettle& answer) {
  if (!Show()) return;
  Show()->LiveEndCallBack(answer.success(), answer.coin(), answer.gdp(), answer.rewardindex(), answer.riskid());
}

static void RspEcomRecoverDamage(const protoDef::resECommerceBringGoodsRecoverDamages&) {
  ReceiveMsg();
  Ledger().ConsumeDiamond(DiamondPrice(QuenmarkConfig::AdsInfoType::EcomRecoverDamage), true);
  UIManager::Instance().CloseUIForms("UILiveResult");
  LiveController::Instance().ResetData();
  NetWorkRequest::GetPlayerCoin();
}

static const Handlers liveHandlers{RspStartLive, RspGiveGift, RspLiveAd, RspLiveEnd, RspEcomRecoverDamage};

static const Refusal liveSettlementRefusal(ProtoBufType::ECommerceBringGoodsSettle, [] { Show()->AbandonShow(); });
static const Failure boostFailure(ProtoBufType::ECommerceBringGoodsAd, [] {
  Show()->TimerResume();
  if (UILive* window = LiveController::Instance().uiLive) window->adsBtn->node->SetActive(true);
});
static const Loss recoveryLoss(ProtoBufType::ECommerceBringGoodsRecoverDamages, [] {
  if (UILiveResult* form = LiveController::Instance().uiLiveResult) form->diamondReceiveBtn->SetInteractable(true);
});

}  // namespace NetWorkRespond
