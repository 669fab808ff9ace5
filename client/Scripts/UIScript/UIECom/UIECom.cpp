#include "client/Scripts/UIScript/UIECom/UIECom.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/TimeUtil.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/Network/Request/UIECom.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIECom/EComController.h"
#include "engine/scene/Type.h"
#include "tables/CommonTables.h"
#include "tables/ServiceTables.h"

using QuenmarkConfig::AdsInfoType;

COMPONENT(UIECom, UIBase, FIELD(goldTxt), FIELD(desBtn), FIELD(marketBtn), FIELD(spcToggleList), FIELD(refreshTimeTxt),
          FIELD(refreshSpecialtyBtn), FIELD(specialtyConsumeTxt), FIELD(scrollView), FIELD(emptyHint),
          FIELD(whCapacityTxt), FIELD(whLiftTimeObj), FIELD(whLiftTimeTxt), FIELD(whBtn), FIELD(whAddText),
          FIELD(whConsumeTxt), FIELD(openLiveBtn), FIELD(liveNumTimeTxt), FIELD(restoreBtn), FIELD(adsLiveNumTimeTxt),
          FIELD(restoreConsumeTxt))

namespace {

EcomModel& TradingModel() { return *EComController::Instance().ecomModel; }

// The diamonds are taken when the answer arrives.
bool CanAfford(AdsInfoType action) { return Ledger().ConsumeDiamond(DiamondPrice(action), false); }

}  // namespace

void UIECom::Awake() {
  UIBase::Awake();
  scrollView->Init(0, [this](engine::ListView& list, int index) { return UpdateFunc(list, index); });
  UIUtils::ButtonAddListener(whBtn, [this] { OnWhBtnClicked(); });
  UIUtils::ButtonAddListener(refreshSpecialtyBtn, [this] { OnRefreshSpecialtyBtnClicked(); });
  UIUtils::ButtonAddListener(restoreBtn, [this] { OnRestoreBtnClicked(); });
  UIUtils::ButtonAddListener(marketBtn, [] { EComController::Instance().OpenMarketDescription(); });
  UIUtils::ButtonAddListener(openLiveBtn, [] {
    MyLog::Log("进入直播准备界面");
    EComController::Instance().OpenUiLivePreparation();
  });
  UIUtils::ButtonAddListener(
      desBtn, [] { UIManager::Instance().ShowUIForms("UIDescription", QuenmarkConfig::DescriptionType::EcomDes); });
  EventCenter::AddListener<EventMsgType::GoldChange, &UIECom::OnGoldView>(this);
  EventCenter::AddListener<EventMsgType::AdsPlayFailed, &UIECom::OnAdsPlayFailed>(this);

  specialtyConsumeTxt->SetText(std::to_string(DiamondPrice(AdsInfoType::RefreshSpecialty)));
  whConsumeTxt->SetText(std::to_string(DiamondPrice(AdsInfoType::WarehouseCapacity)));
  restoreConsumeTxt->SetText(std::to_string(DiamondPrice(AdsInfoType::EComAdsLiveNum)));
}

void UIECom::SetViewToControl() { EComController::Instance().uieCom = this; }

void UIECom::Refresh() {
  restoreBtn->PauseClick();
  NetWorkRequest::GetEComGoods();
  NetWorkRequest::GetPlayerCoin();
  NetWorkRequest::GetPlayerGDP();
  if (EComController::Instance().ecomModel) TradingModel().GetLiveTimes();
}

void UIECom::OnClosing() { scrollView->SetCount(0); }

void UIECom::SetEcomView() {
  OnGoldView();
  LiftAdsDisplay();
  RefreshSpecialty();
  RefreshWarehouseView();
  if (!Data<bool>() || !*Data<bool>()) return;
  EComController::Instance().OpenMarketDescription();
  data.reset();
}

void UIECom::OnGoldView() { goldTxt->SetText(SystemControl::Get<PlayerSystem>()->GetGold().TokenCountText()); }

void UIECom::RefreshSpecialty() {
  const std::vector<Specialty>& offers = TradingModel().specialties;
  if (offers.size() != spcToggleList.size()) MyLog::Log("当前特产数量{0}", offers.size());
  for (size_t i = 0; i < spcToggleList.size(); ++i)
    spcToggleList[i]->UpdateInfo(i < offers.size() ? &offers[i] : nullptr);
}

void UIECom::RefreshWarehouseView() {
  scrollView->SetCount(static_cast<int>(TradingModel().SpecilatyDic.size()));
  scrollView->RefreshShown();
  emptyHint->SetActive(scrollView->Count() == 0);
  whCapacityTxt->SetText(EComController::Instance().GetCurWhCapacity());
}

engine::ListItem* UIECom::UpdateFunc(engine::ListView& list, int index) {
  const std::vector<Specialty>& stocks = TradingModel().SpecilatyDic;
  if (index < 0 || index >= std::ssize(stocks)) return nullptr;
  engine::ListItem* cell = list.NewItem("Specialty");
  cell->node->Get<UISpecialty>()->UpdateInfo(stocks[index]);
  return cell;
}

void UIECom::LiftAdsDisplay() {
  const bool isLifted = TradingModel().GetCurLiftTime() > 0;
  whLiftTimeObj->SetActive(isLifted);
  whBtn->AllowClickIf(!isLifted);
  whAddText->SetText(Localization::Get("EComMoreCapacity", TradingModel().GetAddWhCapacity()));
  whCapacityTxt->SetText(EComController::Instance().GetCurWhCapacity());
}

void UIECom::RefreshLiveTimesView() {
  const EcomModel& model = TradingModel();
  openLiveBtn->node->SetActive(model.LiveTimes >= 1);
  restoreBtn->node->SetActive(model.LiveTimes < 1);
  restoreBtn->AllowClickIf(model.isAdsTimerDone);
  if (model.isAdsTimerDone) adsLiveNumTimeTxt->SetText(Localization::Get("EComRestoreShow"));
}

void UIECom::SetLiveNumTxtActive(bool isActive) { liveNumTimeTxt->node->SetActive(isActive); }

void UIECom::RefreshTime(int32_t time) { refreshTimeTxt->SetText(Localization::Get("SpecialtyRefreshTime", time)); }

void UIECom::RefreshLiftTime(int32_t time) { whLiftTimeTxt->SetText(TimeUtil::ConvertToMS(time)); }

void UIECom::RefreshLiveNumTime(int32_t time) { liveNumTimeTxt->SetText(TimeUtil::ConvertToMS(time)); }

void UIECom::RefreshAdsLiveNumTime(int32_t time) { adsLiveNumTimeTxt->SetText(TimeUtil::ConvertToMS(time)); }

void UIECom::OnRefreshSpecialtyBtnClicked() {
  if (CanAfford(AdsInfoType::RefreshSpecialty)) NetWorkRequest::EcomAdRefresh();
}

void UIECom::OnWhBtnClicked() {
  if (!CanAfford(AdsInfoType::WarehouseCapacity)) return;
  whBtn->PauseClick();
  NetWorkRequest::EcomAdCapacity();
}

void UIECom::OnRestoreBtnClicked() {
  if (!CanAfford(AdsInfoType::EComAdsLiveNum)) return;
  MyLog::LogColor("直播带货次数广告的计时器", DebugColorType::Red);
  MyLog::Log("直播带货次数加1次！");
  NetWorkRequest::EcomAddCount();
}

void UIECom::OnAdsPlayFailed(AdsType type) {
  MyLog::Log("恢复带货广告失败回调， 广告类型：{0}", QuenmarkConfig::NameOf(type));
  if (type == AdsType::EcomAddCount) restoreBtn->AllowClick();
  if (type == AdsType::EcomIncreaseWarehouseCapacity) whBtn->AllowClick();
  if (type == AdsType::EcomRefreshSpecialty) refreshSpecialtyBtn->AllowClick();
}
