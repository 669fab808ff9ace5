/*
 * Drives timers from one callback per frame. Registering fills in a timer and queues it with the
 * manager, which takes the queue into its list at the next pass, updates each timer in turn and
 * then drops those that are done. Progress is measured from startTime on the clock that the
 * options choose: a pause pushes it forward, a loop sets it anew.
 */
#include "client/FrameWork/Timer/Timer.h"

#include <cmath>
#include <iterator>
#include <utility>
#include <vector>

#include "engine/app/App.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/base/Time.h"

// Advances all timers once a frame, in the order of their registration.
class TimerManager {
 public:
  static TimerManager& Instance() {
    static TimerManager* const instance = new TimerManager;
    return *instance;
  }

  // Joins at the next pass, so that a callback can register without disturbing the present one.
  void RegisterTimer(std::shared_ptr<Timer> timer) { timersToAdd.push_back(std::move(timer)); }

 private:
  TimerManager() {
    engine::App::OnFrame([this] { UpdateAllTimers(); });
  }

  void UpdateAllTimers() {
    // Done before the loop, as growing `timers` while it is being walked would invalidate the
    // iteration.
    std::ranges::move(std::exchange(timersToAdd, {}), std::back_inserter(timers));
    for (const auto& timer : timers) timer->Update();
    // Erased only after the pass, so a timer cancelled from its own callback still exists while
    // its Update finishes.
    std::erase_if(timers, [](const auto& timer) { return timer->isDone(); });
  }

  std::vector<std::shared_ptr<Timer>> timers;
  std::vector<std::shared_ptr<Timer>> timersToAdd;
};

std::shared_ptr<Timer> Timer::Register(engine::Object* owner, float duration, std::function<void()> onComplete,
                                       TimerOptions options) {
  return RegisterInterval(owner, duration, std::move(onComplete), 0, nullptr, std::move(options));
}

std::shared_ptr<Timer> Timer::RegisterInterval(engine::Object* owner, float duration, std::function<void()> onComplete,
                                               float intervalTime, std::function<void()> intervalComplete,
                                               TimerOptions options) {
  const std::shared_ptr<Timer> timer(new Timer);
  timer->duration = duration;
  timer->intervalTime = intervalTime;
  timer->onComplete = std::move(onComplete);
  timer->intervalComplete = std::move(intervalComplete);
  timer->options = std::move(options);
  timer->owner = owner;
  // The reference reads as null once the owner is destroyed; this flag tells that apart from a
  // timer that never had an owner.
  timer->owned = owner != nullptr;
  // The options must be set by now, since they pick the clock that is read here and in ResetTimer.
  timer->lastUpdateTime = timer->GetWorldTime();
  timer->ResetTimer();
  TimerManager::Instance().RegisterTimer(timer);
  return timer;
}

void Timer::Cancel() {
  if (isDone()) return;
  // Read before the cancel is recorded, so the timer keeps reporting the time at which it stopped.
  elapsedBeforeCancel = Elapsed();
  elapsedBeforePause.reset();
}

void Timer::Pause() {
  if (!isPaused() && !isDone()) elapsedBeforePause = Elapsed();
}

void Timer::Resume() {
  if (!isDone()) elapsedBeforePause.reset();
}

void Timer::ResetTimer() {
  startTime = GetWorldTime();
  runIntervalTime = Elapsed();
}

float Timer::GetTimeElapsed() const { return static_cast<float>(Elapsed()); }
float Timer::GetTimeRemaining() const { return static_cast<float>(duration - Elapsed()); }
int32_t Timer::SecondsLeft() const { return engine::ToInteger<int32_t>(std::ceil(GetTimeRemaining())); }

double Timer::GetWorldTime() const { return options.useRealTime ? engine::Time::RealNow() : engine::Time::Now(); }

// Capped at the duration, so the remaining time never falls below 0. Short of that, a cancelled or
// paused timer reports its frozen value instead of the clock's.
double Timer::Elapsed() const {
  const double elapsed = GetWorldTime() - startTime;
  if (isCompleted || elapsed >= duration) return duration;
  return elapsedBeforeCancel.value_or(elapsedBeforePause.value_or(elapsed));
}

void Timer::Update() {
  if (isDone()) return;
  const double now = GetWorldTime();
  // Refreshed on running frames too, so the first paused frame shifts the start by one frame's
  // time and not by the whole run.
  const double delta = now - std::exchange(lastUpdateTime, now);
  if (isPaused()) {
    startTime += delta;
    return;
  }
  // The count restarts at the actual tick: with an interval of 1, a tick at 1.02 s puts the next
  // one after 2.02 s, and missed ticks are not made up.
  if (intervalComplete && Elapsed() - runIntervalTime > intervalTime) {
    Call(intervalComplete);
    runIntervalTime = Elapsed();
  }
  Call([this] {
    if (options.onUpdate) options.onUpdate(GetTimeElapsed());
  });
  // Clock and start are read again, because a callback above may have called ResetTimer and so put
  // off the end.
  if (GetWorldTime() < startTime + duration) return;
  Call(intervalComplete);
  Call(onComplete);
  if (options.isLooped) {
    ResetTimer();
  } else {
    // Set after onComplete, so a ResetTimer call from within it does not keep a timer that isn't
    // looped alive.
    isCompleted = true;
  }
}

void Timer::Call(const std::function<void()>& callback) const {
  // The owner is checked at each call, since an earlier callback of the same frame may have
  // destroyed it.
  if (callback && !isOwnerDestroyed()) engine::Guard("Timer", callback);
}
