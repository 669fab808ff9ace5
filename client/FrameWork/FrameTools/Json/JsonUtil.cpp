#include "client/FrameWork/FrameTools/Json/JsonUtil.h"

#include <nlohmann/json.hpp>

#include "client/FrameWork/FrameTools/FormatText.h"

std::optional<std::map<std::string, std::string>> JsonUtil::ReadJsonToDictionary(std::string_view json) {
  if (json.find_first_not_of(" \t\r\n") == std::string_view::npos) return std::nullopt;
  std::map<std::string, std::string> values;
  for (const auto& [name, value] : nlohmann::json::parse(json).get<nlohmann::json::object_t>()) {
    if (value.is_number()) {
      values[name] = value.dump();
    } else if (value.is_boolean()) {
      values[name] = ToText(value.get<bool>());
    } else {
      values[name] = value.get<std::string>();
    }
  }
  return values;
}
