/*
 * Offers the dragon's reward behind one button and registers itself with UIDragonController, which
 * runs the advert and the claim. Each Refresh frees the button and sends GetFlashAD.
 */
#include "client/Scripts/UIScript/UIDragon/UIDragonView.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/Network/Request/UIDragon.h"
#include "client/Scripts/UIScript/UIDragon/UIDragonController.h"
#include "engine/scene/Type.h"

COMPONENT(UIDragonView, UIBase, FIELD(GetRewardsBtn))

void UIDragonView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(GetRewardsBtn, [this] { AdsBtnClick(); });
}

void UIDragonView::SetViewToControl() { UIDragonController::Instance().DragonView = this; }

void UIDragonView::Refresh() {
  GetRewardsBtn->AllowClick();
  NetWorkRequest::GetFlashAD();
}

void UIDragonView::AdsBtnClick() {
  // Stays paused until the next Refresh or until the controller reports a failure, so a second tap
  // can't request another advert.
  GetRewardsBtn->PauseClick();
  UIDragonController::Instance().RequestRewardAd(AdsType::FlashingAds);
}
