#include "client/Scripts/UIScript/UILive/UILiveAds.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Request/UILive.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIECom/EComController.h"
#include "client/Scripts/UIScript/UILive/LiveController.h"
#include "client/Scripts/UIScript/UILive/UILive.h"
#include "engine/scene/Type.h"
#include "tables/FloatTools.h"
#include "tables/ServiceTables.h"

using QuenmarkConfig::AdsInfoType;

COMPONENT(UILiveAds, UIBase, FIELD(successRateTxt), FIELD(DiamondTxt), FIELD(descriptionTxt), FIELD(adsBtn),
          FIELD(diamondBtn), FIELD(closeBtn))

void UILiveAds::Awake() {
  UIBase::Awake();
  const auto* boost = ConfigHelper::tableConfig->GetAdvertiseById(AdsInfoType::EComCapacity);
  const std::string bonus = FloatTools::StandardizedPercentValue(boost ? boost->Arg3 : 0);
  successRateTxt->SetText(Localization::Get("LivePropsRisk", bonus));
  descriptionTxt->SetText(Localization::Get("LiveDescription", bonus));
  DiamondTxt->SetText(std::to_string(DiamondPrice(AdsInfoType::LiveSuccessRate)));
  UIUtils::ButtonAddListener(adsBtn, [this] { ClickAdsBtn(); });
  UIUtils::ButtonAddListener(diamondBtn, [this] { ClickDiamondBtn(); });
  UIUtils::ButtonAddListener(closeBtn, [this] { CloseUIBase(); });
  EventCenter::AddListener<EventMsgType::AdsPlayFailed, &UILiveAds::AdsCallBack>(this);
}

void UILiveAds::Refresh() { SetChosen(false); }

// After a choice, the boost's answer or its failure resumes the show.
void UILiveAds::OnClosing() {
  if (!isChosen) LiveController::Instance().liveModel->TimerResume();
}

void UILiveAds::SetChosen(bool value) {
  isChosen = value;
  adsBtn->SetInteractable(!value);
  diamondBtn->SetInteractable(!value);
}

void UILiveAds::ClickAdsBtn() {
  SetChosen(true);
  SystemControl::Get<AdsSystem>()->ShowAds(AdsType::LiveCommerce, [this] {
    CloseUIBase();
    LiveController::Instance().uiLive->adsBtn->node->SetActive(false);  // a show has one boost
    NetWorkRequest::LiveAd(false);
    MyLog::Log("直播中看广告！");
  });
}

void UILiveAds::ClickDiamondBtn() {
  if (!Ledger().ConsumeDiamond(DiamondPrice(AdsInfoType::LiveSuccessRate), true)) return;
  SetChosen(true);
  NetWorkRequest::LiveAd(true);
  LiveController::Instance().uiLive->DiamondCallBack();
  CloseUIBase();
}

void UILiveAds::AdsCallBack(AdsType adsType) {
  if (adsType != AdsType::LiveCommerce) return;
  SetChosen(false);
  LiveController::Instance().liveModel->TimerResume();
}
