#include "tools/builder/Packer.h"

#include <algorithm>

#include "client/Tessaly/Runtime/Core/Assets.h"
#include "client/Tessaly/Runtime/Core/Manifest.h"
#include "client/Tessaly/Runtime/Core/Versions.h"
#include "client/Tessaly/Runtime/Utility/Utility.h"
#include "engine/base/Archive.h"
#include "engine/base/Files.h"
#include "tools/builder/Json.h"

namespace builder {
namespace {

namespace fs = std::filesystem;
using quor::Assets;

constexpr const char* stampFile = "stamps.json";
const std::string bundles = std::string(Assets::AssetBundles) + "/";

std::string Checksum(const std::string& text) {
  quor::CRC32 crc;
  crc.HashCore(text);
  return quor::Utility::ToHash(crc.HashFinal()) + "-" + std::to_string(text.size());
}

}  // namespace

Packer::Packer(const fs::path& output, const std::string& maker) : output(output), maker(maker) {
  fs::create_directories(output / bundles);
  const auto text = engine::ReadFile(output / stampFile);
  const Json known = Json::parse(text.value_or(""), nullptr, false);
  if (known.is_object()) stamps = known.get<std::map<std::string, Stamps>>();
}

bool Packer::Unchanged(const std::string& name, const Stamps& parts) {
  packed.insert(name);
  const auto old = stamps.find(name);
  return old != stamps.end() && old->second == parts && fs::exists(output / name);
}

// Forgotten while it is written: whoever is stopped in between begins anew.
void Packer::Write(const std::string& name, const Stamps& parts, const std::function<void(const fs::path&)>& write) {
  stamps.erase(name);
  SaveStamps();
  write(output / name);
  stamps[name] = parts;
  SaveStamps();
}

void Packer::SaveStamps() const { engine::WriteFile(output / stampFile, Json(stamps).dump(1)); }

void Packer::WriteArchive(const std::string& name, const Package& package) {
  Stamps parts;
  for (const auto& [path, entry] : package.entries) parts[path] = Checksum(maker + entry->fingerprint);
  if (Unchanged(name, parts)) return;
  std::map<std::string, std::string> bytes = UnchangedParts(name, parts);
  for (const auto& [path, entry] : package.entries) {
    if (!bytes.count(path)) bytes[path] = entry->Bytes();
  }
  Write(name, parts, [&](const fs::path& file) { engine::WriteArchive(file, bytes); });
  written.push_back(name);
}

// What is still as the old archive has it.
std::map<std::string, std::string> Packer::UnchangedParts(const std::string& name, const Stamps& parts) const {
  std::map<std::string, std::string> bytes;
  const auto old = stamps.find(name);
  if (old == stamps.end()) return bytes;
  try {
    const auto archive = engine::Archive::Open(output / name);
    for (const auto& [path, stamp] : parts) {
      const auto known = old->second.find(path);
      if (known != old->second.end() && known->second == stamp) bytes[path] = archive->Read(path);
    }
  } catch (const std::exception&) {
    bytes.clear();  // It is gone or damaged, so all is made anew.
  }
  return bytes;
}

void Packer::WriteResources(const Package& resources) { WriteArchive(resources.name + Assets::Extension, resources); }

void Packer::WriteBundles(const std::vector<Package>& packages) {
  for (const Package& package : packages) WriteArchive(bundles + package.name + Assets::Extension, package);
  WriteArchive(bundles + quor::ManifestRequest::ArchiveName(), Manifest(packages));
  WriteVersions();
}

Package Packer::Manifest(const std::vector<Package>& packages) const {
  quor::Manifest manifest;
  std::map<std::string, int32_t> homes;  // of all assets, by path
  for (const Package& package : packages) {
    const auto index = static_cast<int32_t>(manifest.bundles.size());
    const quor::VFile file = quor::VFile::Of(output / bundles, package.name + Assets::Extension);
    manifest.bundles.push_back({file.name, index, {}, file.len, file.hash});
    for (const auto& [path, entry] : package.entries) homes[path] = index;
  }
  std::map<std::string, int32_t> dirs;
  for (const auto& [path, bundle] : homes) {
    const fs::path name = path;
    const auto [dir, isNew] = dirs.emplace(name.parent_path().string(), static_cast<int32_t>(dirs.size()));
    if (isNew) manifest.dirs.push_back(dir->first);
    manifest.assets.push_back({name.filename().string(), bundle, dir->second});
    // Tables leave these endings out.
    const bool hasShortName = name.extension() == ".atlas" || name.extension() == ".figure";
    if (hasShortName) manifest.assets.push_back({name.stem().string(), bundle, dir->second});
  }
  for (size_t i = 0; i < packages.size(); ++i) {
    std::set<int32_t> needed;
    for (const auto& [path, entry] : packages[i].entries) {
      for (const std::string& used : entry->uses) {
        const auto home = homes.find(used.substr(0, used.find(':')));
        if (home != homes.end() && home->second != static_cast<int32_t>(i)) needed.insert(home->second);
      }
    }
    manifest.bundles[i].deps.assign(needed.begin(), needed.end());
  }
  const std::string text = manifest.Text();
  return {"manifest", {{Assets::ManifestAsset, std::make_shared<Entry>(Entry{text, [text] { return text; }, {}})}}};
}

void Packer::WriteVersions() {
  std::vector<quor::VFile> files;
  std::string content;
  for (const std::string& name : packed) {
    if (!name.starts_with(bundles)) continue;
    files.push_back(quor::VFile::Of(output / bundles, name.substr(bundles.size())));
    files.back().Serialize(content);
  }
  const Stamps parts = {{"", Checksum(content)}};
  const std::string disk = bundles + quor::Versions::Dataname;
  const std::string list = bundles + quor::Versions::Filename;
  if (!Unchanged(disk, parts)) {
    Write(disk, parts, [&](const fs::path& file) { quor::VDisk::Write(file, output / bundles, files); });
  }
  if (Unchanged(list, parts)) return;
  files.insert(files.begin(), quor::VFile::Of(output / bundles, quor::Versions::Dataname));
  Write(list, parts, [&](const fs::path& file) {
    quor::Versions::SaveVersions(file, std::max(quor::Versions::LoadVersion(file.string()), 0) + 1, files);
  });
}

void Packer::Finish() {
  for (const auto& entry : fs::directory_iterator(output / bundles)) {
    if (!packed.count(bundles + entry.path().filename().string())) fs::remove_all(entry.path());
  }
  if (std::erase_if(stamps, [&](const auto& file) { return !packed.count(file.first); })) SaveStamps();
}

}  // namespace builder
