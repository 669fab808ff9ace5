#pragma once

#include "engine/base/Math.h"

class VectorTools {
 public:
  // On the line through both; `percent` 0 is the start, 1 the end.
  static constexpr engine::Vector2 GetBetweenPoint(engine::Vector2 start, engine::Vector2 end, float percent) {
    return engine::Lerp(start, end, percent);
  }
  // On the curve from p0 to p2 that leans towards p1.
  static constexpr engine::Vector2 Bezier(engine::Vector2 p0, engine::Vector2 p1, engine::Vector2 p2, float t) {
    return engine::Lerp(engine::Lerp(p0, p1, t), engine::Lerp(p1, p2, t), t);
  }
};
