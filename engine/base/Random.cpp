#include "engine/base/Random.h"

#include <numbers>
#include <random>

namespace engine {

namespace {

std::mt19937_64& Source() {
  static auto& source = *new std::mt19937_64(std::random_device{}());
  return source;
}

}  // namespace

void Random::Seed(uint64_t seed) { Source().seed(seed); }

int Random::Range(int from, int below) {
  return from >= below ? from : std::uniform_int_distribution<int>(from, below - 1)(Source());
}

float Random::Range(float from, float to) {
  if (!(from < to)) return from;
  return std::uniform_real_distribution<float>(from, std::nextafter(to, std::numeric_limits<float>::max()))(Source());
}

Vector2 Random::InsideUnitCircle() {
  const float angle = Range(0.0f, 2 * std::numbers::pi_v<float>);
  const float distance = std::sqrt(Range(0.0f, 1.0f));
  return {distance * std::cos(angle), distance * std::sin(angle)};
}

}  // namespace engine
