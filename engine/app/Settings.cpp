#include "engine/app/Settings.h"

#include <nlohmann/json.hpp>

#include "engine/app/App.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace engine {

namespace {

std::filesystem::path File() { return App::Options().dataFolder / "settings.json"; }

nlohmann::ordered_json& Values() {
  static auto& values = *new nlohmann::ordered_json([] {
    auto read = nlohmann::ordered_json::parse(ReadFile(File()).value_or("{}"), nullptr, false);
    return read.is_object() ? read : nlohmann::ordered_json::object();
  }());
  return values;
}

void Save() {
  Guard("settings", [] { WriteFile(File(), Values().dump(1, ' ', false, nlohmann::json::error_handler_t::replace)); });
}

void Set(const std::string& key, const nlohmann::ordered_json& value) {
  auto& present = Values()[key];
  if (present == value) return;
  present = value;
  Save();
}

}  // namespace

bool Settings::Has(const std::string& key) { return Values().contains(key); }

int Settings::GetInt(const std::string& key, int otherwise) {
  const auto found = Values().find(key);
  return found != Values().end() && found->is_number_integer() ? found->get<int>() : otherwise;
}

void Settings::SetInt(const std::string& key, int value) { Set(key, value); }

std::string Settings::GetString(const std::string& key, const std::string& otherwise) {
  const auto found = Values().find(key);
  return found != Values().end() && found->is_string() ? found->get<std::string>() : otherwise;
}

void Settings::SetString(const std::string& key, const std::string& value) { Set(key, value); }

void Settings::Delete(const std::string& key) {
  if (Values().erase(key)) Save();
}

}  // namespace engine
