#include "client/Tessaly/Runtime/Core/Assets.h"

#include <algorithm>
#include <climits>
#include <filesystem>
#include <map>
#include <unordered_map>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/FrameTools/TypeName.h"
#include "client/FrameWork/UIFrameWork/UIManager.h"
#include "engine/app/App.h"
#include "engine/base/Log.h"

namespace quor {

// The object of the scene that moves loads and unloads on, once a frame.
class AssetsObject : public engine::Component {
 public:
  void Update() override {
    Assets::UpdateAssets();
    Assets::UpdateBundles();
  }
};

namespace {

template <class Request>
struct Requests {
  std::map<std::string, std::shared_ptr<Request>> known;  // by url
  std::vector<std::shared_ptr<Request>> loading;          // one may stand here more than once
  std::vector<std::shared_ptr<Request>> unused;           // waiting to be unloaded

  // Null when it has to be made.
  std::shared_ptr<Request> Reuse(const std::string& url) {
    const auto found = known.find(url);
    if (found == known.end()) return nullptr;
    found->second->Retain();
    loading.push_back(found->second);
    return found->second;
  }

  void Add(const std::shared_ptr<Request>& request) {
    known[request->url] = request;
    loading.push_back(request);
  }

  void Sweep() {
    for (auto entry = known.begin(); entry != known.end();) {
      if (entry->second->IsUnused()) {
        unused.push_back(std::move(entry->second));
        entry = known.erase(entry);
      } else {
        ++entry;
      }
    }
  }

  // Callbacks may add requests meanwhile.
  void Update() {
    for (size_t i = 0; i < loading.size();) {
      const std::shared_ptr<Request> request = loading[i];
      if (request->Update()) {
        ++i;
      } else {
        loading.erase(loading.begin() + static_cast<std::ptrdiff_t>(i));
      }
    }
  }

  template <class Unload>
  void UnloadUnused(const Unload& unload) {
    for (size_t i = 0; i < unused.size();) {
      const std::shared_ptr<Request> request = unused[i];
      if (!request->IsDone()) {
        ++i;
        continue;
      }
      unload(*request);
      unused.erase(unused.begin() + static_cast<std::ptrdiff_t>(i));
    }
  }
};

struct State {
  Requests<AssetRequest> assets;
  Requests<BundleRequest> bundles;
  std::vector<std::string> searchPaths;
  std::vector<std::string> activeVariants;
  std::unordered_map<std::string, std::string> assetToBundles;
  std::unordered_map<std::string, std::vector<std::string>> bundleToDependencies;
};

State& Get() {
  static State& state = *new State;
  return state;
}

void Log(const std::string& text) { MyLog::Log(Assets::TAG + text); }

bool IsWeb(const std::string& url) { return url.starts_with("https://"); }

std::string PackageFolder() {
  return Assets::basePath.empty() ? engine::App::Options().packageFolder.string() : Assets::basePath;
}

}  // namespace

std::shared_ptr<ManifestRequest> Assets::Initialize() {
  if (!engine::Scene::FindFirst<AssetsObject>()) {
    engine::Node* object = engine::Node::Make("Assets", &engine::Scene::Root());
    object->Add<AssetsObject>();
    engine::Scene::KeepAlive(object);
  }
  basePath = PackageFolder();
  dataPath = (std::filesystem::path(basePath) / AssetBundles / "").string();
  if (updatePath.empty()) updatePath = (engine::App::Options().dataFolder / "").string();
  Clear();
  Log(FormatText("Initialize with: runtimeMode={0}\nbasePath：{1}\nupdatePath={2}\ndataPath{3}", runtimeMode, basePath,
                 updatePath, dataPath));
  auto request = std::make_shared<ManifestRequest>();
  request->url = ManifestAsset;
  AddAssetRequest(request);
  return request;
}

void Assets::Clear() {
  RemoveUnusedAssets();
  UpdateAssets();
  RemoveUnusedAssets();  // the archives of these; the next manifest has to come from its file again
  UpdateBundles();
  Get().searchPaths.clear();
  Get().activeVariants.clear();
  Get().assetToBundles.clear();
  Get().bundleToDependencies.clear();
}

void Assets::AddAssetRequest(const std::shared_ptr<AssetRequest>& request) {
  Get().assets.Add(request);
  request->Load();
}

std::shared_ptr<AssetRequest> Assets::LoadAsset(const std::string& wanted, const std::type_info& type) {
  if (wanted.empty()) {
    engine::LogError("invalid path");
    return nullptr;
  }
  const std::string path = GetExistPath(wanted);
  if (auto known = Get().assets.Reuse(path)) return known;
  std::shared_ptr<AssetRequest> request;
  if (std::string bundle; GetAssetBundleName(path, bundle)) {
    request = std::make_shared<BundleAssetRequest>(bundle);
  } else if (IsWeb(path)) {
    request = std::make_shared<WebAssetRequest>();
  } else {
    request = std::make_shared<AssetRequest>();
  }
  request->url = path;
  request->assetType = &type;
  AddAssetRequest(request);
  request->Retain();
  return request;
}

void Assets::LogMissing(const std::string& path, const std::type_info& type) {
  engine::LogError("资源加载的asset为空 请检查! AssetsPath:" + path + " Type:" + TypeName(type));
}

engine::Node* Assets::Instantiate(const std::string& path, std::shared_ptr<AssetRequest>& request,
                                  engine::Node* parent) {
  request = LoadAsset(path, typeid(engine::Template));
  if (!request || !request->asset) {
    engine::LogError("加载的Assets为空 path:" + path);
    return nullptr;
  }
  const auto* form = dynamic_cast<const engine::Template*>(request->asset.get());
  return form ? form->Instantiate(parent) : nullptr;
}

engine::Node* Assets::InstantiateGameObjectByResources(const std::string& path, engine::Node* parent) {
  static std::shared_ptr<engine::Archive> resources;
  std::shared_ptr<const engine::Template> form;
  engine::Guard("Resources", [&] {
    if (!resources) resources = engine::Archive::Open(PackageFolder() + "/" + Resources + Extension);
    form = resources->Load<engine::Template>(path + ".prefab");
  });
  if (form) return form->Instantiate(parent);
  engine::LogError("InstantiateGameObject obj is null Path:" + path);
  return nullptr;
}

bool Assets::GetAssetBundleName(const std::string& path, std::string& assetBundleName) {
  const auto found = Get().assetToBundles.find(path);
  if (found == Get().assetToBundles.end()) return false;
  assetBundleName = found->second;
  return true;
}

std::string Assets::GetExistPath(const std::string& path) {
  const auto& known = Get().assetToBundles;
  if (known.count(path)) return path;
  for (const std::string& folder : Get().searchPaths) {
    if (known.count(folder + "/" + path)) return folder + "/" + path;
  }
  engine::LogError(FormatText("资源没有收集打包{0} assetToBundles.Count{1}", path, known.size()));
  return path;
}

std::shared_ptr<BundleRequest> Assets::LoadBundle(const std::string& assetBundleName, bool asyncMode) {
  if (assetBundleName.empty()) {
    engine::LogError("assetBundleName == null");
    return nullptr;
  }
  const std::string name = RemapVariantName(assetBundleName);
  const std::string url = GetDataPath(name) + name;
  if (auto known = Get().bundles.Reuse(url)) return known;
  std::shared_ptr<BundleRequest> request;
  if (IsWeb(url)) {
    request = std::make_shared<WebBundleRequest>();
  } else if (asyncMode) {
    request = std::make_shared<BundleAsyncRequest>();
  } else {
    request = std::make_shared<BundleRequest>();
  }
  request->url = url;
  Get().bundles.Add(request);
  request->Load();
  Log("LoadBundle: " + url);
  // It is known by now, so archives that need each other end here.
  const auto dependencies = Get().bundleToDependencies.find(name);
  if (dependencies != Get().bundleToDependencies.end()) {
    for (const std::string& dependency : dependencies->second) {
      request->dependencies.push_back(LoadBundle(dependency, asyncMode));
    }
  }
  request->Retain();
  return request;
}

std::string Assets::GetDataPath(const std::string& assetBundleName) {
  const bool updated = !updatePath.empty() && std::filesystem::exists(updatePath + assetBundleName);
  return updated ? updatePath : dataPath;
}

// Of several variants of an archive ("name.variant") the one whose variant stands first among the active ones.
std::string Assets::RemapVariantName(const std::string& assetBundleName) {
  const auto& variants = Get().activeVariants;
  const std::string base = assetBundleName.substr(0, assetBundleName.find('.'));
  const int unlisted = INT_MAX - 1;
  int bestFit = INT_MAX;
  const std::string* best = nullptr;
  for (const std::string& variant : variants) {
    const size_t dot = variant.find('.');
    if (dot == std::string::npos || variant.substr(0, dot) != base) continue;
    const auto second = variant.substr(dot + 1, variant.find('.', dot + 1) - dot - 1);
    const auto listed = std::find(variants.begin(), variants.end(), second);
    const int fit = listed == variants.end() ? unlisted : static_cast<int>(listed - variants.begin());
    if (fit >= bestFit) continue;
    bestFit = fit;
    best = &variant;
  }
  if (bestFit == unlisted) {
    engine::LogWarning("Ambiguous asset bundle variant chosen because there was no matching active variant: " + *best);
  }
  return best ? *best : assetBundleName;
}

void Assets::UnLoadAssetList(const std::vector<std::shared_ptr<AssetRequest>>& requests) {
  for (const auto& request : requests) {
    if (request) request->Release();
  }
}

void Assets::RemoveUnusedAssets() {
  Get().assets.Sweep();
  Get().bundles.Sweep();
}

engine::Job Assets::UnloadingResources() {
  UIManager::Instance().ShowUIForms("UILoadingView");
  RemoveAndUnloadUnused();
  engine::JobWait pause = engine::Seconds(0.1);
  co_await pause;
  if (!UIManager::Instance().hooks.isAnswerAwaited()) UIManager::Instance().CloseUIForms("UILoadingView");
}

void Assets::UpdateAssets() {
  Get().assets.Update();
  Get().assets.UnloadUnused([](AssetRequest& request) {
    Log("UnloadAsset:" + request.url);
    request.Unload();
  });
}

void Assets::UpdateBundles() {
  Get().bundles.Update();
  Get().bundles.UnloadUnused([](BundleRequest& request) {
    for (const auto& dependency : request.dependencies) dependency->Release();
    request.dependencies.clear();
    request.Unload();
    Log("UnloadBundle: " + request.url);
  });
}

void Assets::OnLoadManifest(const Manifest& manifest) {
  State& state = Get();
  state.activeVariants.insert(state.activeVariants.end(), manifest.activeVariants.begin(),
                              manifest.activeVariants.end());
  for (const BundleRef& bundle : manifest.bundles) {
    std::vector<std::string> dependencies;
    for (const int32_t index : bundle.deps) dependencies.push_back(manifest.bundles[index].name);
    state.bundleToDependencies[bundle.name] = std::move(dependencies);
  }
  for (const AssetRef& asset : manifest.assets) {
    const std::string path = manifest.dirs[asset.dir] + "/" + asset.name;
    if (asset.bundle >= 0 && asset.bundle < std::ssize(manifest.bundles)) {
      state.assetToBundles[path] = manifest.bundles[asset.bundle].name;
    } else {
      engine::LogError(FormatText("{0} bundle {1} not exist.", path, asset.bundle));
    }
  }
}

}  // namespace quor
