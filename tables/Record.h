#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Declares an enumeration of the design tables together with the names that content files and log lines use.
#define RECORD_ENUM(Name, ...)               \
  enum class Name : int32_t { __VA_ARGS__ }; \
  constexpr const char* EnumeratorsOf(Name) { return #__VA_ARGS__; }

// Closes a record with the names of its members, in the order of their declaration. A member's place in this order is
// its number in the table file, so new members go to the end.
#define RECORD_MEMBERS(...)                                \
  static constexpr const char* MemberNames = #__VA_ARGS__; \
  auto EachMember(auto&& visit) { return visit(__VA_ARGS__); }

namespace QuenmarkConfig {

struct Enumerator {
  std::string_view name;
  int32_t value;
};
std::vector<Enumerator> ParseEnumerators(std::string_view declaration);

std::string NameOfEnumerator(std::string_view declaration, int32_t value);

// The name of an enumerator, or the number of a value that has none.
template <class Enumeration>
std::string NameOf(Enumeration value) {
  return NameOfEnumerator(EnumeratorsOf(value), static_cast<int32_t>(value));
}

}  // namespace QuenmarkConfig
