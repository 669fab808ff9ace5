#pragma once

#include <algorithm>
#include <cstdint>
#include <map>
#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/base/Random.h"

template <class T>
class WeightedRandomizer;

// The game's dice.
class RandomUtil {
 public:
  static int32_t RandomInt(int32_t a, int32_t b) { return engine::Random::Range(a, b); }  // never b, unless a == b
  static float RandomFloat(float a, float b) { return engine::Random::Range(a, b); }

  // The origin, moved by a chance amount between the ranges' first and second components.
  static engine::Vector2 RandomPosition(engine::Vector2 origin, engine::Vector2 rangeX, engine::Vector2 rangeY) {
    const float x = RandomFloat(rangeX.x, rangeX.y);
    return {origin.x + x, origin.y + RandomFloat(rangeY.x, rangeY.y)};
  }

  // One element of a list. Throws std::out_of_range when it is empty.
  template <class List>
  static const auto& Pick(const List& list) {
    return list.at(RandomInt(0, static_cast<int32_t>(list.size())));
  }

  // At most `num` elements, none taken twice.
  template <class T>
  static std::vector<T> GetListItems(std::vector<T> list, int32_t num) {
    std::vector<T> taken = RandomSortList(std::move(list));
    taken.resize(std::min(taken.size(), static_cast<size_t>(std::max(num, 0))));
    return taken;
  }

  template <class T>
  static std::vector<T> RandomSortList(std::vector<T> list) {
    for (int i = static_cast<int>(list.size()); i > 1; --i) std::swap(list[i - 1], list[RandomInt(0, i)]);
    return list;
  }

  // Keeps the map itself: a later change of a weight counts.
  template <class T>
  static WeightedRandomizer<T> From(const std::map<T, int32_t>& spawnRate) {
    return WeightedRandomizer<T>(spawnRate);
  }
  template <class T>
  static WeightedRandomizer<T> From(const std::map<T, int32_t>&&) = delete;
};

// Draws an item of a map, each with the chance that its weight is of the sum.
template <class T>
class WeightedRandomizer {
 public:
  explicit WeightedRandomizer(const std::map<T, int32_t>& weights) : weights(weights) {}

  // Throws std::logic_error when there is no item.
  T TakeOne() const {
    if (weights.empty()) throw std::logic_error("nothing to choose from");
    int64_t total = 0;
    for (const auto& [item, weight] : weights) total += std::max(weight, 0);
    int32_t roll = engine::Random::Range(0, static_cast<int32_t>(std::min<int64_t>(total, INT32_MAX)));
    for (const auto& [item, weight] : weights) {
      if (roll < weight) return item;
      roll -= std::max(weight, 0);
    }
    return weights.rbegin()->first;
  }

 private:
  const std::map<T, int32_t>& weights;
};
