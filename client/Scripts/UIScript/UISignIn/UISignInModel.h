#pragma once

#include <cstdint>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"
#include "tables/StoreTables.h"

// The calendar: today's place in it, and the week that is shown.
class UISignInModel : public BaseModel {
 public:
  static constexpr int32_t weeks = 4;

  int32_t signInDay = 0;  // from 1, the same before and after the claim; 0 until the server has told
  int32_t selectWeek = 0;
  std::vector<const QuenmarkConfig::SignInConfigDefine*> CurSignInDefines;  // the days of that week

  // Days that bring a supervisor or a supervisor's pieces.
  static bool IsSupervisorDay(uint32_t day) { return day == 2 || day == 7 || day == 14; }

  void RefreshData();  // turns to today's week
  void ClickWeekBtnRefreshData(int32_t week);
};
