#include "client/Scripts/Network/Request/UIECom.h"

#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/UIECom/EComController.h"
#include "client/Scripts/UIScript/UIECom/Purchase/UISpecialtyPurchase.h"
#include "protocol/eCommerce.pb.h"
#include "tables/FloatTools.h"
#include "tables/ServiceTables.h"

namespace NetWorkRespond {

using QuenmarkConfig::AdsInfoType;

// Null until the e-commerce building stands.
static EcomModel* Market() { return EComController::Instance().ecomModel.get(); }

static void TakePrice(AdsInfoType action) { Ledger().ConsumeDiamond(DiamondPrice(action), true); }

static void RspGetECommerceGoods(const protoDef::resGetECommerceGoods& answer) {
  ReceiveMsg();
  if (Market()) Market()->SetEcomData(answer, false);
}

static void RspEcomBuy(const protoDef::resECommerceBuy&) {
  ReceiveMsg();
  const UISpecialtyPurchase* dialog = EComController::Instance().uiSpecialtyPurchase;
  if (dialog && dialog->AddSpecialtyCallBack) dialog->AddSpecialtyCallBack();
}

static void RspEcomAdRefresh(const protoDef::resECommerceAdRefresh& answer) {
  ReceiveMsg();
  if (!Market()) return;
  Market()->SetEcomData(answer.refresh(), true);
  TakePrice(AdsInfoType::RefreshSpecialty);
}

static void RspEcomAdCapacity(const protoDef::resECommerceAdCapacity& answer) {
  ReceiveMsg();
  if (!Market()) return;
  Market()->StartLiftTimer(FloatTools::ToInt32(answer.adcapacityseconds()));
  TakePrice(AdsInfoType::WarehouseCapacity);
  MyLog::LogColor("开启仓库容量的计时器", DebugColorType::Red);
}

static void RspGetEcomCount(const protoDef::resGetECommerceCount& answer) {
  if (!Market()) return;
  Market()->UpdateLiveTimes(FloatTools::ToInt32(answer.count()), FloatTools::ToInt32(answer.recoverseconds()));
}

static void RspEcomAddCount(const protoDef::resECommerceAddCount& answer) {
  ReceiveMsg();
  if (!Market()) return;
  Market()->UpdateLiveTimesAds(FloatTools::ToInt32(answer.count()), FloatTools::ToInt32(answer.recoverseconds()));
  TakePrice(AdsInfoType::EComAdsLiveNum);
}

static const Handlers tradingHandlers{RspGetECommerceGoods, RspEcomBuy,      RspEcomAdRefresh,
                                      RspEcomAdCapacity,    RspGetEcomCount, RspEcomAddCount};

static const Failure marketFailure({ProtoBufType::ECommerceBuy, ProtoBufType::ECommerceAdRefresh,
                                    ProtoBufType::ECommerceAdCapacity},
                                   NetWorkRequest::GetEComGoods);
// The server may have granted it, and then the dialog offers more than gold and warehouse still allow.
static const Loss purchaseLoss(ProtoBufType::ECommerceBuy,
                               [] { UIManager::Instance().CloseUIForms("UISpecialtyPurchase"); });
static const Failure boughtShowFailure(ProtoBufType::ECommerceAddCount, NetWorkRequest::GetEcomCount);

}  // namespace NetWorkRespond
