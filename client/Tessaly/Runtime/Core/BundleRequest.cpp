#include "client/Tessaly/Runtime/Core/BundleRequest.h"

#include "client/Tessaly/Runtime/Core/Assets.h"
#include "client/Tessaly/Runtime/Utility/Utility.h"
#include "client/Tessaly/Runtime/Utility/WebDownload.h"
#include "engine/app/App.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace quor {

void BundleRequest::Open(const std::string& file, const std::string& failure) {
  try {
    assetBundle = engine::Archive::Open(file);
  } catch (const std::exception& reason) {
    error = failure;
    engine::LogError(reason.what());
  }
}

void BundleRequest::Load() { Open(url, url + " LoadFromFile failed."); }

void BundleRequest::Unload() { assetBundle = nullptr; }

bool BundleAsyncRequest::IsDone() {
  if (loadState == LoadState::LoadAssetBundle) {
    Open(url, "unable to load assetBundle:" + url);
    loadState = LoadState::Loaded;
  }
  return loadState != LoadState::Init;
}

void BundleAsyncRequest::Unload() {
  loadState = LoadState::Unload;
  BundleRequest::Unload();
}

WebBundleRequest::WebBundleRequest() = default;
WebBundleRequest::~WebBundleRequest() { RemoveFile(); }

void WebBundleRequest::Load() {
  www = std::make_unique<WebDownload>(url);
  loadState = LoadState::LoadAssetBundle;
}

bool WebBundleRequest::IsDone() {
  if (loadState != LoadState::LoadAssetBundle) return loadState != LoadState::Init;
  if (!www->IsDone()) return false;
  loadState = LoadState::Loaded;
  error = www->Error();
  if (!error.empty()) return true;
  CRC32 name;
  name.HashCore(url);
  file = engine::App::Options().dataFolder / "Web" / (Utility::ToHash(name.HashFinal()) + Assets::Extension);
  if (engine::Guard(url, [this] { engine::WriteFile(file, www->Body()); })) {
    Open(file.string(), "unable to load assetBundle:" + url);
  } else {
    error = "unable to load assetBundle:" + url;
  }
  return true;
}

float WebBundleRequest::Progress() { return www ? www->Progress() : 0; }

void WebBundleRequest::Unload() {
  www = nullptr;
  loadState = LoadState::Unload;
  BundleRequest::Unload();
  RemoveFile();
}

void WebBundleRequest::RemoveFile() {
  std::error_code ignored;
  if (!file.empty()) std::filesystem::remove(file, ignored);
}

}  // namespace quor
