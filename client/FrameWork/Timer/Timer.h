#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>

#include "engine/base/Object.h"

struct TimerOptions {
  bool isLooped = false;                     // a new run follows each completion
  bool useRealTime = false;                  // else the game's time, which stands still in the background
  std::function<void(float)> onUpdate = {};  // each frame, with the seconds since the start of the run
};

// Calls back after a number of seconds.
//
//   closing = Timer::Register(this, 3, [this] { Close(); });
//   waving = Timer::Register(this, 5, [this] { Wave(); }, {.isLooped = true});
//   countdown = Timer::RegisterInterval(this, seconds, [this] { Done(); }, 1, [this] { RefreshLabel(); });
//   heartbeat = Timer::RegisterInterval(nullptr, Timer::Endless, nullptr, 60, SendHeartbeat);
//
// A timer ends with its owner, the component that its calls belong to; null stands for what lives as long as the game.
// It runs without being held; who keeps it can cancel, pause and ask it.
class Timer {
 public:
  static constexpr float Endless = 2147483648.0f;

  static std::shared_ptr<Timer> Register(engine::Object* owner, float duration, std::function<void()> onComplete,
                                         TimerOptions options = {});
  // Also ticks whenever more than `intervalTime` has passed since the last tick, and once more right before completion.
  static std::shared_ptr<Timer> RegisterInterval(engine::Object* owner, float duration,
                                                 std::function<void()> onComplete, float intervalTime,
                                                 std::function<void()> intervalComplete, TimerOptions options = {});

  void Cancel();
  static void Cancel(const std::shared_ptr<Timer>& timer) {
    if (timer) timer->Cancel();
  }
  void Pause();
  void Resume();
  // Starts the present run anew; a timer that is done stays so.
  void ResetTimer();

  float GetTimeElapsed() const;
  float GetTimeRemaining() const;
  int32_t SecondsLeft() const;  // the same rounded up, as a countdown shows it

  bool isPaused() const { return elapsedBeforePause.has_value(); }
  bool isCancelled() const { return elapsedBeforeCancel.has_value(); }
  bool isOwnerDestroyed() const { return owned && !owner; }
  bool isDone() const { return isCompleted || isCancelled() || isOwnerDestroyed(); }

 private:
  friend class TimerManager;
  Timer() = default;
  double GetWorldTime() const;
  double Elapsed() const;
  void Update();
  void Call(const std::function<void()>& callback) const;

  double duration = 0;
  double intervalTime = 0;
  std::function<void()> onComplete;
  std::function<void()> intervalComplete;
  TimerOptions options;
  engine::Ref<engine::Object> owner;
  bool owned = false;

  bool isCompleted = false;
  double startTime = 0;
  double lastUpdateTime = 0;
  double runIntervalTime = 0;
  std::optional<double> elapsedBeforeCancel;
  std::optional<double> elapsedBeforePause;
};
