/*
 * Turns seconds into clock text. The forms with hours only put an hour field in front of the
 * minute-and-second form, which drops whole hours by itself: 90061 gives 01:01, 01:01:01 and
 * 25:01:01.
 */
#include "client/FrameWork/FrameTools/TimeUtil.h"

#include <algorithm>

namespace {

std::string TwoDigits(int32_t number) { return (number < 10 ? "0" : "") + std::to_string(number); }

std::string Join(int32_t hours, int32_t seconds) { return TwoDigits(hours) + ":" + TimeUtil::ConvertToMS(seconds); }

}  // namespace

std::string TimeUtil::ConvertToMS(int32_t seconds) {
  seconds = std::max(seconds, 0);
  return TwoDigits(seconds / 60 % 60) + ":" + TwoDigits(seconds % 60);
}

std::string TimeUtil::ConvertToHMS(int32_t seconds) {
  seconds = std::max(seconds, 0);
  return Join(seconds / 3600 % 24, seconds);
}

std::string TimeUtil::ConvertToHMSAcrossDay(int32_t seconds) {
  seconds = std::max(seconds, 0);
  return Join(seconds / 3600, seconds);
}
