#include "client/Scripts/UIScript/UISignIn/UISignInModel.h"

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/UIScript/UISignIn/UISignInController.h"

void UISignInModel::RefreshData() {
  const bool isInCalendar = signInDay >= 1 && signInDay <= weeks * ConstDefine::WeekDay;
  ClickWeekBtnRefreshData(isInCalendar ? (signInDay - 1) / ConstDefine::WeekDay : weeks - 1);
  UISignInController::Instance().CheckDot();
}

void UISignInModel::ClickWeekBtnRefreshData(int32_t week) {
  if (week >= 0 && week < weeks) selectWeek = week;
  const auto& rows = ConfigHelper::tableConfig->SignInConfig;
  CurSignInDefines.clear();
  for (int32_t i = 0; i < ConstDefine::WeekDay; ++i)
    CurSignInDefines.push_back(&rows.at(selectWeek * ConstDefine::WeekDay + i));
  EventCenter::Broadcast<EventMsgType::SignIn>();
}
