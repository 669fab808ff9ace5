/*
 * Runs a pop-up that ends with one button: Show copies the rewards, opens the view, fills one of
 * three lists and binds the buttons. The flags and NormalRatio must be set before Show, which
 * reads them once. The same copy is then shown, given and used for the closing effect.
 */
#include "client/Scripts/UIScript/UIShowRewards/OneCloseButtonShowRewards.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/System/StagePropertySystem/StagePropertySystem.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsView.h"
#include "engine/base/Log.h"

void OneCloseButtonShowRewards::Show() {
  // Copied before OpenView, which can throw: Closed then still finds the counts that
  // ClaimUnanswered has to give.
  tmpRewards = DisplayCopy(NormalRatio);
  OpenView();
  if (isMultiple) {
    View->scrollView.MiddleListViewInitByMultiple(tmpRewards, Multiples);
  } else if (isMoreRewards) {
    View->scrollView.MoreRewardsMiddleListViewInit(tmpRewards);
  } else {
    ScrollViewMiddleListViewInit();
  }
  BindButtons();
}

void OneCloseButtonShowRewards::ScrollViewMiddleListViewInit() { View->scrollView.MiddleListViewInit(tmpRewards); }

void OneCloseButtonShowRewards::BindButtons() {
  const auto close = Handler(&OneCloseButtonShowRewards::CloseButtonClick);
  const auto give = Handler(&OneCloseButtonShowRewards::ButtonClickAction);
  if (!isOnlyCloseBtn) return View->buttons.SetNormalButtonClick(btnName, give);
  if (isSureBtn) UIUtils::ButtonAddListener(View->buttons.sureBtn, close);
  // With both flags set, the sure button only closes while the close button gives; with isSureBtn
  // alone the close button isn't brought up.
  if (isSureBtn && !isAddItem) return;
  View->CloseButtonVisible(true);
  View->effects.ShowWinEffect();
  UIUtils::ButtonAddListener(View->closeButton, isAddItem ? give : close);
}

void OneCloseButtonShowRewards::CloseButtonClick() {
  if (!TakeAnswer()) return;
  // Guarded so that a callback or effect that throws can't keep CloseView from running; the
  // buttons are off by now and the player would be stuck.
  engine::Guard("UIShowRewards", [this] {
    CloseCallback();
    View->CloseButtonVisible(false);
    View->ShowRewardEffect(tmpRewards);
  });
  NormalRatio = 1;
  CloseView();
}

void OneCloseButtonShowRewards::ButtonClickAction() {
  if (!TakeAnswer()) return;
  engine::Guard("UIShowRewards", [this] {
    Ledger().AddItem(tmpRewards);
    View->ShowRewardEffect(tmpRewards);
  });
  NormalRatio = 1;
  CloseView();
}

void OneCloseButtonShowRewards::ClaimUnanswered() {
  // Follows the binding of the buttons: a plain close runs the callback, while a green button or
  // isAddItem means that the rewards are still owed.
  if (isOnlyCloseBtn && !isAddItem) return CloseCallback();
  Ledger().AddItem(tmpRewards);
}
