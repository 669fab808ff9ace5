#include "client/Scripts/UIScript/UIECom/UIMarketDes.h"

#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/UIScript/UIECom/EComController.h"
#include "client/Scripts/UIScript/UIECom/UIECom.h"
#include "engine/scene/Type.h"
#include "tables/ServiceTables.h"

COMPONENT(UIMarketDes, UIDescription, FIELD(refreshTimeBtn), FIELD(refrenshTimeTxt), FIELD(specialtyConsumeTxt))

void UIMarketDes::Awake() {
  UIDescription::Awake();
  // The loading view keeps a second tap away until the answer is there.
  UIUtils::ButtonAddListener(refreshTimeBtn, [] { EComController::Instance().uieCom->OnRefreshSpecialtyBtnClicked(); });
  specialtyConsumeTxt->SetText(std::to_string(DiamondPrice(QuenmarkConfig::AdsInfoType::RefreshSpecialty)));
  RefreshTime(MarketDesController::Instance().secondsToRefresh);
}

void UIMarketDes::SetViewToControl() { MarketDesController::Instance()._uiMarketDes = this; }

void UIMarketDes::Refresh() {
  UIDescription::Refresh();
  isClosing = false;
}

// Closing a form that is hidden already never comes to OnClosed.
void UIMarketDes::OnClosing() { isClosing = node->ActiveSelf(); }

void UIMarketDes::OnClosed() {
  isClosing = false;
  UIDescription::OnClosed();
}

void UIMarketDes::RefreshTime(int32_t time) {
  refrenshTimeTxt->SetText(Localization::Get("SpecialtyRefreshTime", time));
}

void MarketDesController::RefreshTime(int32_t time) {
  secondsToRefresh = time;
  if (_uiMarketDes) _uiMarketDes->RefreshTime(time);
}
