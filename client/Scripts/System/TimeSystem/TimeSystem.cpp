/*
 * Loads the player's times and the three countdown records when it is made and again on each
 * return from the background, and writes them all in SaveData. The player's times come first,
 * because they give the interval by which the countdowns are shortened. Loaded countdowns have
 * seconds but no timers: the owners must hand timers over before the next save, which rebuilds the
 * seconds from timers alone.
 */
#include "client/Scripts/System/TimeSystem/TimeSystem.h"

#include "client/FrameWork/FrameTools/DataStore/DataStore.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"

TimeSystem::TimeSystem() {
  LoadData();
  AddSaveEvent();
  AddApplicationPauseListener();
  AddApplicationQuitListener();
}

template <class Record>
static std::shared_ptr<Record> Read(const char* key) {
  auto saved = DataStore::Read<Record>(key);
  return saved ? std::make_shared<Record>(std::move(*saved)) : nullptr;
}

// The record is in its place before its listeners hear of it.
template <class CountDowns>
static void LoadCountDowns(std::shared_ptr<CountDowns>& record, const char* key, const char* name,
                           int32_t intervalTime) {
  const std::string type = TypeName<CountDowns>();
  const auto saved = Read<CountDowns>(key);
  MyLog::LogWarning("{0}  {1}    {0} == null : {2}", name, saved ? type : "", !saved);
  // A new record is empty and has nothing to shorten, so in that case no event goes out.
  record = saved ? saved : std::make_shared<CountDowns>();
  if (saved) {
    MyLog::LogColor(FormatText("玩家离线时间：{0}", intervalTime), DebugColorType::Cyan);
    saved->CalculatingTime(intervalTime);
  } else {
    MyLog::LogColor(FormatText("新建{0}!", name), DebugColorType::Cyan);
  }
}

void TimeSystem::LoadData() {
  PlayerTime = Read<::PlayerTime>(DS_Identifier::PlayerTimeData);
  if (!PlayerTime) {
    PlayerTime = std::make_shared<::PlayerTime>();
    // Set only when no record was found; later loads keep the stored value.
    PlayerTime->OfflineTime = DateTime::Now();
  }
  PlayerTime->RefreshIntervalTime();
  const int32_t intervalTime = PlayerTime->IntervalTime;
  MyLog::Log("LoadData 刷新的离线时间为{0}", intervalTime);

  const auto buffs = Read<::BuffTime>(DS_Identifier::BuffTimeData);
  // Put in place before CalculatingTime broadcasts, so that a listener asking this system gets the
  // new record and not the one it replaces.
  BuffTime = buffs ? buffs : std::make_shared<::BuffTime>();
  if (buffs) buffs->CalculatingTime(intervalTime);

  LoadCountDowns(CountDownTime, DS_Identifier::SpvsrCountDownTime, "CountDownTime", intervalTime);
  LoadCountDowns(ExploreCountDownTime, DS_Identifier::ExploreCountDownTime, "ExploreCountDownTime", intervalTime);
}

void TimeSystem::SaveData() {
  DataStore::Write(DS_Identifier::PlayerTimeData, *PlayerTime);
  // Each record takes the seconds from its timers just before it is written; written first, it
  // would hold those of the previous save or load.
  BuffTime->TimerToTimeBuff();
  DataStore::Write(DS_Identifier::BuffTimeData, *BuffTime);
  CountDownTime->SaveTimeToTimeDic();
  DataStore::Write(DS_Identifier::SpvsrCountDownTime, *CountDownTime);
  ExploreCountDownTime->SaveTimeToTimeDic();
  DataStore::Write(DS_Identifier::ExploreCountDownTime, *ExploreCountDownTime);
}

void TimeSystem::MyApplicationPause(bool isPause) {
  if (!isPause) LoadData();
}
