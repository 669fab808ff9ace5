#pragma once

#include <string_view>

#include "tables/TableConfig.h"

// Loads the design tables when the game starts, and hands them to everybody:
//
//   const QuenmarkConfig::ItemDefine* row = ConfigHelper::tableConfig->GetItemById(id);
class ConfigHelper {
 public:
  // Null until the first load; then never again, whatever comes of the load.
  static const QuenmarkConfig::TableConfig* tableConfig;

  // False, with empty tables and an error line, when the file is not one of ours or damaged. A file that is ours and
  // yet malformed raises std::runtime_error. The game can't go on in either case.
  static bool Load(std::string_view bytes);
};
