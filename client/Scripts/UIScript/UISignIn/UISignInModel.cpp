#include "client/Scripts/UIScript/UISignIn/UISignInModel.h"

#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/UIScript/UIShowRewards/GiftRewards.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UISignIn/UISignInController.h"
#include "client/Scripts/UIScript/UISupervisor/SupervisorController.h"

void UISignInModel::RefreshData() {
  const bool isInCalendar = signInDay >= 1 && signInDay <= weeks * daysPerWeek;
  ClickWeekBtnRefreshData(isInCalendar ? (signInDay - 1) / daysPerWeek : weeks - 1);
  UISignInController::Instance().CheckDot();
}

void UISignInModel::ClickWeekBtnRefreshData(int32_t week) {
  if (week >= 0 && week < weeks) selectWeek = week;
  const auto& rows = ConfigHelper::tableConfig->SignInConfig;
  CurSignInDefines.clear();
  for (int32_t i = 0; i < daysPerWeek; ++i) CurSignInDefines.push_back(&rows.at(selectWeek * daysPerWeek + i));
  EventCenter::Broadcast<EventMsgType::SignIn>();
}

void UISignInModel::GetSignInRewards(uint32_t signinDay) const {
  UIManager::Instance().CloseUIForms("UISignInView");
  PlayShortSound("get_item_2");
  // A supervisor who came in place of the list has a pop-up already.
  if (IsSupervisorDay(signinDay) && std::exchange(SupervisorController::Instance().SomeoneHasUpgraded, false)) return;
  const auto* row = ConfigHelper::tableConfig->GetSignInConfigByDay(signinDay);
  if (!row) return;
  ShowRewardPopUp<UISignInShowRewards>(row->RewardList);
}
