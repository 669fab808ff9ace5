#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// Numbers as players read them: one fixed way on every machine, with a point, and commas between thousands.
namespace FloatTools {

// Rounds to so many decimals, halves to the even neighbour.
double ConverToDouble(float value, int decimals);

// Cuts down to two decimals, or to a whole number when `decimals` is 0.
double ConverToDouble(double value, int decimals);

// 0.125 as "13%" and as "12.5%".
std::string StandardizedPercentValue(float ratio);
std::string StandardizedPercentValueOneDecimalPlace(float ratio);

// 0.15 as "15" and 0.125 as "12.5": with the digits that a float really holds, and without the sign.
std::string PercentText(float ratio);

// Up to 15 digits, without trailing zeros.
std::string ToText(double value);

// Reads a number with an optional sign, commas between thousands and an exponent. A text that is none raises
// std::invalid_argument, a number out of range std::out_of_range.
float ParseFloat(std::string_view text);

// Without the blanks at both ends, the wide ones of Chinese texts included.
std::string_view Trim(std::string_view text);

// Cuts the decimals off and stops at the ends of the range; NaN gives 0.
int32_t ToInt32(double value);
uint64_t ToUInt64(double value);

}  // namespace FloatTools
