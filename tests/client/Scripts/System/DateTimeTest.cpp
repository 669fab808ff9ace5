#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>

#include "client/Scripts/System/TimeSystem/DateTime.h"

TEST(DateTime, ReadsItsOwnTextAndNoOther) {
  for (const char* text : {"0001-01-01 00:00:00", "2024-02-29 23:59:59", "9999-12-31 00:00:01"}) {
    const auto time = DateTime::Parse(text);
    ASSERT_TRUE(time) << text;
    EXPECT_EQ(time->ToString(), text);
  }
  for (const char* text :
       {"", "2024-02-30 00:00:00", "2023-02-29 00:00:00", "2024-01-01", "2024-01-01 24:00:00", "2024-1-01 00:00:00",
        "2024-01-01 00:00:00Z", "0000-01-01 00:00:00", "2024-01-01 00:-1:00"}) {
    EXPECT_FALSE(DateTime::Parse(text)) << text;
  }
}

TEST(DateTime, TellsSpansAsDaysAndClock) {
  const auto since = [](const char* later, const char* earlier) {
    return *DateTime::Parse(later) - *DateTime::Parse(earlier);
  };
  const TimeSpan days = since("2024-03-01 08:15:30", "2024-02-20 19:02:11");
  EXPECT_EQ(days.ToString(), "9.13:13:19");
  EXPECT_EQ(days.TotalSeconds(), 9 * 86400 + 13 * 3600 + 13 * 60 + 19);
  EXPECT_EQ(since("2024-03-01 00:00:00", "2024-03-01 00:01:00").ToString(), "-00:01:00");
  EXPECT_EQ(TimeSpan{599'000'001}.ToString(), "00:00:59.9000001");
  EXPECT_EQ(TimeSpan{-599'000'000}.TotalSeconds(), -59);
  EXPECT_EQ(since("2024-03-01 00:00:00", "0001-01-01 00:00:00").TotalSeconds(), INT32_MAX);
}

TEST(DateTime, NowIsTheTimeOnTheWall) {
  setenv("TZ", "UTC-8", 1);
  tzset();
  const std::time_t before = std::time(nullptr);
  const DateTime now = DateTime::Now();
  const int64_t seconds = (now - *DateTime::Parse("1970-01-01 08:00:00")).ticks / TimeSpan::TicksPerSecond;
  EXPECT_GE(seconds, before);
  EXPECT_LE(seconds, before + 5);
}
