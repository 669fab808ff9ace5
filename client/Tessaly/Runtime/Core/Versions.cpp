#include "client/Tessaly/Runtime/Core/Versions.h"

#include "client/Tessaly/Runtime/Utility/Utility.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace quor {

int32_t Versions::LoadVersion(const std::string& filename) {
  if (!std::filesystem::exists(filename)) return -1;
  try {
    return FileReader(filename).ReadInt32();
  } catch (const std::exception& error) {
    engine::Log(engine::LogKind::Exception, error.what(), engine::ThrowStackText());
    return -1;
  }
}

std::vector<VFile> Versions::LoadVersions(const std::string& filename, bool update) {
  auto& data = update ? updateData : baseData;
  data.clear();
  FileReader reader(filename);
  engine::Log("LoadVersions:" + std::to_string(reader.ReadInt32()));
  std::vector<VFile> files;
  const int32_t count = reader.ReadCount(VFile::minSize);
  for (int32_t i = 0; i < count; ++i) files.push_back(VFile::Deserialize(reader));
  const std::filesystem::path folder = std::filesystem::path(filename).parent_path();
  for (const VFile& file : files) {
    data[file.name] = file;
    std::filesystem::create_directories((folder / file.name).parent_path());
  }
  return files;
}

void Versions::SaveVersions(const std::filesystem::path& filename, int32_t version, const std::vector<VFile>& files) {
  std::string bytes;
  WriteInt32(bytes, version);
  WriteInt32(bytes, static_cast<int32_t>(files.size()));
  for (const VFile& file : files) file.Serialize(bytes);
  engine::WriteFile(filename, bytes);
}

bool Versions::IsNew(const std::string& path, int64_t len, const std::string& hash) {
  const std::string key = std::filesystem::path(path).filename().string();
  const VFile wanted{key, len, hash};
  const auto same = [&](const VFile& file) { return file.len == len && Utility::SameHash(file.hash, hash); };
  const bool exists = std::filesystem::exists(path);
  // A file at the path is used before the packaged one, so it has to be the right one even where the package has that.
  const auto base = baseData.find(key);
  if (base != baseData.end() && (key == Dataname || (!exists && same(base->second)))) return false;
  if (const VFile* packed = disk.GetFile(path); packed && same(*packed)) return false;
  return !exists || !wanted.Matches(path, verifyBy == VerifyBy::Hash);
}

void Versions::UpdateDisk(const std::string& dataPath, const std::vector<VFile>& newFiles) {
  std::vector<VFile> kept;
  for (const VFile& file : disk.Files()) {
    if (updateData.count(file.name)) kept.push_back(file);
  }
  disk.Update(dataPath, newFiles, kept);
}

}  // namespace quor
