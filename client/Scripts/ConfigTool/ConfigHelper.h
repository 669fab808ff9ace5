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

  // The settings that the table General has for something. Without a row an error line, and all of them are 0 or empty.
  static const QuenmarkConfig::GeneralDefine& General(QuenmarkConfig::GeneralType type);

  // False, with empty tables and an error line, when there is no file or it can't be read: the game can't go on then.
  static bool Init();

  // The same with the bytes of a table file at hand.
  static bool Load(std::string_view bytes);
};
