#include "client/FrameWork/FrameTools/Deployment.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/Files.h"

Deployment& Deployment::Current() {
  static Deployment* const current = new Deployment;
  return *current;
}

Deployment Deployment::Read(const std::filesystem::path& file) {
  const auto text = engine::ReadFile(file);
  if (!text) throw std::runtime_error(file.string() + ": can't be read");
  const auto path = [&](const nlohmann::json& json, const char* name) {
    const std::filesystem::path value = json.value(name, "");
    return value.empty() ? value : file.parent_path() / value;
  };
  try {
    const auto json = nlohmann::json::parse(*text);
    Deployment deployment;
    deployment.host = json.at("host");
    deployment.port = json.value("port", deployment.port);
    deployment.certificateAuthority = path(json, "certificateAuthority");
    deployment.clientCertificate = path(json, "clientCertificate");
    deployment.pfxKey = json.value("pfxKey", "");
    deployment.contentAddress = json.value("contentAddress", "");
    return deployment;
  } catch (const nlohmann::json::exception& error) {
    throw std::runtime_error(file.string() + ": " + error.what());
  }
}
