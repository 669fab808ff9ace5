#pragma once

#include <cstdint>

#include "engine/base/Math.h"

namespace engine {

// The game's one source of chance; a test seeds it.
class Random {
 public:
  static void Seed(uint64_t seed);
  static int Range(int from, int below);     // `from` when the range is empty
  static float Range(float from, float to);  // both ends can come; `from` when the range is empty
  static Vector2 InsideUnitCircle();
};

}  // namespace engine
