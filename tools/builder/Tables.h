#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace builder {

struct BuiltTables {
  std::string bytes;                // the table file, empty when there are errors
  std::vector<std::string> errors;  // each names file, row and column
};

// Joins the rows in the features' `tables/<Table>.json` and holds them against the features' `rules.json`.
BuiltTables BuildTables(const std::filesystem::path& content);

}  // namespace builder
