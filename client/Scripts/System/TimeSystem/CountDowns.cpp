/*
 * Keeps three sets of countdowns, for buffs, supervisors and explorations, each as a map of timers
 * beside a record of whole seconds. Before a save the seconds are rebuilt from the timers. After a
 * load there are only the seconds: CalculatingTime shortens them by the time away and broadcasts
 * an event. The lookups in the record therefore answer with the state of the last save, load or
 * direct entry, not with the time now running.
 */
#include "client/Scripts/System/TimeSystem/CountDowns.h"

#include <algorithm>
#include <utility>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/Timer/Timer.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"

using QuenmarkConfig::AdsInfoType;
using QuenmarkConfig::NameOf;

static void LogCyan(const std::string& message) { MyLog::LogColor(message, DebugColorType::Cyan); }

static int32_t WholeSecondsLeft(const Timer& timer) { return engine::ToInteger<int32_t>(timer.GetTimeRemaining()); }

// The subtraction is done in 64 bits so that it can't overflow, and the result stays between 0 and
// INT32_MAX. With 30 seconds left, 50 away give 0; a negative interval of -20 gives 50.
static int32_t Reduced(int32_t secondsLeft, int32_t intervalTime) {
  return static_cast<int32_t>(std::clamp<int64_t>(int64_t{secondsLeft} - intervalTime, 0, INT32_MAX));
}

// Rebuilds the record from nothing, so an id without a timer loses its seconds here, even if they
// were loaded or entered by hand. An id whose timer is null is logged and left out.
static void SaveSeconds(const std::map<int32_t, std::shared_ptr<Timer>>& timers, std::map<int32_t, int32_t>& seconds) {
  seconds.clear();
  for (const auto& [id, timer] : timers) {
    if (timer) {
      seconds[id] = WholeSecondsLeft(*timer);
    } else {
      MyLog::LogError("{0}没有计时器", id);
    }
  }
}

// Replacing gives up only this map's share of the earlier timer and cancels nothing.
void BuffTime::AddBuffTimer(AdsInfoType adsInfo, std::shared_ptr<Timer> timer) {
  adsBufTimerDic[adsInfo] = std::move(timer);
}

// Seconds already in AdsBuffDic stay there until TimerToTimeBuff next rebuilds it.
void BuffTime::RemoveBuffTimer(AdsInfoType adsInfo) { adsBufTimerDic.erase(adsInfo); }

void BuffTime::AddBuffLeftTime(AdsInfoType adsInfo, int32_t leftTime) { AdsBuffDic[adsInfo] = leftTime; }

// A countdown that has run out is still found and gives 0, so callers must tell 0 from -1.
int32_t BuffTime::GetTimeLeftByType(AdsInfoType type) const {
  const auto found = AdsBuffDic.find(type);
  if (found != AdsBuffDic.end()) return found->second;
  MyLog::LogColor("BuffTime GetTimeLeftByType is null  type:" + NameOf(type), DebugColorType::Green);
  return -1;
}

// Like SaveSeconds, starts from an empty record; a buff with a null timer is logged and not saved.
void BuffTime::TimerToTimeBuff() {
  AdsBuffDic.clear();
  for (const auto& [adsInfo, timer] : adsBufTimerDic) {
    if (!timer) {
      engine::Log("timerBuff.Key" + NameOf(adsInfo));
      continue;
    }
    AddBuffLeftTime(adsInfo, WholeSecondsLeft(*timer));
    engine::Log(FormatText("timerBuff.Key{0}timerBuff.Value.GetTimeRemaining(){1}", NameOf(adsInfo),
                           timer->GetTimeRemaining()));
  }
}

void BuffTime::CalculatingTime(int32_t intervalTime) {
  MyLog::Log("刷新buff的离线时间计算");
  MyLog::Log("timerBuff AdsBuffDic{0}刷新buff的离线时间计算", AdsBuffDic.size());
  // Listeners may change the record meanwhile.
  for (const auto& [adsInfo, seconds] : std::map(AdsBuffDic)) {
    const int32_t left = Reduced(seconds, intervalTime);
    AddBuffLeftTime(adsInfo, left);
    MyLog::Log("timerBuff.Key temp[i]{0} AdsBuffDic[temp[i]]{1}刷新buff的离线时间计算", NameOf(adsInfo), left);
    // Sent once for each buff, after its own seconds are stored: at the first of two broadcasts
    // the second buff still has its old value. An empty record sends none.
    EventCenter::Broadcast<EventMsgType::BuffTimeRefresh>();
  }
}

void SpvsrCountDownTime::AddCountDownTimer(int32_t id, std::shared_ptr<Timer> timer) {
  const bool isKnown = _spvsrTimerDic.contains(id);
  LogCyan(FormatText(isKnown ? "已包含id{0},替换timer" : "不包含id{0},添加timer", id));
  _spvsrTimerDic[id] = std::move(timer);
  MyLog::Log("当前spvsrTimerDic的长度为：{0}", _spvsrTimerDic.size());
}

// Drops the timer without cancelling it and leaves the seconds in the record until the next save;
// an unknown id does nothing.
void SpvsrCountDownTime::RemoveCountDownTimer(int32_t id) {
  if (_spvsrTimerDic.erase(id)) LogCyan(FormatText("id{0}计时器被清除！", id));
}

void SpvsrCountDownTime::AddLeftTimeToDic(int32_t id, int32_t leftTime) { spvsrTimeDataDic[id] = leftTime; }

int32_t SpvsrCountDownTime::GetTimeLeftByID(int32_t id) const {
  const auto found = spvsrTimeDataDic.find(id);
  if (found != spvsrTimeDataDic.end()) return found->second;
  LogCyan(FormatText("id:{0} in spvsrCountDownTimeDic is null!!", id));
  return -1;
}

int32_t SpvsrCountDownTime::GetTimeDataCount() const { return static_cast<int32_t>(spvsrTimeDataDic.size()); }

void SpvsrCountDownTime::SaveTimeToTimeDic() { SaveSeconds(_spvsrTimerDic, spvsrTimeDataDic); }

// Unlike the buffs, shortens all entries first and broadcasts once, so listeners find the whole
// record up to date. The event goes out for an empty record too.
void SpvsrCountDownTime::CalculatingTime(int32_t intervalTime) {
  LogCyan("计算主管倒计时时间");
  for (auto& [id, seconds] : spvsrTimeDataDic) seconds = Reduced(seconds, intervalTime);
  LogCyan(FormatText("_spvsrTimerDic.count:{0}", _spvsrTimerDic.size()));
  EventCenter::Broadcast<EventMsgType::SpvsrTimerRenew>();
}

void ExploreCountDownTime::AddCountDownTimer(int32_t id, std::shared_ptr<Timer> timer) {
  const auto known = _exploreTimerDic.find(id);
  if (known == _exploreTimerDic.end()) {
    _exploreTimerDic.emplace(id, std::move(timer));
  } else {
    LogCyan(FormatText("已包含id{0},删除timer", id));
    // The same timer may be handed over again; cancelling it then would stop the very one that is
    // about to be stored.
    if (known->second != timer) Timer::Cancel(known->second);
    LogCyan(FormatText("替换{0},timer{1}", id, timer ? "Timer" : ""));
    known->second = std::move(timer);
  }
  MyLog::Log("当前_exploreTimerDic的长度为：{0}", _exploreTimerDic.size());
}

void ExploreCountDownTime::RemoveCountDownTimer(int32_t id) {
  const auto known = _exploreTimerDic.find(id);
  if (known == _exploreTimerDic.end()) return;
  LogCyan(FormatText("探索id{0}计时器被清除！", id));
  // Cancelled before the erase, which destroys the map's pointer to it.
  Timer::Cancel(known->second);
  _exploreTimerDic.erase(known);
}

void ExploreCountDownTime::AddLeftTimeToDic(int32_t id, int32_t leftTime) { exploreTimeDataDic[id] = leftTime; }

int32_t ExploreCountDownTime::GetTimeLeftByID(int32_t id) const {
  const auto found = exploreTimeDataDic.find(id);
  if (found != exploreTimeDataDic.end()) return found->second;
  LogCyan(FormatText("id:{0} in exploreTimerDic is null!!!!!!!!!!!!!!!!!!!!", id));
  return -1;
}

// Asks the running timer itself, so the answer is current, while GetTimeLeftByID gives the
// recorded seconds. An id that was loaded but has no timer yet gives -1 here.
int32_t ExploreCountDownTime::GetTimerRemainingTimeByID(int32_t id) const {
  const auto found = _exploreTimerDic.find(id);
  if (found != _exploreTimerDic.end() && found->second) return found->second->SecondsLeft();
  LogCyan(FormatText("id:{0} in _exploreTimerDic is null!!", id));
  return -1;
}

int32_t ExploreCountDownTime::GetTimeDataCount() const { return static_cast<int32_t>(exploreTimeDataDic.size()); }

void ExploreCountDownTime::SaveTimeToTimeDic() { SaveSeconds(_exploreTimerDic, exploreTimeDataDic); }

void ExploreCountDownTime::CalculatingTime(int32_t intervalTime) {
  LogCyan("计算探索倒计时时间");
  for (auto& [id, seconds] : exploreTimeDataDic) seconds = Reduced(seconds, intervalTime);
  LogCyan(FormatText("_exploreTimerDic.count:{0}", _exploreTimerDic.size()));
  EventCenter::Broadcast<EventMsgType::ExploreInterval>();
}
