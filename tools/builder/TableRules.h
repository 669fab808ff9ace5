#pragma once

#include <filesystem>

namespace builder {

struct JoinedTables;

// Holds the tables against one feature's rules and adds an error for each breach. `content/README.md` tells the rules.
void CheckRules(const std::filesystem::path& file, JoinedTables& joined);

}  // namespace builder
