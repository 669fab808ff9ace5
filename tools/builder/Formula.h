#pragma once

#include <string>
#include <vector>

#include "tools/builder/Json.h"

namespace builder {

// Replaces each "{…}" in the texts of a description. Inside stand numbers, the names of variables, list[index],
// + - * / % > < and brackets, sin() and cos() of degrees, floor(), min(,) and max(,). A text that is nothing but
// one "{…}" becomes its value, whatever that is. Throws std::runtime_error for what it can't read.
Json FillIn(const Json& description, const Json& variables);

// The same for a name: a value that is no text is written as one, whole numbers without a point.
std::string FillInName(const std::string& name, const Json& variables);

// The variables of each round of an "each": {"n": "1..7"}, {"id": [10, 20], "glyph": ["…", "…"]} or a list of
// objects. The number of the round is "i", from 0.
std::vector<Json> Rounds(const Json& each, const Json& variables);

}  // namespace builder
