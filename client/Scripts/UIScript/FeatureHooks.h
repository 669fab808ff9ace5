#pragma once

#include <functional>

// What features call in others that not every game has. The other one takes the place of these functions in its Init;
// until then they do nothing.
struct FeatureHooks {
  std::function<void()> towerUnlocked = [] {};  // of the friends; once a run

  static FeatureHooks& Instance() {
    static FeatureHooks& hooks = *new FeatureHooks;
    return hooks;
  }
};
