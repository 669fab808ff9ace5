#include "client/Scripts/ConfigTool/ConfigHelper.h"

#include <list>
#include <stdexcept>

#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "tables/GeneralTables.h"
#include "tables/TableFile.h"

using QuenmarkConfig::TableConfig;

const TableConfig* ConfigHelper::tableConfig = nullptr;

const QuenmarkConfig::GeneralDefine& ConfigHelper::General(QuenmarkConfig::GeneralType type) {
  if (const auto* row = tableConfig->GetGeneralByGeneral_Type(type)) return *row;
  MyLog::LogError("table General has no row {0}", QuenmarkConfig::NameOf(type));
  static const auto& nothing = *new QuenmarkConfig::GeneralDefine;
  return nothing;
}

bool ConfigHelper::Init() {
  const quor::Loaded<engine::TextAsset> file(ConstDefine::ConfigDefinePath);
  return Load(file ? file->bytes : "");
}

bool ConfigHelper::Load(std::string_view bytes) {
  // None is ever deleted: features keep references to rows, also to those of an earlier load.
  static auto& loaded = *new std::list<TableConfig>;
  TableConfig& tables = loaded.emplace_back();
  tableConfig = &tables;
  try {
    if (QuenmarkConfig::ReadTableFile(bytes, tables) == QuenmarkConfig::TableFileCheck::Accepted) {
      MyLog::LogColor("配置读取完成", DebugColorType::Yellow);
      return true;
    }
    MyLog::LogError("combine file crack!");
  } catch (const std::runtime_error& error) {
    MyLog::LogError(error.what());
  }
  return false;
}
