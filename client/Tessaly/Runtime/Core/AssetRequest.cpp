#include "client/Tessaly/Runtime/Core/AssetRequest.h"

#include "client/Tessaly/Runtime/Core/Assets.h"
#include "client/Tessaly/Runtime/Utility/WebDownload.h"
#include "engine/app/Audio.h"
#include "engine/base/Log.h"
#include "engine/draw/Graphic.h"

namespace quor {
namespace {

// Tables may name these without their ending.
std::shared_ptr<const engine::Asset> Find(engine::Archive& archive, const std::string& path) {
  for (const std::string ending : {"", ".atlas", ".figure"}) {
    if (archive.Has(path + ending)) return archive.Load(path + ending);
  }
  return nullptr;
}

}  // namespace

void AssetRequest::Load() { error = "error! file not exist:" + url; }

bool AssetRequest::Update() {
  if (!IsDone()) return true;
  if (completed) {
    engine::Guard(url, [this] { completed(*this); });
    completed = nullptr;
  }
  return false;
}

void BundleAssetRequest::Load() {
  bundle = Assets::LoadBundle(assetBundleName);
  if (!bundle || !bundle->assetBundle) {
    error = "assetBundle == null";
    return;
  }
  try {
    asset = Find(*bundle->assetBundle, url);
  } catch (const std::exception& failure) {
    error = failure.what();
    engine::LogError(error);
  }
}

void BundleAssetRequest::Unload() {
  if (bundle) bundle->Release();
  bundle = nullptr;
  asset = nullptr;
}

WebAssetRequest::WebAssetRequest() = default;
WebAssetRequest::~WebAssetRequest() = default;

void WebAssetRequest::Load() {
  www = std::make_unique<WebDownload>(url);
  loadState = LoadState::LoadAsset;
}

bool WebAssetRequest::IsDone() {
  if (loadState != LoadState::LoadAsset) return loadState != LoadState::Init;
  if (!error.empty()) return true;
  if (!www->IsDone()) return false;
  error = www->Error();
  if (error.empty()) TakeResult();
  return true;
}

void WebAssetRequest::TakeResult() {
  std::string body = std::move(www->Body());
  if (*assetType == typeid(engine::TextAsset)) {
    text = std::move(body);
  } else if (*assetType == typeid(engine::Sprite) || *assetType == typeid(engine::AudioClip)) {
    const bool isSound = *assetType == typeid(engine::AudioClip);
    try {
      const auto decoded = engine::Decode(isSound ? "web.wav" : "web.png", std::move(body));
      if (!isSound) static_cast<const engine::Sprite&>(*decoded).texture->Pixels();  // a damaged picture fails here
      asset = decoded;
    } catch (const std::exception& failure) {
      error = failure.what();
      return;
    }
  } else {
    bytes = std::move(body);
  }
  loadState = LoadState::Loaded;
}

float WebAssetRequest::Progress() { return www ? www->Progress() : 0; }

void WebAssetRequest::Unload() {
  loadState = LoadState::Unload;
  www = nullptr;
  asset = nullptr;
  bytes.clear();
  text.clear();
}

}  // namespace quor
