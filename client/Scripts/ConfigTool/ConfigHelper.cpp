#include "client/Scripts/ConfigTool/ConfigHelper.h"

#include <list>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "tables/TableFile.h"

const QuenmarkConfig::TableConfig* ConfigHelper::tableConfig = nullptr;

bool ConfigHelper::Load(std::string_view bytes) {
  // None is ever deleted: features keep references to rows, also to those of an earlier load.
  static auto& loaded = *new std::list<QuenmarkConfig::TableConfig>;
  QuenmarkConfig::TableConfig& tables = loaded.emplace_back();
  tableConfig = &tables;
  if (QuenmarkConfig::ReadTableFile(bytes, tables) != QuenmarkConfig::TableFileCheck::Accepted) {
    MyLog::LogError("combine file crack!");
    return false;
  }
  MyLog::LogColor("配置读取完成", DebugColorType::Yellow);
  return true;
}
