/*
 * Turns even progress from 0 to 1 into eased progress. Apply cuts its input to that range and
 * picks a curve. The power, sine and back curves are written once, in their slow-starting shape,
 * and Out and InOut derive the other two shapes by mirroring it; Bounce and Elastic are written
 * directly as they run towards the end.
 */
#include <numbers>

#include "engine/motion/Tween.h"

namespace engine {

namespace {

float Power(float t, int exponent) {
  float result = t;
  for (int i = 1; i < exponent; ++i) result *= t;
  return result;
}

// Pieces of one parabola: the first rises from 0 to 1, the later three dip to 0.75, 0.9375 and
// 0.984375. At t = 0.5 the second gives 7.5625 * 0.04545² + 0.75, about 0.766.
float Bounce(float t) {
  constexpr float strength = 7.5625f;
  constexpr float width = 2.75f;
  if (t < 1 / width) return strength * t * t;
  if (t < 2 / width) return strength * Power(t - 1.5f / width, 2) + 0.75f;
  if (t < 2.5f / width) return strength * Power(t - 2.25f / width, 2) + 0.9375f;
  return strength * Power(t - 2.625f / width, 2) + 0.984375f;
}

// Dips below 0 before it rises: t = 0.5 gives about -0.088, so a tweened value can leave the span
// between its start and its end.
float Back(float t) { return t * t * (2.70158f * t - 1.70158f); }
float Sine(float t) { return 1 - std::cos(t * std::numbers::pi_v<float> / 2); }
float Elastic(float t) {
  return std::exp2(-10 * t) * std::sin((t - 0.075f) * 2 * std::numbers::pi_v<float> / 0.3f) + 1;
}

// The curve turned by half a turn: the square at t = 0.25 gives 1 - 0.75² = 0.4375.
template <class Curve>
float Out(Curve in, float t) {
  return 1 - in(1 - t);
}
// Two half-size copies that meet at 0.5: the square gives 0.125 at t = 0.25 and 0.875 at t = 0.75.
template <class Curve>
float InOut(Curve in, float t) {
  return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

}  // namespace

const char* const* EnumNames(Ease) {
  static const char* const names[] = {"Linear",     "InQuad",    "OutQuad",    "InOutQuad",  "InCubic", "OutCubic",
                                      "InOutCubic", "InQuart",   "OutQuart",   "InOutQuart", "InQuint", "OutQuint",
                                      "InOutQuint", "InSine",    "OutSine",    "InOutSine",  "InBack",  "OutBack",
                                      "InOutBack",  "OutBounce", "OutElastic", nullptr};
  return names;
}

float Apply(Ease ease, float t) {
  // Written as a negation so that NaN ends here too.
  if (!(t > 0)) return 0;
  // The end has to be exact: Elastic by itself gives about 1.0005 at t = 1.
  if (t >= 1) return 1;
  const auto quad = [](float x) { return Power(x, 2); };
  const auto cubic = [](float x) { return Power(x, 3); };
  const auto quart = [](float x) { return Power(x, 4); };
  const auto quint = [](float x) { return Power(x, 5); };
  switch (ease) {
    case Ease::Linear: return t;
    case Ease::InQuad: return quad(t);
    case Ease::OutQuad: return Out(quad, t);
    case Ease::InOutQuad: return InOut(quad, t);
    case Ease::InCubic: return cubic(t);
    case Ease::OutCubic: return Out(cubic, t);
    case Ease::InOutCubic: return InOut(cubic, t);
    case Ease::InQuart: return quart(t);
    case Ease::OutQuart: return Out(quart, t);
    case Ease::InOutQuart: return InOut(quart, t);
    case Ease::InQuint: return quint(t);
    case Ease::OutQuint: return Out(quint, t);
    case Ease::InOutQuint: return InOut(quint, t);
    case Ease::InSine: return Sine(t);
    case Ease::OutSine: return Out(Sine, t);
    case Ease::InOutSine: return InOut(Sine, t);
    case Ease::InBack: return Back(t);
    case Ease::OutBack: return Out(Back, t);
    case Ease::InOutBack: return InOut(Back, t);
    case Ease::OutBounce: return Bounce(t);
    case Ease::OutElastic: return Elastic(t);
  }
  return t;
}

}  // namespace engine
