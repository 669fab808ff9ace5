#include <gtest/gtest.h>

#include "tables/Utf8.h"

namespace {

TEST(Utf8, ReplacesOnlyWhatIsBroken) {
  const std::pair<std::string, std::string> texts[] = {
      {"", ""},
      {"a测试😀é", "a测试😀é"},
      {std::string("a\0b", 3), std::string("a\0b", 3)},
      {"\x80z", "\uFFFDz"},                              // a middle without a beginning
      {"\xE6\xB5z", "\uFFFDz"},                          // broken off
      {"\xF0\x9F\x98", "\uFFFD"},                        // broken off at the end
      {"\xE6\xE6\xB5\x8B", "\uFFFD测"},                  // a good character right behind
      {"\xC0\xAF", "\uFFFD\uFFFD"},                      // overlong
      {"\xE0\x80\xAF", "\uFFFD\uFFFD\uFFFD"},            // overlong
      {"\xED\xA0\x80", "\uFFFD\uFFFD\uFFFD"},            // half of a surrogate pair
      {"\xF4\x90\x80\x80", "\uFFFD\uFFFD\uFFFD\uFFFD"},  // beyond the last character
      {"\xF4\x8F\xBF\xBF\xFF", "\U0010FFFF\uFFFD"},
  };
  for (const auto& [text, repaired] : texts) EXPECT_EQ(RepairUtf8(text), repaired);
}

}  // namespace
