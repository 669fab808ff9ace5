#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

class JsonUtil {
 public:
  // One flat JSON object; numbers and truth values become texts. Nothing for blank text; throws
  // nlohmann::json::exception for anything else.
  static std::optional<std::map<std::string, std::string>> ReadJsonToDictionary(std::string_view json);
  // The same from a text asset, which stays loaded; nothing when there is none.
  static std::optional<std::map<std::string, std::string>> ReadJsonFileToDictionary(const std::string& jsonPath);
};
