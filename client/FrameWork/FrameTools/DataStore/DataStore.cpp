#include "client/FrameWork/FrameTools/DataStore/DataStore.h"

#include <filesystem>
#include <system_error>

#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "engine/app/App.h"
#include "engine/base/Files.h"

namespace {

std::filesystem::path FileOf(const std::string& key) {
  return engine::App::Options().dataFolder / ConstDefine::FOLDER_NAME / (key + ConstDefine::EXTEND_NAME);
}

}  // namespace

void DataStore::WriteText(const std::string& key, const SaveJson::Json& json) {
  engine::WriteFile(FileOf(key), json.dump(-1, ' ', false, SaveJson::Json::error_handler_t::replace), true);
}

SaveJson::Json DataStore::ReadText(const std::string& key) {
  const auto file = FileOf(key);
  if (!std::filesystem::exists(file)) return nullptr;
  const auto text = engine::ReadFile(file);
  // To start afresh here would write over a record that is only out of reach for now.
  if (!text) throw std::filesystem::filesystem_error("can't read", file, std::make_error_code(std::errc::io_error));
  if (text->find_first_not_of(" \t\r\n") == std::string::npos) return nullptr;
  return SaveJson::Json::parse(*text);
}

void DataStore::SetAside(const std::string& key) {
  const auto file = FileOf(key);
  if (!std::filesystem::exists(file)) return;
  std::string aside = file.string() + ".unreadable";
  for (int number = 2; std::filesystem::exists(aside); ++number) {
    aside = file.string() + ".unreadable" + std::to_string(number);
  }
  std::filesystem::rename(file, aside);
}

// The parser's own message quotes the text, which may be the player's identity.
void DataStore::ReportUnreadable(const std::string& key) {
  MyLog::LogError("Json Deserialization exception:" + FileOf(key).string());
}
