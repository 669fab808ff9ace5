#pragma once

#include <cstdint>
#include <string>

// Seconds as the text of a countdown; a negative number counts as 0.
class TimeUtil {
 public:
  static std::string ConvertToMS(int32_t seconds);            // "01:15", whole hours dropped
  static std::string ConvertToHMS(int32_t seconds);           // "01:01:01", whole days dropped
  static std::string ConvertToHMSAcrossDay(int32_t seconds);  // "25:01:01"
};
