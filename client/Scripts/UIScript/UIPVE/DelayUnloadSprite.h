#pragma once

#include <functional>
#include <memory>
#include <utility>

#include "client/FrameWork/Timer/Timer.h"

// Releases a form's large pictures once it has been hidden for five seconds:
//
//   void OnDisable() override { unloadTimer = DelayUnloadSprite::UnloadSprite(unloadTimer, ReleasePictures); }
//   void OnEnable() override { if (unloadTimer) unloadTimer->Pause(); }
//
// The timer is looped and has no owner: the action runs every five seconds until it is paused, and may outlive the
// form.
class DelayUnloadSprite {
 public:
  static std::shared_ptr<Timer> UnloadSprite(std::shared_ptr<Timer> unloadTimer, std::function<void()> action) {
    if (!unloadTimer) return Timer::Register(nullptr, 5, std::move(action), {.isLooped = true});
    unloadTimer->ResetTimer();
    unloadTimer->Resume();
    return unloadTimer;
  }
};
