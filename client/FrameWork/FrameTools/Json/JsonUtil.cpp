#include "client/FrameWork/FrameTools/Json/JsonUtil.h"

#include <nlohmann/json.hpp>

#include "client/FrameWork/FrameTools/FormatText.h"
#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Tessaly/Runtime/Core/Assets.h"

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

std::optional<std::map<std::string, std::string>> JsonUtil::ReadJsonFileToDictionary(const std::string& jsonPath) {
  std::shared_ptr<quor::AssetRequest> request;
  const auto asset = quor::Assets::LoadAsset<engine::TextAsset>(jsonPath, request);
  if (!asset) return std::nullopt;
  if (asset->bytes.empty()) MyLog::LogError("json串为空 请检查 jsonPath:" + jsonPath);
  return ReadJsonToDictionary(asset->bytes);
}
