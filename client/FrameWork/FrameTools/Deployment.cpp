#include "client/FrameWork/FrameTools/Deployment.h"

#include <stdexcept>

#include "client/FrameWork/FrameTools/DataStore/SaveJson.h"
#include "engine/base/Files.h"

Deployment& Deployment::Current() {
  static Deployment* const current = new Deployment;
  return *current;
}

Deployment Deployment::Read(const std::filesystem::path& file) {
  const auto text = engine::ReadFile(file);
  if (!text) throw std::runtime_error(file.string() + ": can't be read");
  Deployment deployment;
  try {
    SaveJson::Read(SaveJson::Json::parse(*text), deployment);
  } catch (const std::exception& error) {
    throw std::runtime_error(file.string() + ": " + error.what());
  }
  for (std::filesystem::path* path : {&deployment.certificateAuthority, &deployment.clientCertificate}) {
    if (!path->empty()) *path = file.parent_path() / *path;
  }
  return deployment;
}
