#pragma once

#include <cstdint>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>

// A span of time in ticks of 100 nanoseconds.
struct TimeSpan {
  static constexpr int64_t TicksPerSecond = 10'000'000;
  int64_t ticks = 0;

  int32_t TotalSeconds() const;  // whole ones
  std::string ToString() const;  // "9.13:13:19"
};

// A local date and time without zone: the ticks since the start of year 1.
struct DateTime {
  int64_t ticks = 0;

  static DateTime Now();
  static double UnixNow();                     // by the same clock, in seconds
  static void SetClock(double (*unixTime)());  // which Now reads from then on, in place of the system's
  std::string ToString() const;                // "yyyy-MM-dd HH:mm:ss"
  static std::optional<DateTime> Parse(const std::string& text);  // only of this form

  TimeSpan operator-(DateTime earlier) const { return {ticks - earlier.ticks}; }
};

// How save files hold a date and time: as its text.
struct DateTimeConverter {
  static DateTime ReadJson(const nlohmann::ordered_json& json);  // throws at anything else
  static void WriteJson(nlohmann::ordered_json& json, DateTime time);
};

inline void to_json(nlohmann::ordered_json& json, const DateTime& time) { DateTimeConverter::WriteJson(json, time); }
inline void from_json(const nlohmann::ordered_json& json, DateTime& time) { time = DateTimeConverter::ReadJson(json); }
