/*
 * Turns numbers into text and back without the locale, by way of to_chars and from_chars. Percent
 * builds both standardized percentages from decimal digits, Saturated backs both integer
 * conversions, and Trim prepares the text for ParseFloat. The functions share no state. Bad text
 * and a bad number of decimals raise exceptions, while a NaN passes through or becomes 0.
 */
#include "tables/FloatTools.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>
#include <stdexcept>

namespace FloatTools {

// The argument's type picks the overload and with it the rule: 0.999f at two decimals rounds to 1,
// while the double 0.999 is cut to 0.99.
double ConverToDouble(float value, int decimals) {
  if (decimals < 0 || decimals > 15) throw std::out_of_range("decimals: " + std::to_string(decimals));
  double wide = value;
  // Written as a negation so that NaN leaves here too, along with infinities and huge values. A
  // float of 1e16 or more is whole, so there is nothing to round.
  if (!(std::abs(wide) < 1e16)) return wide;
  double factor = std::pow(10.0, decimals);
  return std::nearbyint(wide * factor) / factor;
}

// Every value of decimals but 0 means two decimals. The cut goes downwards, so -1.239 becomes
// -1.24.
double ConverToDouble(double value, int decimals) {
  return decimals == 0 ? std::floor(value) : std::floor(value * 100) / 100;
}

// Works on the decimal digits: 0.145 shows as 15%, though the float nearest to it lies below.
static std::string Percent(float ratio, int decimals) {
  if (!std::isfinite(ratio)) ratio = 0;
  char buffer[32];
  // Gives seven digits in a fixed layout: 0.145 becomes 1450000 with exponent -1. The exponent's
  // sign is at index 9, and a plus is skipped because from_chars rejects it.
  auto end = std::to_chars(buffer, std::end(buffer), std::abs(ratio), std::chars_format::scientific, 6).ptr;
  std::string digits = buffer[0] + std::string(buffer + 2, 6);
  int exponent = 0;
  std::from_chars(buffer + 9 + (buffer[9] == '+'), end, exponent);

  // The seven digits read as a whole number are 10^6 too large, and a percentage is 100 times the
  // ratio. For 0.145 without decimals the shift is -1 - 6 + 2 = -5, so 1450000 + 50000 is divided
  // by 100000, giving 15.
  int shift = exponent - 6 + 2 + decimals;
  if (shift >= 0) {
    digits.append(shift, '0');
  } else if (-shift > 7) {
    digits = "0";
  } else {
    auto divisor = static_cast<int64_t>(std::pow(10.0, -shift));
    digits = std::to_string((std::stoll(digits) + divisor / 2) / divisor);
  }
  // Zero becomes an empty text here, which keeps -0.001 from showing as -0%.
  digits.erase(0, std::min(digits.find_first_not_of('0'), digits.size()));
  bool isNegative = ratio < 0 && !digits.empty();
  // Pads so that a digit stands before the point: 5 with one decimal becomes 05 and then 0.5%.
  if (digits.size() <= static_cast<size_t>(decimals)) digits.insert(0, decimals + 1 - digits.size(), '0');

  size_t whole = digits.size() - decimals;
  if (decimals > 0) digits.insert(whole, ".");
  // Goes from right to left, so an insertion does not move the places still to come: 1250 becomes
  // 1,250.
  for (size_t comma = whole; comma > 3; comma -= 3) digits.insert(comma - 3, ",");
  return (isNegative ? "-" : "") + digits + "%";
}

std::string StandardizedPercentValue(float ratio) { return Percent(ratio, 0); }
std::string StandardizedPercentValueOneDecimalPlace(float ratio) { return Percent(ratio, 1); }

std::string PercentText(float ratio) {
  char text[16];
  return {text, std::to_chars(text, text + sizeof text, ratio * 100, std::chars_format::general, 6).ptr};
}

std::string ToText(double value) {
  if (value == 0) return "0";
  char buffer[32];
  auto end = std::to_chars(buffer, std::end(buffer), value, std::chars_format::general, 15).ptr;
  std::replace(buffer, end, 'e', 'E');
  return {buffer, end};
}

std::string_view Trim(std::string_view text) {
  static constexpr std::string_view blanks[] = {" ",      "\t",     "\n",     "\r",     "\v",     "\f",     "\u0085",
                                                "\u00a0", "\u1680", "\u2000", "\u2001", "\u2002", "\u2003", "\u2004",
                                                "\u2005", "\u2006", "\u2007", "\u2008", "\u2009", "\u200a", "\u2028",
                                                "\u2029", "\u202f", "\u205f", "\u3000"};
  // Blanks of different kinds can be mixed, so the passes repeat until one removes nothing. Many
  // are several bytes long in UTF-8 and must be compared whole.
  for (bool found = true; found;) {
    found = false;
    for (auto blank : blanks) {
      if (text.starts_with(blank)) found = true, text.remove_prefix(blank.size());
      if (text.ends_with(blank)) found = true, text.remove_suffix(blank.size());
    }
  }
  return text;
}

float ParseFloat(std::string_view text) {
  std::string number(Trim(text));
  // Commas go only from the part before the point or exponent: 1,234.5 reads as 1234.5, but 1.5,0
  // keeps its comma and is refused.
  const auto wholeEnd = number.begin() + std::min(number.find_first_of(".eE"), number.size());
  number.erase(std::remove(number.begin(), wholeEnd, ','), wholeEnd);
  if (number.starts_with('+')) number.erase(0, 1);
  // The library would also read "inf" and "nan".
  const char first = number[number.starts_with('-') ? 1 : 0];
  // For an empty text or a lone minus, first is the string's closing null character, so the check
  // fails without reading past the end.
  const bool isNumber = (first >= '0' && first <= '9') || first == '.';
  float value = 0;
  auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), value);
  if (!isNumber || error == std::errc::invalid_argument || end != number.data() + number.size()) {
    throw std::invalid_argument("not a number: \"" + std::string(text) + "\"");
  }
  if (error == std::errc::result_out_of_range) throw std::out_of_range("number out of range: " + number);
  return value;
}

template <class Integer>
static Integer Saturated(double value) {
  using Limits = std::numeric_limits<Integer>;
  if (std::isnan(value)) return 0;
  if (value <= static_cast<double>(Limits::min())) return Limits::min();
  // The largest uint64_t rounds up to 2^64 as a double, so a plain > would let 2^64 through to a
  // cast that cannot hold it.
  if (value >= static_cast<double>(Limits::max())) return Limits::max();
  return static_cast<Integer>(value);
}

int32_t ToInt32(double value) { return Saturated<int32_t>(value); }
uint64_t ToUInt64(double value) { return Saturated<uint64_t>(value); }

}  // namespace FloatTools
