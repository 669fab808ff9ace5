/*
 * Feeds IosNotificationRespond::Read with whole, broken and mistyped JSON, and expects code 0 and
 * an empty msg from what can't be taken.
 */
#include <gtest/gtest.h>

#include "client/Scripts/DataStructure/NetData.h"

TEST(NetData, TakesWhatFitsOfAnyText) {
  const auto read = [](const char* text) {
    const auto answer = IosNotificationRespond::Read(text);
    return std::pair(answer.code, answer.msg);
  };
  EXPECT_EQ(read(R"({"code": 1, "msg": "done", "more": []})"), std::pair(1, std::string("done")));
  // A code of "1" or 1.5 isn't converted but counts as none.
  for (const char* text : {"", "null", "[1]", "{\"code\": 1", R"({"code": "1", "msg": 5})", R"({"code": 1.5})"}) {
    EXPECT_EQ(read(text), std::pair(0, std::string())) << text;
  }
}
