#pragma once

#include <concepts>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

std::string ToText(bool value);  // "True" or "False"
std::string ToText(float value);
std::string ToText(double value);
inline std::string ToText(std::string_view value) { return std::string(value); }
inline std::string ToText(const std::string& value) { return value; }
inline std::string ToText(const char* value) { return value; }
template <std::integral Integer>
std::string ToText(Integer value) {
  return std::to_string(value);
}

std::string FormatTexts(std::string_view pattern, std::initializer_list<std::string> arguments);

// The pattern with the arguments in place of {0}, {1} …; what is no such placeholder stays as it is, so that no text
// from outside can fail.
template <class... Arguments>
std::string FormatText(std::string_view pattern, const Arguments&... arguments) {
  return FormatTexts(pattern, {ToText(arguments)...});
}
