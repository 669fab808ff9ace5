/*
 * Does the arithmetic and the text form of local dates and spans, both held as counts of 100
 * nanosecond ticks. Now takes its time from the system's clock or from the one given to SetClock,
 * and shifts it to local time. Save files hold the text, which ends at whole seconds, so a time
 * that is written and read back loses its fraction.
 */
#include "client/Scripts/System/TimeSystem/DateTime.h"

#include <chrono>
#include <cstdio>
#include <ctime>

#include "client/FrameWork/FrameTools/DataStore/SaveJson.h"
#include "engine/base/Math.h"

using namespace std::chrono;

static constexpr int64_t ticksPerSecond = TimeSpan::TicksPerSecond;
static constexpr int64_t ticksPerDay = 86400 * ticksPerSecond;
// Tick 0 is midnight of this day, so a default DateTime reads "0001-01-01 00:00:00".
static constexpr sys_days firstDay = year(1) / 1 / 1;

// Expects less than a day of ticks and drops the part below a second: 3661 seconds give
// "01:01:01".
static std::string ClockText(int64_t ticksOfDay) {
  const auto seconds = static_cast<int>(ticksOfDay / ticksPerSecond);
  char text[16];
  std::snprintf(text, sizeof text, "%02d:%02d:%02d", seconds / 3600, seconds / 60 % 60, seconds % 60);
  return text;
}

int32_t TimeSpan::TotalSeconds() const {
  return engine::ToInteger<int32_t>(static_cast<double>(ticks) / ticksPerSecond);
}

std::string TimeSpan::ToString() const {
  const int64_t size = ticks < 0 ? -ticks : ticks;
  std::string text = ticks < 0 ? "-" : "";
  if (size >= ticksPerDay) text += std::to_string(size / ticksPerDay) + '.';
  text += ClockText(size % ticksPerDay);
  const std::string fraction = std::to_string(size % ticksPerSecond);
  // The remainder has at most seven digits and is padded to seven: 10,000,050 ticks leave 50 and
  // end in ".0000050".
  if (fraction != "0") text += '.' + std::string(7 - fraction.size(), '0') + fraction;
  return text;
}

static double (*otherClock)() = nullptr;

// Null brings the system's clock back.
void DateTime::SetClock(double (*unixTime)()) { otherClock = unixTime; }

double DateTime::UnixNow() {
  return otherClock ? otherClock() : duration<double>(system_clock::now().time_since_epoch()).count();
}

DateTime DateTime::Now() {
  using Ticks = duration<int64_t, std::ratio<1, ticksPerSecond>>;
  const Ticks now = otherClock ? duration_cast<Ticks>(duration<double>(otherClock()))
                               : duration_cast<Ticks>(system_clock::now().time_since_epoch());
  // Rounds down rather than towards zero, so that the remainder added below is never negative,
  // even before 1970: -0.5 seconds become -1 and a remainder of 0.5.
  const auto seconds = floor<std::chrono::seconds>(now);
  const std::time_t time = seconds.count();
  std::tm local{};
  // Applies the device's time zone. The difference of two times taken across a change of zone or
  // daylight saving contains that shift.
  localtime_r(&time, &local);
  const sys_days today = year(local.tm_year + 1900) / (local.tm_mon + 1) / local.tm_mday;
  const int64_t second = local.tm_hour * 3600 + local.tm_min * 60 + local.tm_sec;
  return {(today - firstDay).count() * ticksPerDay + second * ticksPerSecond + (now - seconds).count()};
}

std::string DateTime::ToString() const {
  const year_month_day date = firstDay + days(ticks / ticksPerDay);
  char text[32];
  std::snprintf(text, sizeof text, "%04d-%02u-%02u ", int(date.year()), unsigned(date.month()), unsigned(date.day()));
  return text + ClockText(ticks % ticksPerDay);
}

std::optional<DateTime> DateTime::Parse(const std::string& text) {
  int year = 0, hour = 0, minute = 0, second = 0;
  unsigned month = 0, day = 0;
  std::sscanf(text.c_str(), "%4d-%2u-%2u %2d:%2d:%2d", &year, &month, &day, &hour, &minute, &second);
  const year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
  // Refuses days that don't exist, such as 30 February, before the date is turned into a day
  // count.
  if (!date.ok() || year < 1) return std::nullopt;
  // An hour of 25 gets this far and rolls over: "2024-01-05 25:00:00" becomes 01:00:00 on the 6th,
  // which the comparison of texts then refuses.
  const int64_t seconds = hour * 3600 + minute * 60 + second;
  const DateTime time{(sys_days(date) - firstDay).count() * ticksPerDay + seconds * ticksPerSecond};
  // Whatever isn't written exactly so was read askew.
  if (time.ToString() != text) return std::nullopt;
  return time;
}

void DateTimeConverter::WriteJson(nlohmann::ordered_json& json, DateTime time) { json = time.ToString(); }

DateTime DateTimeConverter::ReadJson(const nlohmann::ordered_json& json) {
  // A value that isn't a string already throws in get, with the JSON library's own error.
  const auto read = DateTime::Parse(json.get<std::string>());
  if (!read) throw SaveJson::WrongShape(json.dump() + " is no date and time");
  return *read;
}
