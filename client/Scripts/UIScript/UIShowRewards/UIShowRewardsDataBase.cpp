/*
 * Carries a pop-up from its making to its end: OpenView puts it on the form, TakeAnswer accepts a
 * press, and Closed settles what is still owed. isAnswered links the last two, so that the rewards
 * are claimed by a button or by Closed, but not by both.
 */
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsDataBase.h"

#include <cmath>
#include <stdexcept>
#include <utility>

#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsView.h"
#include "engine/base/Log.h"
#include "tables/FloatTools.h"

UIShowRewardsDataBase::UIShowRewardsDataBase(RewardItemList rewardItems, std::vector<float> multiples)
    : View(UIShowRewardsController::Instance().UIShowRewardsView),
      RewardItems(std::move(rewardItems)),
      Multiples(std::move(multiples)) {}

void UIShowRewardsDataBase::OpenView() {
  // shared_from_this needs an object owned by a shared_ptr, as AddForm makes it.
  UIManager::Instance().ShowUIForms("UIShowRewardsView", shared_from_this());
  // Fetched again because the form may not have existed when the pop-up was made.
  View = UIShowRewardsController::Instance().UIShowRewardsView;
  if (!View) throw std::runtime_error("there is no form to show rewards on");
  SetButtonInteractableEnable(true);
}

void UIShowRewardsDataBase::CloseView() const { UIManager::Instance().CloseUIForms("UIShowRewardsView"); }

void UIShowRewardsDataBase::Closed() {
  // The flag is set before the claim, so a claim that leads back here can't give the rewards
  // twice.
  if (!std::exchange(isAnswered, true)) engine::Guard("UIShowRewards", [this] { ClaimUnanswered(); });
  pending.reset();
  if (onClosed) engine::Guard("UIShowRewards", onClosed);
}

bool UIShowRewardsDataBase::TakeAnswer() {
  // Of two quick presses the first finds false and goes on; the second finds true and is dropped.
  if (std::exchange(isAnswered, true)) return false;
  SetButtonInteractableEnable(false);
  return true;
}

void UIShowRewardsDataBase::SetButtonInteractableEnable(bool isInteractable) const {
  const auto& buttons = View->buttons;
  for (MyButton* button : {buttons.doubleBtn.get(), buttons.normalBtn_Gray.get(), buttons.normalBtn_Green.get(),
                           buttons.sureBtn.get(), View->closeButton.get()}) {
    button->SetInteractable(isInteractable);
  }
}

RewardItemList UIShowRewardsDataBase::DisplayCopy(float normalRatio) const {
  RewardItemList copy = RewardItems;
  // A ratio of 2.9 turns 50 into 100, and one of 0.5 turns it into 0. The product is taken in
  // double, as a float can't hold every whole number above 16777216.
  for (auto& item : copy) item.ItemNumber = FloatTools::ToInt32(item.ItemNumber * std::trunc(double{normalRatio}));
  return copy;
}
