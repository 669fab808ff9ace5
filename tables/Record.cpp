/*
 * Recovers enumerator names and values from the text that RECORD_ENUM keeps of its own arguments.
 * The parsed names are views into that text, so it must outlive them.
 */
#include "tables/Record.h"

#include <charconv>

namespace QuenmarkConfig {

// The declaration is what the compiler read: "Specialty, Popularity, Title = 5".
std::vector<Enumerator> ParseEnumerators(std::string_view declaration) {
  std::vector<Enumerator> all;
  int32_t value = 0;
  while (!declaration.empty()) {
    std::string_view one = declaration.substr(0, declaration.find(','));
    // Skips the comma and the blank after it; the min covers the last name, which has neither.
    declaration.remove_prefix(std::min(one.size() + 2, declaration.size()));
    size_t equals = one.find(" = ");
    if (equals != one.npos) std::from_chars(one.data() + equals + 3, one.data() + one.size(), value);
    // Without an explicit value the count goes on: after Title = 5 the next name gets 6.
    all.push_back({one.substr(0, equals), value++});
  }
  return all;
}

std::string NameOfEnumerator(std::string_view declaration, int32_t value) {
  for (const auto& enumerator : ParseEnumerators(declaration)) {
    if (enumerator.value == value) return std::string(enumerator.name);
  }
  return std::to_string(value);
}

}  // namespace QuenmarkConfig
