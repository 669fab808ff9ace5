#pragma once

#include <cstdint>

#include "client/Scripts/System/TimeSystem/DateTime.h"
#include "tables/Record.h"

struct PlayerTime {
  DateTime TimeOnline;   // of the last load
  DateTime OfflineTime;  // when the game first ran on this device
  DateTime ApplyFriendTime;
  RECORD_MEMBERS(TimeOnline, OfflineTime, ApplyFriendTime)

  TimeSpan IntervalDay;
  TimeSpan IntervalFriendDay;
  int32_t IntervalTime = 0;  // seconds that countdowns lose for the time away: none
  int32_t IntervalFriendTime = 0;

  void Init();
  void RefreshIntervalTime();
};
