#pragma once

#include <functional>
#include <memory>
#include <string>
#include <typeinfo>

#include "client/Tessaly/Runtime/Core/Reference.h"
#include "engine/base/Archive.h"

namespace quor {

class BundleRequest;
class WebDownload;

enum class LoadState : int32_t { Init, LoadAssetBundle, LoadAsset, Loaded, Unload };

// Something that was asked for, shared by all who did. This plain kind stands for a path that leads nowhere.
class AssetRequest : public Reference {
 public:
  const std::type_info* assetType = &typeid(engine::Asset);
  std::string url;
  LoadState loadState = LoadState::Init;
  std::string error;  // empty as long as nothing went wrong
  std::string text;   // of a downloaded text
  std::string bytes;  // of a download that is neither text nor picture nor sound
  std::shared_ptr<const engine::Asset> asset;
  std::function<void(AssetRequest&)> completed;

  virtual bool IsDone() { return true; }
  virtual float Progress() { return 1; }
  virtual void Load();
  virtual void Unload() { asset = nullptr; }
  // Once a frame while it loads. False when it is done and `completed` has been called.
  bool Update();
};

// An asset out of a packed archive, there as soon as it was asked for.
class BundleAssetRequest : public AssetRequest {
 public:
  explicit BundleAssetRequest(std::string assetBundleName) : assetBundleName(std::move(assetBundleName)) {}
  void Load() override;
  void Unload() override;

 private:
  const std::string assetBundleName;
  std::shared_ptr<BundleRequest> bundle;
};

// An asset from the web.
class WebAssetRequest : public AssetRequest {
 public:
  WebAssetRequest();
  ~WebAssetRequest() override;
  bool IsDone() override;
  float Progress() override;
  void Load() override;
  void Unload() override;

 private:
  void TakeResult();
  std::unique_ptr<WebDownload> www;
};

}  // namespace quor
