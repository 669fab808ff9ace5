#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "tables/TableConfig.h"

namespace builder {

// The rows of all features, and where each was written.
struct JoinedTables {
  QuenmarkConfig::TableConfig tables;
  std::map<std::string_view, std::vector<std::string>> places;  // by table: "content/UIStore/tables/Store.json, row 3"
  std::vector<std::string> errors;
};

}  // namespace builder
