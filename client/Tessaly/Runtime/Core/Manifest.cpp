#include "client/Tessaly/Runtime/Core/Manifest.h"

#include <algorithm>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "client/Tessaly/Runtime/Core/Assets.h"
#include "client/Tessaly/Runtime/Core/BundleRequest.h"
#include "client/Tessaly/Runtime/Core/VFile.h"

namespace quor {

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(AssetRef, name, bundle, dir)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(BundleRef, name, id, deps, len, hash)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Manifest, activeVariants, dirs, searchDirs, assets, bundles)

Manifest Manifest::Parse(const std::string& text) {
  Manifest manifest;
  try {
    manifest = nlohmann::json::parse(text).get<Manifest>();
  } catch (const nlohmann::json::exception& error) {
    throw std::runtime_error(std::string("the manifest is damaged: ") + error.what());
  }
  const auto within = [](int32_t index, const auto& list) { return index >= 0 && index < std::ssize(list); };
  for (const BundleRef& bundle : manifest.bundles) {
    if (!VFile::IsSafeName(bundle.name))
      throw std::runtime_error("the manifest names an archive \"" + bundle.name + "\"");
    if (!std::all_of(bundle.deps.begin(), bundle.deps.end(),
                     [&](int32_t dep) { return within(dep, manifest.bundles); })) {
      throw std::runtime_error("the archive \"" + bundle.name + "\" needs one that the manifest doesn't have");
    }
  }
  for (const AssetRef& asset : manifest.assets) {
    if (!within(asset.dir, manifest.dirs)) throw std::runtime_error("the asset \"" + asset.name + "\" is in no folder");
  }
  return manifest;
}

std::string Manifest::Text() const { return nlohmann::json(*this).dump(); }

std::string ManifestRequest::ArchiveName() { return std::string("manifest") + Assets::Extension; }

float ManifestRequest::Progress() {
  if (loadState == LoadState::LoadAssetBundle && error.empty()) return request ? request->Progress() : 0;
  return error.empty() ? 1 : 0;
}

void ManifestRequest::Load() {
  request = Assets::LoadBundle(ArchiveName(), true);
  request->completed = [this](AssetRequest&) { RequestCompleted(); };
  loadState = LoadState::LoadAssetBundle;
}

void ManifestRequest::RequestCompleted() {
  if (!request->assetBundle) {
    error = "assetBundle == null";
    return;
  }
  try {
    const auto text = request->assetBundle->Load<engine::TextAsset>(url);
    if (!text) {
      error = "manifest == null";
      return;
    }
    Assets::OnLoadManifest(Manifest::Parse(text->bytes));
    loadState = LoadState::Loaded;
  } catch (const std::exception& failure) {
    error = failure.what();
  }
}

void ManifestRequest::Unload() {
  if (request) {
    request->completed = nullptr;
    request->Release();
  }
  request = nullptr;
}

}  // namespace quor
