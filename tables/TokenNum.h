#pragma once

#include <compare>
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>

#include "tables/Record.h"

// The unit of an amount: each is ten thousand times the one before. Amounts in the tables end in these names ("1.5W").
RECORD_ENUM(TokenUnit, N, W, Y, Z, AA, BB, CC, DD, EE, FF, GG, HH, II, JJ, KK, LL, MM, NN, OO, PP, QQ, RR, SS, TT, UU,
            VV, WW, XX, YY, ZZ);

// An amount of gold or GDP: `tokenValue` x 10000^`tokenUnit`, reckoned in single precision.
//
// Whole numbers and texts turn into amounts by themselves: `gold - 500`, `gdp >= "3W"`, `TokenNum price = row->Cost`.
// A text that is no number raises std::invalid_argument, one out of range std::out_of_range.
class TokenNum {
 public:
  static constexpr int32_t CarryMark = 10000;     // what a unit is worth in the one below
  static constexpr int32_t HalfCarryMark = 5000;  // above this an amount is written in the next unit
  static constexpr int32_t TokenUnitEnumNum = 30;
  static constexpr int32_t LimitDigits = 4;  // amounts that are more units apart don't add up
  static constexpr int32_t Decimals = 2;     // shown

  float tokenValue = 0;
  int32_t tokenUnit = 0;

  TokenNum() = default;
  TokenNum(float value, int32_t unit);
  TokenNum(std::integral auto value) : TokenNum(static_cast<float>(value), 0) {}
  TokenNum(const char* text) : TokenNum(std::string_view(text)) {}
  TokenNum(const std::string& text) : TokenNum(std::string_view(text)) {}
  TokenNum(std::string_view text);

  // Takes the amount that the text stands for; is 0 after a text that stands for none.
  void ReassignValue(std::string_view text);

  // What the player sees: "999", or "1.23" and the name of the unit.
  std::string TokenCountText() const;

  friend TokenNum operator+(const TokenNum& a, const TokenNum& b);
  friend TokenNum operator-(const TokenNum& a, const TokenNum& b);
  friend std::partial_ordering operator<=>(const TokenNum& a, const TokenNum& b);
  friend bool operator==(const TokenNum& a, const TokenNum& b) = default;

  static bool GreaterThanOrEqual(const TokenNum& a, const TokenNum& b) { return a >= b; }
  static bool LessThanOrEqual(const TokenNum& a, const TokenNum& b) { return a <= b; }

  friend TokenNum operator*(const TokenNum& a, const TokenNum& b);
  friend TokenNum operator*(const TokenNum& a, double factor);
  friend TokenNum operator*(const TokenNum& a, float factor);
  friend TokenNum operator*(const TokenNum& a, std::integral auto factor) { return a * static_cast<float>(factor); }
  friend TokenNum operator/(const TokenNum& a, const TokenNum& b);
  friend TokenNum operator/(const TokenNum& a, float divisor);
  friend TokenNum operator/(const TokenNum& a, std::integral auto divisor) { return a / static_cast<float>(divisor); }

  // How many things of this price the amount pays for.
  static int32_t CalculateAvailableNum(const TokenNum& amount, int32_t price);
  static int32_t CalculateAvailableNum(const TokenNum& amount, const TokenNum& price);

  // The share of the target that the amount has reached; not cut at 1.
  static float CalcuatePercentage(const TokenNum& amount, const TokenNum& target);
};

namespace ConvertTokenTools {

// The text that players read for a unit's name ("W"). The client sets it to its texts; until then it is the name
// itself.
extern std::string (*unitText)(const std::string& name);

// Splits a text such as "15000W" into its unit and its value, as they are written.
void UnitProcessing(std::string_view text, int32_t& unit, float& value);

// The one form in which an amount is held: 15000 W becomes 1.5 Y.
void StandardizedValue(int32_t unit, float value, int32_t& tokenUnit, float& tokenValue);

// The value with up to two decimals, and the name of the unit.
std::string ResetString(float value, int32_t unit);

// Like TokenCountText, but always with two decimals and the name of the unit.
std::string ConverToString(const TokenNum& amount);

TokenNum UlongConverToTokenNum(uint64_t value);

}  // namespace ConvertTokenTools
