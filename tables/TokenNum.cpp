#include "tables/TokenNum.h"

#include <cmath>

#include "tables/FloatTools.h"

namespace {

double ExactScale(int32_t units) { return std::pow(TokenNum::CarryMark, units); }
float Scale(int32_t units) { return static_cast<float>(ExactScale(units)); }

std::string UnitName(int32_t unit) { return QuenmarkConfig::NameOf(static_cast<TokenUnit>(unit)); }

const std::vector<QuenmarkConfig::Enumerator>& Units() {
  static const auto units = QuenmarkConfig::ParseEnumerators(EnumeratorsOf(TokenUnit::N));
  return units;
}

// The sum of two amounts: both are written in the larger unit, in which a far smaller amount would not show.
TokenNum Sum(float a, int32_t aUnit, float b, int32_t bUnit) {
  int32_t gap = aUnit - bUnit;
  if (gap > TokenNum::LimitDigits) return {a, aUnit};
  if (gap < -TokenNum::LimitDigits) return {b, bUnit};
  if (gap > 0) return {a + b / Scale(gap), aUnit};
  if (gap < 0) return {a / Scale(-gap) + b, bUnit};
  return {a + b, aUnit};
}

}  // namespace

TokenNum::TokenNum(float value, int32_t unit) {
  ConvertTokenTools::StandardizedValue(unit, value, tokenUnit, tokenValue);
}

TokenNum::TokenNum(std::string_view text) { ReassignValue(text); }

void TokenNum::ReassignValue(std::string_view text) {
  *this = {};
  int32_t unit = 0;
  float value = 0;
  ConvertTokenTools::UnitProcessing(FloatTools::Trim(text), unit, value);
  *this = {value, unit};
}

std::string TokenNum::TokenCountText() const {
  return tokenUnit == 0 ? FloatTools::ToText(FloatTools::ConverToDouble(tokenValue, 0))
                        : ConvertTokenTools::ConverToString(*this);
}

TokenNum operator+(const TokenNum& a, const TokenNum& b) {
  return Sum(a.tokenValue, a.tokenUnit, b.tokenValue, b.tokenUnit);
}

TokenNum operator-(const TokenNum& a, const TokenNum& b) {
  return Sum(a.tokenValue, a.tokenUnit, -b.tokenValue, b.tokenUnit);
}

std::partial_ordering operator<=>(const TokenNum& a, const TokenNum& b) {
  if (a.tokenUnit == b.tokenUnit || (a.tokenValue < 0) != (b.tokenValue < 0)) return a.tokenValue <=> b.tokenValue;
  return a.tokenValue < 0 ? b.tokenUnit <=> a.tokenUnit : a.tokenUnit <=> b.tokenUnit;
}

TokenNum operator*(const TokenNum& a, const TokenNum& b) {
  return {a.tokenValue * b.tokenValue, a.tokenUnit + b.tokenUnit};
}

TokenNum operator*(const TokenNum& a, double factor) {
  return {static_cast<float>(a.tokenValue * factor), a.tokenUnit};
}

TokenNum operator*(const TokenNum& a, float factor) { return {a.tokenValue * factor, a.tokenUnit}; }

TokenNum operator/(const TokenNum& a, const TokenNum& b) {
  int32_t unit = a.tokenUnit - b.tokenUnit;
  float value = a.tokenValue / b.tokenValue;
  return unit < 0 ? TokenNum(value * Scale(unit), 0) : TokenNum(value, unit);
}

TokenNum operator/(const TokenNum& a, float divisor) { return {a.tokenValue / divisor, a.tokenUnit}; }

int32_t TokenNum::CalculateAvailableNum(const TokenNum& amount, int32_t price) {
  return FloatTools::ToInt32(ExactScale(amount.tokenUnit) * (amount.tokenValue / static_cast<float>(price)));
}

int32_t TokenNum::CalculateAvailableNum(const TokenNum& amount, const TokenNum& price) {
  float quotient = amount.tokenValue / price.tokenValue;
  return FloatTools::ToInt32(std::floor(ExactScale(amount.tokenUnit - price.tokenUnit) * quotient));
}

float TokenNum::CalcuatePercentage(const TokenNum& amount, const TokenNum& target) {
  int32_t gap = amount.tokenUnit - target.tokenUnit;
  return gap > 0 ? 1 : amount.tokenValue / target.tokenValue * Scale(gap);
}

namespace ConvertTokenTools {

std::string (*unitText)(const std::string& name) = [](const std::string& name) { return name; };

void UnitProcessing(std::string_view text, int32_t& unit, float& value) {
  unit = 0;
  // Down from the highest, so that the names of two letters are tried before those of one.
  for (auto named = Units().rbegin(); named != Units().rend(); ++named) {
    if (!text.ends_with(named->name)) continue;
    const size_t first = text.find_first_not_of(named->name);
    if (first == text.npos) break;
    text = text.substr(first, text.find_last_not_of(named->name) + 1 - first);
    unit = named->value;
    break;
  }
  value = FloatTools::ParseFloat(text);
}

// Every amount passes through here, so each has one form only: nothing is 0 at the lowest unit, and the value of a
// higher unit is at least 1. The comparison relies on it.
void StandardizedValue(int32_t unit, float value, int32_t& tokenUnit, float& tokenValue) {
  if (value == 0 || std::isnan(value)) {
    value = 0;
    unit = 0;
  }
  for (; std::abs(value) > TokenNum::HalfCarryMark && unit < TokenNum::TokenUnitEnumNum; ++unit) {
    value /= TokenNum::CarryMark;
  }
  for (; std::abs(value) < 1 && unit > 0; --unit) value *= TokenNum::CarryMark;
  tokenUnit = unit;
  tokenValue = value;
}

std::string ResetString(float value, int32_t unit) {
  return FloatTools::ToText(FloatTools::ConverToDouble(value, TokenNum::Decimals)) + unitText(UnitName(unit));
}

std::string ConverToString(const TokenNum& amount) { return ResetString(amount.tokenValue, amount.tokenUnit); }

TokenNum UlongConverToTokenNum(uint64_t value) { return value; }

}  // namespace ConvertTokenTools
