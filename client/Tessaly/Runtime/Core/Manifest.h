#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/Tessaly/Runtime/Core/AssetRequest.h"

namespace quor {

struct AssetRef {
  std::string name;    // with its ending
  int32_t bundle = 0;  // in the manifest's `bundles`
  int32_t dir = 0;     // in its `dirs`
};

struct BundleRef {
  std::string name;
  int32_t id = 0;
  std::vector<int32_t> deps;  // archives that have to be loaded too
  int64_t len = 0;
  std::string hash;
};

// Which archive holds which asset.
struct Manifest {
  std::vector<std::string> activeVariants;
  std::vector<std::string> dirs;
  std::vector<std::string> searchDirs;
  std::vector<AssetRef> assets;
  std::vector<BundleRef> bundles;

  // Throws std::runtime_error for what isn't one, and for one that points outside of itself.
  static Manifest Parse(const std::string& text);
  std::string Text() const;
};

// Loads the manifest out of its own archive and hands it to the asset system.
class ManifestRequest : public AssetRequest {
 public:
  bool IsDone() override { return !error.empty() || loadState == LoadState::Loaded; }
  float Progress() override;
  void Load() override;
  void Unload() override;

  static std::string ArchiveName();

 private:
  void RequestCompleted();
  std::shared_ptr<BundleRequest> request;
};

}  // namespace quor
