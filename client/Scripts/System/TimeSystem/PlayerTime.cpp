/*
 * Stamps the present time and measures the spans from the two stored times to it, while the
 * interval handed to the countdowns is set to zero.
 */
#include "client/Scripts/System/TimeSystem/PlayerTime.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"

void PlayerTime::Init() { TimeOnline = DateTime::Now(); }

void PlayerTime::RefreshIntervalTime() {
  Init();
  MyLog::Log("刷新离线时间间隔");
  MyLog::Log("存储中的离线时间{0}", OfflineTime.ToString());
  IntervalDay = TimeOnline - OfflineTime;
  IntervalFriendDay = TimeOnline - ApplyFriendTime;
  MyLog::Log("现在的时间{0} 离线间隔{1}", TimeOnline.ToString(), IntervalDay.ToString());
  IntervalTime = 0;
  IntervalFriendTime = IntervalDay.TotalSeconds();
}
