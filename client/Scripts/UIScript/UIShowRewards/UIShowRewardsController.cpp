/*
 * Brings up queued reward pop-ups one at a time: ShowForm starts the first, and PopForm goes on
 * with the next when one has closed.
 */
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"

#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsDataBase.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsView.h"
#include "client/Scripts/UIScript/UITalk/UITalkController.h"
#include "engine/base/Log.h"

void UIShowRewardsController::AddForm(std::shared_ptr<UIShowRewardsDataBase> formBase) {
  CacheRewardsInfoQueue.push_back(std::move(formBase));
}

void UIShowRewardsController::ShowForm(bool isContestOver) {
  // Nothing is lost by returning here: the pop-up stays queued until PopForm or a later ShowForm
  // takes it.
  if (IsShowing || CacheRewardsInfoQueue.empty() || UITalkController::Instance().IsTalking) return;
  ShowNext();
  if (!isContestOver) return;
  PlayShortSound("contest_over");
}

void UIShowRewardsController::PopForm() {
  IsShowing = false;
  if (!CacheRewardsInfoQueue.empty()) ShowNext();
}

// One that can't be shown must neither be lost nor hold up the others: the player gets it unseen.
void UIShowRewardsController::ShowNext() {
  // Taken off the queue before Show, so that a nested call can't show it twice; this pointer keeps
  // it alive meanwhile.
  const auto next = std::move(CacheRewardsInfoQueue.front());
  CacheRewardsInfoQueue.pop_front();
  if (engine::Guard("UIShowRewards", [&] { next->Show(); })) return;
  if (UIShowRewardsView && UIShowRewardsView->dataBase == next) {
    UIManager::Instance().CloseUIForms("UIShowRewardsView");
  } else {
    next->Closed();
    // Leads back to ShowNext, so a row of failing pop-ups ends with the queue.
    PopForm();
  }
}
