#pragma once

#include <cstdint>

#include "engine/scene/Node.h"

// A creature that has nothing to do: shows its four idle moments in turn, and rests after the last.
class YiLong : public engine::Component {
 public:
  void Awake() override;

 private:
  // With the seconds of a moment and of a rest. It goes on while the city is hidden.
  static engine::Job StartAnimation(engine::Ref<YiLong> self, int32_t intervalTime, int32_t startDailyTime);
};
