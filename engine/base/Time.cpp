#include "engine/base/Time.h"

#include <algorithm>
#include <chrono>

namespace engine {

double Time::now = 0;
float Time::delta = 0;
uint64_t Time::frame = 0;
float Time::scale = 1;

double Time::RealNow() {
  static const auto start = std::chrono::steady_clock::now();
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

void Time::BeginFrame(float seconds) {
  constexpr float longestFrame = 1.0f / 3;
  ++frame;
  delta = std::min(seconds, longestFrame) * scale;
  now += delta;
}

}  // namespace engine
