#pragma once

#include <cmath>
#include <ctime>

// The calendar of tests. They all begin at the same local time, so none depends on the hour at which it is run.
namespace TestClock {

constexpr double hour = 3600;
constexpr double day = 24 * hour;

// Unix time of Monday, 7 January 2030, at ten in the morning.
inline double Start() {
  std::tm local{.tm_hour = 10, .tm_mday = 7, .tm_mon = 0, .tm_year = 2030 - 1900, .tm_isdst = -1};
  return static_cast<double>(std::mktime(&local));
}

// From `now` until the local clock shows this hour next; 0 when it does now.
inline double SecondsUntil(double hourOfDay, double now) {
  const double midnight = Start() - 10 * hour;
  return std::fmod(hourOfDay * hour - std::fmod(now - midnight, day) + day, day);
}

}  // namespace TestClock
