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

  // False, with empty tables and an error line, when there is no file or it can't be read: the game can't go on then.
  static bool Init();

  // The same with the bytes of a table file at hand.
  static bool Load(std::string_view bytes);
};
