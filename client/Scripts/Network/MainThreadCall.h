#pragma once

#include <functional>
#include <utility>

#include "engine/base/MainQueue.h"

// What the network's thread has to tell the game: each call runs on the main thread in the next frame, in its order.
class MainThreadCall {
 public:
  static void SafeCallback(std::function<void()> action) { engine::MainQueue::Post(std::move(action)); }

  // With copies of these arguments.
  template <class Action, class First, class... Others>
  static void SafeCallback(Action action, First first, Others... others) {
    SafeCallback(std::bind_front(std::move(action), std::move(first), std::move(others)...));
  }
};
