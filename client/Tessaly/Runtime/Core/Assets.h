#pragma once

#include <memory>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "client/Tessaly/Runtime/Core/AssetRequest.h"
#include "client/Tessaly/Runtime/Core/BundleRequest.h"
#include "client/Tessaly/Runtime/Core/Manifest.h"
#include "engine/draw/Template.h"
#include "engine/scene/Job.h"
#include "engine/scene/Node.h"

namespace quor {

// Every asset of the game by its path, such as "Assets/GameAssets/Language/chinese.txt". Each load counts a user; what
// has none left is unloaded in the frame after a sweep. Failures are logged and give nothing.
//
// Loaded<T> below does the counting for you.
class Assets {
 public:
  static constexpr const char* AssetBundles = "Bundles";
  static constexpr const char* ManifestAsset = "Assets/Manifest.asset";
  static constexpr const char* Extension = ".pack";
  static constexpr const char* Resources = "Resources";  // the archive of what comes with the program
  static constexpr bool runtimeMode = true;
  static constexpr const char* TAG = "[Assets]";

  // Folders, each with a separator at its end but for the first: of the package, of its archives, and of downloaded
  // ones, which come first.
  static inline std::string basePath;
  static inline std::string dataPath;
  static inline std::string updatePath;

  // Begins to load the manifest; without it no path is known. An error of the request is fatal.
  static std::shared_ptr<ManifestRequest> Initialize();
  static void Clear();

  static std::shared_ptr<AssetRequest> LoadAsset(const std::string& path,
                                                 const std::type_info& type = typeid(engine::Asset));
  // Null when there is no such asset of the type. The request is the caller's to release in any case.
  template <class T>
  static std::shared_ptr<const T> LoadAsset(const std::string& path, std::shared_ptr<AssetRequest>& request) {
    request = LoadAsset(path, typeid(T));
    auto asset = request ? std::dynamic_pointer_cast<const T>(request->asset) : nullptr;
    if (!asset) LogMissing(path, typeid(T));
    return asset;
  }

  // A copy of a template: its node, or a component on that. The copy belongs to the scene, the request to the caller.
  template <class T = engine::Node>
  static T* InstantiateAssets(const std::string& path, std::shared_ptr<AssetRequest>& request,
                              engine::Node* parent = nullptr) {
    return As<T>(Instantiate(path, request, parent));
  }
  // A copy of a template that comes with the program and needs no manifest, such as "Prefab/UICanvas".
  static engine::Node* InstantiateGameObjectByResources(const std::string& path, engine::Node* parent = nullptr);

  static bool GetAssetBundleName(const std::string& path, std::string& assetBundleName);
  static std::shared_ptr<BundleRequest> LoadBundle(const std::string& assetBundleName, bool asyncMode = false);

  static void UnLoadAssetList(const std::vector<std::shared_ptr<AssetRequest>>& requests);
  static void RemoveUnusedAssets();
  static void RemoveAndUnloadUnused() { RemoveUnusedAssets(); }
  // The same behind the loading view.
  static engine::Job UnloadingResources();

  static void OnLoadManifest(const Manifest& manifest);

 private:
  friend class AssetsObject;
  static void AddAssetRequest(const std::shared_ptr<AssetRequest>& request);
  static engine::Node* Instantiate(const std::string& path, std::shared_ptr<AssetRequest>& request,
                                   engine::Node* parent);
  static void LogMissing(const std::string& path, const std::type_info& type);
  template <class T>
  static T* As(engine::Node* node) {
    if constexpr (std::is_same_v<T, engine::Node>) {
      return node;
    } else {
      return node ? node->Get<T>() : nullptr;
    }
  }
  static std::string GetExistPath(const std::string& path);
  static std::string GetDataPath(const std::string& assetBundleName);
  static std::string RemapVariantName(const std::string& assetBundleName);
  static void UpdateAssets();
  static void UpdateBundles();
};

// An asset that is held for as long as this lives:
//
//   quor::Loaded<engine::Sprite> background{ConstDefine::UILiveBg};
//   image->SetSprite(background.asset);
template <class T>
class Loaded {
 public:
  Loaded() = default;
  explicit Loaded(const std::string& path) { asset = Assets::LoadAsset<T>(path, request); }
  Loaded(Loaded&& other) noexcept : asset(std::move(other.asset)), request(std::exchange(other.request, nullptr)) {}
  Loaded& operator=(Loaded other) noexcept {
    std::swap(asset, other.asset);
    std::swap(request, other.request);
    return *this;
  }
  ~Loaded() {
    if (request) request->Release();
  }

  std::shared_ptr<const T> asset;  // null when there is none
  explicit operator bool() const { return asset != nullptr; }
  const T* operator->() const { return asset.get(); }
  const T& operator*() const { return *asset; }

 private:
  std::shared_ptr<AssetRequest> request;
};

}  // namespace quor
