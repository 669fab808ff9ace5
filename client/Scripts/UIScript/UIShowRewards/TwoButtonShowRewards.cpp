/*
 * Gives the rewards once the player claims them. The plain button closes the pop-up and adds them
 * as shown; the other asks for an advert, whose handler GiveDoubled adds them times the ratio and
 * starts a timer that ends in EndDoubled. If the pop-up goes before an answer, ClaimUnanswered
 * gives the plain amount. TakeAnswer lets one press through, and tmpRewards is emptied when a
 * claim ends.
 */
#include "client/Scripts/UIScript/UIShowRewards/TwoButtonShowRewards.h"

#include <utility>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/Timer/Timer.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/System/AdsSystem/AdsSystem.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsView.h"
#include "engine/base/Log.h"
#include "tables/ServiceTables.h"

// Calls may be empty, and calling an empty function throws. The guard keeps an error in a
// feature's call from stopping the grant that follows.
static void Run(const std::function<void()>& action) {
  if (action) engine::Guard("UIShowRewards", action);
}

ClaimButtons ClaimButtons::Of(const QuenmarkConfig::AdvertiseDefine* advert) {
  // Without an advert row the ratio stays 1 and both names are empty. The calls are left empty in
  // either case, for the caller to fill in.
  if (!advert) return {};
  return {.ratio = advert->Arg0, .normalName = advert->BtnName0, .doubleName = advert->BtnName1};
}

TwoButtonShowRewards::TwoButtonShowRewards(RewardItemList rewardItems, ShowRewardsItemType showRewardsItemType,
                                           ClaimButtons claimButtons)
    : UIShowRewardsDataBase(std::move(rewardItems)),
      ClaimButtons(std::move(claimButtons)),
      showRewardsItemType(showRewardsItemType) {}

void TwoButtonShowRewards::Show() {
  tmpRewards = DisplayCopy(NormalRatio);
  OpenView();
  const auto& buttons = View->buttons;
  if (isNormalRewards) {
    buttons.SetYellowButtonClick(Localization::Get("Claim"), Handler(&TwoButtonShowRewards::NormalClickAction));
  } else {
    buttons.SetNormalButtonClick_Gray(normalName, Handler(&TwoButtonShowRewards::NormalClickAction));
    buttons.SetDoubleButtonClick(doubleName, Handler(&TwoButtonShowRewards::DoubleClickAction));
  }
  if (showRewardsItemType == ShowRewardsItemType::BottomReward) {
    View->scrollView.BottomListViewInit(tmpRewards, isCharmCity);
  } else {
    View->scrollView.MiddleListViewInit(tmpRewards);
  }
}

void TwoButtonShowRewards::NormalClickAction() {
  if (!TakeAnswer()) return;
  MyLog::Log("TwoButtonShowRewards click NormalClickAction");
  Run(normalAction);
  CloseView();
  // Moved into a local so that the field is empty before the grant, which can set off other
  // pop-ups. The handler holds a shared pointer during the call, so this object outlives
  // CloseView.
  const RewardItemList rewards = std::exchange(tmpRewards, {});
  NormalRatio = 1;
  Ledger().AddItem(rewards);
  View->ShowRewardEffect(rewards);
}

void TwoButtonShowRewards::DoubleClickAction() {
  if (!TakeAnswer()) return;
  MyLog::Log("TwoButtonShowRewards click DoubleClickAction");
  Run(adsBeginAction);
  // Nothing is given yet: the grant waits for the advert to call GiveDoubled.
  SystemControl::Get<AdsSystem>()->ShowAds(AdsType::ShowRewardsButtonReset,
                                           Handler(&TwoButtonShowRewards::GiveDoubled));
  // Doesn't touch the coming grant, as tmpRewards was scaled back in Show.
  NormalRatio = 1;
}

void TwoButtonShowRewards::GiveDoubled() {
  View->doubleImage.SetDoubleRootActive(true);
  doubleTimer = Timer::Register(View, 1, Handler(&TwoButtonShowRewards::EndDoubled));
  Run(doubleAction);
  // Walks over a copy, since a grant can close pop-ups and tmpRewards must stay whole for the
  // effect in EndDoubled.
  for (const auto& item : RewardItemList(tmpRewards)) {
    const bool isRatio =
        ConfigTool::Instance().ItemTools.GetItemTypeByItemID(item.ItemID) == QuenmarkConfig::ItemType::Ratio;
    // With a ratio of 3, an ordinary item goes in with the factor 3, while one of the type Ratio
    // goes in with 1 and isn't multiplied.
    Ledger().AddItemMultiple(item, isRatio ? 1 : ratio);
  }
}

// The grant may have raised the GDP, which can begin a talk, which closes all pop-ups: then another reward may stand
// here already.
void TwoButtonShowRewards::EndDoubled() {
  doubleTimer = nullptr;
  const RewardItemList rewards = std::exchange(tmpRewards, {});
  // Closing now would take away the pop-up that stands here instead. The rewards were given in
  // GiveDoubled, so only their effect is dropped.
  if (View->dataBase.get() != this) return;
  View->doubleImage.SetDoubleRootActive(false);
  CloseView();
  View->ShowRewardEffect(rewards);
}

void TwoButtonShowRewards::ClaimUnanswered() {
  // Keeps the order of the plain button, the feature's call before the grant, but leaves out the
  // closing and the effect.
  Run(normalAction);
  Ledger().AddItem(std::exchange(tmpRewards, {}));
}
