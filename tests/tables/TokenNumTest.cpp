#include <gtest/gtest.h>

#include <charconv>
#include <cmath>
#include <limits>
#include <stdexcept>

#include "tables/FloatTools.h"
#include "tables/TokenNum.h"

using Text = std::string;

namespace {

constexpr float infinity = std::numeric_limits<float>::infinity();

// Value and unit of an amount as they are held: "1.0002 W".
Text Form(const TokenNum& amount) {
  char value[32];
  auto end = std::to_chars(value, std::end(value), amount.tokenValue).ptr;
  return Text(value, end) + " " + QuenmarkConfig::NameOf(static_cast<TokenUnit>(amount.tokenUnit));
}

}  // namespace

TEST(TokenNum, HasOneFormForEachAmount) {
  struct Case {
    TokenNum amount;
    TokenNum same;
  } cases[] = {
      {{5000, 0}, {5000, 0}},
      {"10000", {1, 1}},
      {12345, {1.2345f, 1}},
      {{5e7f, 0}, {5000, 1}},
      {{6e7f, 0}, {6000, 1}},
      {{1e8f, 0}, {1, 2}},
      {{0.5f, 1}, {5000, 0}},
      {{1e-5f, 2}, {999.99994f, 0}},
      {"1e5", {10, 1}},
      {"  1.5 W ", {1.5f, 1}},
      {"　+1,234.5　", {1234.5f, 0}},
      {"1.5NN", {1.5f, 17}},
      {"5WWW", {5, static_cast<int>(TokenUnit::WW)}},
      {"5.", 5},
      {"0W", 0},
      {"-0", 0},
      {-20000, {-2, 1}},
      {TokenNum("5W") - "5W", 0},
      {TokenNum(0) / 0, 0},
      {18446744073709551615u, {1844.6744f, 4}},
      {TokenNum("6000ZZ"), {0.6f, 30}},
  };
  for (const auto& [amount, same] : cases) {
    EXPECT_EQ(amount.tokenUnit, same.tokenUnit) << Form(amount);
    EXPECT_EQ(amount.tokenValue, same.tokenValue) << Form(amount);
    EXPECT_FALSE(std::signbit(amount.tokenValue) && amount.tokenValue == 0) << Form(amount);
  }
  for (auto text : {"", "  ", "W", "abc", "1.5w", "5%", "0x10", "inf", "nan", "1.5,3", "--1"}) {
    EXPECT_THROW(TokenNum{text}, std::invalid_argument) << text;
  }
  EXPECT_THROW(TokenNum{"1e99"}, std::out_of_range);
}

TEST(TokenNum, Reckons) {
  TokenNum one = "1W";
  struct Case {
    TokenNum result;
    const char* expected;
  } cases[] = {
      {TokenNum("3W") + "2W", "5 W"},
      {TokenNum("3W") - "5W", "-2 W"},
      {one + 2, "1.0002 W"},
      {TokenNum("2W") - 3, "1.9997 W"},
      {TokenNum("1AA") + 1, "1 AA"},
      {TokenNum("1BB") + 7, "1 BB"},
      {TokenNum(7) - "1BB", "-1 BB"},
      {one + one, "2 W"},
      {TokenNum("2.5W") * 2, "5 W"},
      {TokenNum("2.5W") * 0.5f, "1.25 W"},
      {TokenNum("2.5W") * 1.5, "3.75 W"},
      {TokenNum("2W") * TokenNum("3Y"), "6 Z"},
      {TokenNum("5W") / 2, "2.5 W"},
      {TokenNum("5W") / TokenNum(2), "2.5 W"},
      {TokenNum("3Y") / TokenNum("4W"), "7500 N"},
      {TokenNum(2) / TokenNum("5W"), "4e-05 N"},
      {TokenNum("3W") / 0, "inf 30"},
  };
  for (const auto& [result, expected] : cases) EXPECT_EQ(Form(result), expected);
}

TEST(TokenNum, Compares) {
  struct Case {
    TokenNum lower;
    TokenNum higher;
  } cases[] = {{9999, "1W"},       {-2, -1},          {"-1W", -9999}, {"-0.01W", 0},
               {"14.99W", 150000}, {"1.9W", "20000"}, {0, 1},         {TokenNum("5W") - "5W", 100}};
  for (const auto& [lower, higher] : cases) {
    EXPECT_TRUE(lower < higher && lower <= higher && !(lower > higher) && !(lower >= higher)) << Form(higher);
    EXPECT_TRUE(higher > lower && higher >= lower) << Form(higher);
    EXPECT_TRUE(higher <= higher && higher >= higher && !(higher < higher)) << Form(higher);
  }
  EXPECT_EQ(TokenNum("0.5W"), 5000);
}

TEST(TokenNum, TellsHowOftenAPriceFits) {
  struct Case {
    TokenNum amount;
    int32_t price;
    int32_t available;
  } cases[] = {{"3W", 7, 4285}, {"1Z", 1, 2147483647}, {1, 30000, 0}, {5, 0, 2147483647}, {0, 0, 0}};
  for (const auto& [amount, price, available] : cases) {
    EXPECT_EQ(TokenNum::CalculateAvailableNum(amount, price), available);
    EXPECT_EQ(TokenNum::CalculateAvailableNum(amount, TokenNum(price)), available);
  }
  EXPECT_EQ(TokenNum::CalculateAvailableNum(-1, 2), 0);
  EXPECT_EQ(TokenNum::CalculateAvailableNum(-1, TokenNum(2)), -1);

  EXPECT_EQ(TokenNum::CalcuatePercentage("1W", "4W"), 0.25f);
  EXPECT_FLOAT_EQ(TokenNum::CalcuatePercentage("1W", "2Y"), 0.00005f);
  EXPECT_EQ(TokenNum::CalcuatePercentage("3W", "2W"), 1.5f);
  EXPECT_EQ(TokenNum::CalcuatePercentage("1Y", "4000W"), 1);
  EXPECT_EQ(TokenNum::CalcuatePercentage("5W", 0), 1);
}

TEST(TokenNum, ShowsAsPlayersReadIt) {
  struct Case {
    TokenNum amount;
    Text text;
    Text withUnit;
  } cases[] = {
      {0, "0", "0N"},
      {"999.5", "1000", "999.5N"},
      {"2.5", "2", "2.5N"},
      {"3.5", "4", "3.5N"},
      {"0.4", "0", "0.4N"},
      {"-0.4", "0", "-0.4N"},
      {12345, "1.23W", "1.23W"},
      {11250, "1.12W", "1.12W"},
      {"1.005W", "1W", "1W"},
      {"-3Y", "-3Y", "-3Y"},
      {18446744073709551615u, "1844.67AA", "1844.67AA"},
  };
  for (const auto& [amount, text, withUnit] : cases) {
    EXPECT_EQ(amount.TokenCountText(), text);
    EXPECT_EQ(ConvertTokenTools::ConverToString(amount), withUnit);
  }
}

TEST(FloatTools, RoundsAndCuts) {
  EXPECT_EQ(FloatTools::ConverToDouble(2.5f, 0), 2);
  EXPECT_EQ(FloatTools::ConverToDouble(1.125f, 2), 1.12);
  EXPECT_EQ(FloatTools::ConverToDouble(1.005f, 2), 1);
  EXPECT_EQ(FloatTools::ConverToDouble(1.239, 1), 1.23);
  EXPECT_EQ(FloatTools::ConverToDouble(0.29, 2), 0.28);
  EXPECT_EQ(FloatTools::ConverToDouble(-2.1, 0), -3);
  EXPECT_EQ(FloatTools::ToInt32(infinity), 2147483647);
  EXPECT_EQ(FloatTools::ToInt32(-3e9), -2147483647 - 1);
  EXPECT_EQ(FloatTools::ToInt32(std::nan("")), 0);
  EXPECT_EQ(FloatTools::ToUInt64(-1), 0u);
}

TEST(FloatTools, ShowsPercentages) {
  struct Case {
    float ratio;
    const char* whole;
    const char* oneDecimal;
  } cases[] = {{0.125f, "13%", "12.5%"},
               {0.145f, "15%", "14.5%"},
               {0.5f, "50%", "50.0%"},
               {1, "100%", "100.0%"},
               {0.0005f, "0%", "0.1%"},
               {12.3456f, "1,235%", "1,234.6%"},
               {0, "0%", "0.0%"},
               {-0.125f, "-13%", "-12.5%"},
               {-0.0001f, "0%", "0.0%"},
               {1e-20f, "0%", "0.0%"},
               {20000, "2,000,000%", "2,000,000.0%"}};
  for (const auto& [ratio, whole, oneDecimal] : cases) {
    EXPECT_EQ(FloatTools::StandardizedPercentValue(ratio), whole);
    EXPECT_EQ(FloatTools::StandardizedPercentValueOneDecimalPlace(ratio), oneDecimal);
  }
}
