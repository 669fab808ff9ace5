#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <iterator>
#include <stdexcept>
#include <utility>

namespace server {

// The server's one source of chance; `--seed` and tests seed it. Only the thread that answers requests may draw.
class Random {
 public:
  static void Seed(uint64_t seed);

  static int64_t Range(int64_t from, int64_t below);  // `from` when the range is empty
  static double Between(double from, double to);
  static bool Chance(double probability) { return Between(0, 1) < probability; }

  // One entry of a list. Throws when it is empty.
  template <class List>
  static const auto& Pick(const List& list) {
    if (std::empty(list)) throw std::out_of_range("nothing to pick from");
    return *std::next(std::begin(list), Range(0, std::ssize(list)));
  }

  // Each entry comes with its weight's share of the sum: `PickWeighted(tables.LuckDraw, &LuckDrawDefine::Probability)`.
  // Throws when no weight is above 0.
  template <class List, class Weight>
  static const auto& PickWeighted(const List& list, Weight weight) {
    const auto weightOf = [&](const auto& entry) { return std::max<double>(std::invoke(weight, entry), 0); };
    double sum = 0;
    for (const auto& entry : list) sum += weightOf(entry);
    const double roll = Between(0, sum);
    double passed = 0;
    for (const auto& entry : list) {
      passed += weightOf(entry);
      if (roll < passed) return entry;
    }
    throw std::out_of_range("nothing to pick from");
  }

  template <class List>
  static void Shuffle(List& list) {
    for (int64_t i = std::ssize(list); i > 1; --i) std::swap(list[i - 1], list[Range(0, i)]);
  }
};

}  // namespace server
