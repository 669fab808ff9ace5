#pragma once

#include <string>
#include <vector>

#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsDataBase.h"

// A pop-up that ends with one button. Unless told otherwise that only closes: whoever made the pop-up has given the
// rewards.
class OneCloseButtonShowRewards : public UIShowRewardsDataBase {
 public:
  using UIShowRewardsDataBase::UIShowRewardsDataBase;

  bool isOnlyCloseBtn = true;  // false: ends with a green button called `btnName`, which gives the rewards
  bool isAddItem = false;      // the close button gives the rewards
  bool isSureBtn = false;      // closes with the sure button instead, which the subclass shows
  bool isMultiple = false;     // each reward times its own factor, given while the list is filled
  bool isMoreRewards = false;  // the larger list
  std::string btnName;
  float NormalRatio = 1;  // of the counts, without its fraction

  void Show() override;

 protected:
  virtual void ScrollViewMiddleListViewInit();
  virtual void CloseCallback() {}  // closed by a button that gives nothing
  void ClaimUnanswered() override;
  RewardItemList tmpRewards;  // as shown and given

 private:
  void BindButtons();
  void CloseButtonClick();
  void ButtonClickAction();
};
