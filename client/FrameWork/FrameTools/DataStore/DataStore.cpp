#include "client/FrameWork/FrameTools/DataStore/DataStore.h"

#include <filesystem>
#include <system_error>

#include "client/FrameWork/FrameTools/ConstDefine.h"
#include "engine/app/App.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace {

std::filesystem::path FileOf(const std::string& key) {
  return engine::App::Options().dataFolder / ConstDefine::FOLDER_NAME / (key + ConstDefine::EXTEND_NAME);
}

bool IsVital(const std::string& key) { return key == DS_Identifier::UUID; }

SaveJson::Json Parse(const std::filesystem::path& file) {
  const auto text = engine::ReadFile(file);
  if (!text) throw std::filesystem::filesystem_error("can't read", file, std::make_error_code(std::errc::io_error));
  if (text->find_first_not_of(" \t\r\n") == std::string::npos) return nullptr;
  return SaveJson::Json::parse(*text);
}

}  // namespace

bool DataStore::WriteText(const std::string& key, const SaveJson::Json& json) {
  try {
    engine::WriteFile(FileOf(key), json.dump(-1, ' ', false, SaveJson::Json::error_handler_t::replace), true);
    return true;
  } catch (const std::filesystem::filesystem_error& error) {
    if (IsVital(key)) throw;
    MyLog::LogError(error.what());
    return false;
  }
}

bool DataStore::ReadText(const std::string& key, const std::function<void(const SaveJson::Json&)>& take) {
  const auto file = FileOf(key);
  try {
    if (!std::filesystem::exists(file)) return false;
    const SaveJson::Json json = Parse(file);
    if (json.is_null()) return false;
    take(json);
    return true;
  } catch (const std::filesystem::filesystem_error& error) {
    if (IsVital(key)) throw;
    MyLog::LogError(error.what());
  } catch (const std::exception& error) {  // whose message quotes the text, and that may be the player's identity
    MyLog::LogError("Json Deserialization exception:" + (IsVital(key) ? file.string() : error.what()));
  }
  engine::Guard("record", [&] { SetAside(key); });
  return false;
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
