#pragma once

#include <cstdint>

#include "engine/Node.h"

// A creature that has nothing to do: shows its four idle moments in turn, and rests after the last.
class YiLong : public engine::Component {
 public:
  void Awake() override;

 private:
  engine::Job StartAnimation();
  int32_t intervalTime = 0;    // seconds of a moment
  int32_t startDailyTime = 0;  // and of a rest
};
