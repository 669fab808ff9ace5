/*
 * Runs the pop-up that sells one popularity boost, paid for with an advert or with diamonds. Both
 * ways end in Boost, which has the controller add the popularity and then closes the form and
 * lifts the pause. Diamonds lead there at once, an advert only through the callback given to the
 * ads system. Both buttons are locked as soon as a way is chosen, and a failed advert unlocks them
 * again.
 */
#include "client/Scripts/UIScript/UIBeautyContest/UIBeautyContestAds.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/Network/Request/UIBeautyContest.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIBeautyContest/BeautyContestController.h"
#include "engine/scene/Type.h"
#include "tables/ServiceTables.h"

COMPONENT(UIBeautyContestAds, UIBase, FIELD(PopularityTxt), FIELD(DiamondTxt), FIELD(adsBtn), FIELD(diamondBtn),
          FIELD(closeBtn))

void UIBeautyContestAds::Awake() {
  UIBase::Awake();
  // Read once, so that the price on the label and the amount that is charged are the same number.
  consumeDiamond = DiamondPrice(QuenmarkConfig::AdsInfoType::BeautyContest);
  PopularityTxt->SetText("+" + ToText(BeautyContestController::GetAdsAddition()));
  DiamondTxt->SetText(ToText(consumeDiamond));
  UIUtils::ButtonAddListener(adsBtn, [this] { ClickAdsBtn(); });
  UIUtils::ButtonAddListener(diamondBtn, [this] { ClickDiamondBtn(); });
  UIUtils::ButtonAddListener(closeBtn, [this] { Close(); });
  EventCenter::AddListener<EventMsgType::AdsPlayFailed, &UIBeautyContestAds::OnBeautyContestAdsPlayFailed>(this);
}

void UIBeautyContestAds::ClickAdsBtn() {
  AllowBoosts(false);
  // The callback may come after the form is gone, so it holds a reference that it tests before the
  // boost. The click is reported in either case.
  SystemControl::Get<AdsSystem>()->ShowAds(AdsType::BeautyContest, [self = engine::Ref<UIBeautyContestAds>(this)] {
    SDKTool::OnAdsClickedEvent(2);
    if (self) self->Boost();
  });
}

// The boost counts at once; its answer takes the diamonds.
void UIBeautyContestAds::ClickDiamondBtn() {
  // Without enough diamonds nothing is locked or sent, and the form stays open for another choice.
  if (!Ledger().ConsumeDiamond(consumeDiamond, false)) return;
  AllowBoosts(false);
  NetWorkRequest::BeautyIncreasePopularity();
  Boost();
}

void UIBeautyContestAds::Boost() {
  BeautyContestController::Instance().AddPopularity(false, nullptr);
  Close();
}

void UIBeautyContestAds::Close() {
  CloseUIBase();
  BeautyContestController::Instance().SetGamePause(false);
}

void UIBeautyContestAds::AllowBoosts(bool allow) {
  adsBtn->SetInteractable(allow);
  diamondBtn->SetInteractable(allow);
}

void UIBeautyContestAds::OnBeautyContestAdsPlayFailed(AdsType adsType) {
  MyLog::Log("村花大赛广告失败回调， 广告类型：" + QuenmarkConfig::NameOf(adsType));
  // The event is raised with the type of the advert that failed, so failures of other types must
  // not unlock this form.
  if (adsType != AdsType::BeautyContest) return;
  AllowBoosts(true);
  BeautyContestController::Instance().SetGamePause(false);
}
