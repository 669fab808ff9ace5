#pragma once

#include <cstdint>
#include <map>
#include <memory>

#include "tables/Record.h"
#include "tables/ServiceTables.h"

class Timer;

// Countdowns that outlive the run. Who starts a timer hands it over here; saving keeps the seconds that it has left.
// After loading there are only those seconds, and an event tells the owners to start their timers anew.

class BuffTime {
 public:
  std::map<QuenmarkConfig::AdsInfoType, int32_t> AdsBuffDic;  // seconds left when last saved or loaded
  RECORD_MEMBERS(AdsBuffDic)

  // An earlier timer runs on.
  void AddBuffTimer(QuenmarkConfig::AdsInfoType adsInfo, std::shared_ptr<Timer> timer);
  void RemoveBuffTimer(QuenmarkConfig::AdsInfoType adsInfo);
  void AddBuffLeftTime(QuenmarkConfig::AdsInfoType adsInfo, int32_t leftTime);
  int32_t GetTimeLeftByType(QuenmarkConfig::AdsInfoType type) const;  // -1 when there is none

  void TimerToTimeBuff();
  void CalculatingTime(int32_t intervalTime);  // tells BuffTimeRefresh for each

 private:
  std::map<QuenmarkConfig::AdsInfoType, std::shared_ptr<Timer>> adsBufTimerDic;
};

class SpvsrCountDownTime {
 public:
  std::map<int32_t, int32_t> spvsrTimeDataDic;  // supervisor id, seconds left when last saved or loaded
  RECORD_MEMBERS(spvsrTimeDataDic)

  // An earlier timer runs on.
  void AddCountDownTimer(int32_t id, std::shared_ptr<Timer> timer);
  void RemoveCountDownTimer(int32_t id);
  void AddLeftTimeToDic(int32_t id, int32_t leftTime);
  int32_t GetTimeLeftByID(int32_t id) const;  // -1 when there is none
  int32_t GetTimeDataCount() const;

  void SaveTimeToTimeDic();
  void CalculatingTime(int32_t intervalTime);  // tells SpvsrTimerRenew

 private:
  std::map<int32_t, std::shared_ptr<Timer>> _spvsrTimerDic;
};

class ExploreCountDownTime {
 public:
  std::map<int32_t, int32_t> exploreTimeDataDic;  // exploration id, seconds left when last saved or loaded
  RECORD_MEMBERS(exploreTimeDataDic)

  // Cancels an earlier timer, and so does the removal.
  void AddCountDownTimer(int32_t id, std::shared_ptr<Timer> timer);
  void RemoveCountDownTimer(int32_t id);
  void AddLeftTimeToDic(int32_t id, int32_t leftTime);
  int32_t GetTimeLeftByID(int32_t id) const;            // -1 when there is none
  int32_t GetTimerRemainingTimeByID(int32_t id) const;  // of the running timer, rounded up; -1 when there is none
  int32_t GetTimeDataCount() const;

  void SaveTimeToTimeDic();
  void CalculatingTime(int32_t intervalTime);  // tells ExploreInterval

 private:
  std::map<int32_t, std::shared_ptr<Timer>> _exploreTimerDic;
};
