#include "server/player/Random.h"

#include <random>

namespace server {

// The standard fixes this generator's numbers but not those of its distributions, so none of them is used.
static std::mt19937_64& Generator() {
  static std::mt19937_64 generator(std::random_device{}());
  return generator;
}

void Random::Seed(uint64_t seed) { Generator().seed(seed); }

int64_t Random::Range(int64_t from, int64_t below) {
  if (below <= from) return from;
  const auto start = static_cast<uint64_t>(from);
  return static_cast<int64_t>(start + Generator()() % (static_cast<uint64_t>(below) - start));
}

double Random::Between(double from, double to) {
  const double fraction = static_cast<double>(Generator()() >> 32) * 0x1p-32;
  return from + (to - from) * fraction;
}

}  // namespace server
