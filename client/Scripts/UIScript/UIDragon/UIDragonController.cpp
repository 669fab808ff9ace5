/*
 * Runs a repeating cycle on one timer, in which each phase schedules the next: RefreshTimer begins
 * the rest, OnIntervalEnded opens the dragon's form, SetDragonIconStarted swaps it for the icon,
 * and that leads back to RefreshTimer. A click in either phase goes through RequestRewardAd, whose
 * callback sends the claim. OnRewardsConfirmed restarts the cycle and shows the reward, while a
 * failure only gives back the button or the icon.
 */
#include "client/Scripts/UIScript/UIDragon/UIDragonController.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/GameEnter/GameEnterController.h"
#include "client/Scripts/Network/Request/UIDragon.h"
#include "client/Scripts/SDK/SDKTool.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Rune/UIRuneController.h"
#include "client/Scripts/UIScript/UIDragon/UIDragonView.h"
#include "client/Scripts/UIScript/UIShowRewards/GiftRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UITopInfo/TopInfoController.h"
#include "client/Scripts/UIScript/UITopInfo/UITopInfoView.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "tables/FloatTools.h"
#include "tables/GeneralTables.h"

namespace {

constexpr int32_t firstRunDelay = 40;
constexpr int32_t adRequestedTarget = 53;
constexpr int32_t adRewardedTarget = 54;

const QuenmarkConfig::GeneralDefine& DragonSettings() {
  return ConfigHelper::General(QuenmarkConfig::GeneralType::AdsRewards);
}

void ShowDragonIcon(bool isShown) {
  if (UITopInfoView* topBar = TopInfoController::Instance().UITopInfoView) topBar->SetDragonIconDisplay(isShown);
}

}  // namespace

void UIDragonController::Init() {
  EventCenter::AddListener<EventMsgType::DragonIcon, &UIDragonController::OnDragonIconClicked>(this);
  EventCenter::AddListener<EventMsgType::AdsPlayFailed, &UIDragonController::OnAdsPlayFailed>(this);
  const GameEnterController* entry = GameEnterController::Instance();
  // On the first entry 40 seconds pass before the ordinary rest even begins.
  if (entry && entry->IsFirst) return Schedule(firstRunDelay, &UIDragonController::RefreshTimer);
  RefreshTimer();
}

// Cancels the running phase before it starts the next, so a phase that was left early can't fire
// its end later.
void UIDragonController::Schedule(int32_t seconds, void (UIDragonController::*next)()) {
  Timer::Cancel(timer);
  timer = Timer::Register(nullptr, static_cast<float>(seconds), [this, next] { (this->*next)(); });
}

void UIDragonController::RefreshTimer() {
  if (DragonView && DragonView->ActiveAndEnabled()) DragonView->CloseBase();
  // Cleared so that an advert failing after this point doesn't bring the icon back during the
  // rest.
  isInTopBar = false;
  ShowDragonIcon(false);
  Schedule(DragonSettings().Int_Arg0, &UIDragonController::OnIntervalEnded);
}

void UIDragonController::OnIntervalEnded() {
  // A tutorial costs the dragon his visit: a whole new rest begins, with no check for the
  // tutorial's end in between.
  if (TutorialController::Instance().isTutorialing) return RefreshTimer();
  Schedule(DragonSettings().Int_Arg1, &UIDragonController::SetDragonIconStarted);
  UIManager::Instance().ShowUIForms("UIDragonView");
}

void UIDragonController::SetDragonIconStarted() {
  UIManager::Instance().CloseUIForms("UIDragonView");
  isInTopBar = true;
  ShowDragonIcon(true);
  Schedule(DragonSettings().Int_Arg2, &UIDragonController::RefreshTimer);
}

void UIDragonController::RequestRewardAd(AdsType adsType) {
  SDKTool::OnAdsClickedEvent(adRequestedTarget);
  // Kept because OnClaimFailed gets no advert type, yet has to know whether the button or the icon
  // is to be given back.
  claimedBy = adsType;
  // RequestIndex is read when the callback runs, not at the click, so the claim carries the index
  // set last by then.
  SystemControl::Get<AdsSystem>()->ShowAds(adsType, [this] { NetWorkRequest::GetFlashADReward(RequestIndex); });
}

void UIDragonController::OnRewardsConfirmed(uint32_t index) {
  // Comes before the index is checked, so an unknown index still ends the round.
  RefreshTimer();
  const auto& offers = DragonSettings().RewardList_Arg0;
  if (index >= offers.size()) return MyLog::LogError("the dragon has no reward {0}", index);
  // A copy, because the multiplication below must not change the offer in the table. The factor is
  // made whole first: 10 items at a factor of 2 give 20.
  QuenmarkConfig::RewardItem reward = offers[index];
  reward.ItemNumber *=
      FloatTools::ToInt32(UIRuneController::Instance().RewardFactor(QuenmarkConfig::RuneType::TimeGift));
  ShowRewardPopUp<AdsShowRewards>(RewardItemList{reward});
  SDKTool::OnAdsClickedEvent(adRewardedTarget);
}

void UIDragonController::OnClaimFailed() { OnAdsPlayFailed(claimedBy); }

void UIDragonController::OnAdsPlayFailed(AdsType adsType) {
  if (adsType == AdsType::FlashingAds && DragonView) DragonView->GetRewardsBtn->AllowClick();
  // If the icon's phase has ended while the advert was up, the icon stays hidden.
  if (adsType == AdsType::DragonIconAds && isInTopBar) ShowDragonIcon(true);
}
