#pragma once

#include <cstdint>
#include <nlohmann/json.hpp>

#include "server/player/Feature.h"

namespace server {

// A member of a record that begins anew each day, with the value that a new `T` has.
//
//   struct Wheel {
//     static constexpr const char* saveName = "wheel";
//     Daily<int32_t> adverts;
//     NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Wheel, adverts)
//   };
//   if (++wheel.adverts.Today(context) > 3) return context.Refuse(protoDef::luckyDrawADTimesNotEnough);
template <class T>
class Daily {
 public:
  T& Today(const Context& context) {
    if (day != context.Today()) {
      day = context.Today();
      value = T();
    }
    return value;
  }

  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Daily, day, value)

 private:
  int64_t day = -1;
  T value{};
};

}  // namespace server
