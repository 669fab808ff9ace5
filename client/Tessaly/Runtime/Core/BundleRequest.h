#pragma once

#include <filesystem>
#include <memory>
#include <vector>

#include "client/Tessaly/Runtime/Core/AssetRequest.h"
#include "engine/base/Archive.h"

namespace quor {

// A packed archive, loaded at once from its file.
class BundleRequest : public AssetRequest {
 public:
  std::vector<std::shared_ptr<BundleRequest>> dependencies;  // each counted once for this one
  std::shared_ptr<engine::Archive> assetBundle;              // null when there is none

  void Load() override;
  void Unload() override;

 protected:
  void Open(const std::string& file, const std::string& failure);
};

// The same, opened in a later frame.
class BundleAsyncRequest : public BundleRequest {
 public:
  bool IsDone() override;
  float Progress() override { return loadState == LoadState::Loaded ? 1 : 0; }
  void Load() override { loadState = LoadState::LoadAssetBundle; }
  void Unload() override;
};

// An archive from the web.
class WebBundleRequest : public BundleRequest {
 public:
  WebBundleRequest();
  ~WebBundleRequest() override;
  bool IsDone() override;
  float Progress() override;
  void Load() override;
  void Unload() override;

 private:
  void RemoveFile();
  std::unique_ptr<WebDownload> www;
  std::filesystem::path file;  // where it lies meanwhile
};

}  // namespace quor
