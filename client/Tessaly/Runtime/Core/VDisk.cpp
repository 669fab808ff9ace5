#include "client/Tessaly/Runtime/Core/VDisk.h"

#include <algorithm>
#include <array>
#include <fstream>
#include <functional>
#include <stdexcept>

#include "engine/base/Log.h"

namespace quor {
namespace {

void Copy(const std::filesystem::path& from, int64_t offset, int64_t length, std::ostream& to) {
  std::ifstream source(from, std::ios::binary);
  source.seekg(offset);
  std::array<char, 1 << 16> block;
  while (length > 0) {
    const int64_t count = std::min<int64_t>(length, block.size());
    if (!source.read(block.data(), count)) throw std::runtime_error(from.string() + ": ends too early");
    to.write(block.data(), count);
    length -= count;
  }
}

// Where a file's bytes lie.
struct Source {
  std::filesystem::path file;
  int64_t offset;
};

void WriteDisk(const std::filesystem::path& disk, const std::vector<VFile>& files,
               const std::function<Source(const VFile&)>& find) {
  std::filesystem::path unfinished = disk;
  unfinished += ".new";
  {
    std::ofstream to(unfinished, std::ios::binary | std::ios::trunc);
    std::string index;
    WriteInt32(index, static_cast<int32_t>(files.size()));
    for (const VFile& file : files) file.Serialize(index);
    to << index;
    for (const VFile& file : files) {
      const Source source = find(file);
      Copy(source.file, source.offset, file.len, to);
    }
    to.close();
    if (!to) throw std::runtime_error(unfinished.string() + ": cannot be written");
  }
  std::filesystem::rename(unfinished, disk);
}

}  // namespace

void VDisk::AddFile(const VFile& file) {
  data[file.name] = file;
  files.push_back(file);
}

bool VDisk::Load(const std::string& path) {
  if (!std::filesystem::exists(path)) return false;
  FileReader reader(path);
  VDisk loaded;
  loaded.name = path;
  const int32_t count = reader.ReadCount(VFile::minSize);
  for (int32_t i = 0; i < count; ++i) loaded.files.push_back(VFile::Deserialize(reader));
  int64_t rest = reader.Length() - reader.Position();
  for (const VFile& file : loaded.files) {
    if (file.len > rest) reader.Fail("ends before \"" + file.name + "\" does");
    rest -= file.len;
  }
  loaded.Reindex(reader.Position());
  *this = std::move(loaded);
  return true;
}

void VDisk::Reindex(int64_t start) {
  data.clear();
  for (VFile& file : files) {
    file.offset = start;
    start += file.len;
    data[file.name] = file;
  }
}

const VFile* VDisk::GetFile(const std::string& path) const {
  const auto found = data.find(std::filesystem::path(path).filename().string());
  return found == data.end() ? nullptr : &found->second;
}

void VDisk::Update(const std::filesystem::path& dataPath, std::vector<VFile> newFiles, const std::vector<VFile>& kept) {
  const std::filesystem::path folder = dataPath.parent_path();
  const auto known = [&](const VFile& file) {
    return std::any_of(newFiles.begin(), newFiles.end(), [&](const VFile& other) { return other.name == file.name; });
  };
  for (VFile file : kept) {
    if (known(file)) continue;
    const auto loose = folder / file.name;
    if (std::filesystem::exists(loose) && file.Matches(loose)) file.offset = -1;
    newFiles.push_back(file);
  }
  WriteDisk(dataPath, newFiles, [&](const VFile& file) {
    return file.offset < 0 ? Source{folder / file.name, 0} : Source{dataPath, file.offset};
  });
  for (const VFile& file : newFiles) {
    const std::string loose = (folder / file.name).string();
    if (std::filesystem::remove(loose)) engine::Log("Delete:" + loose);
  }
}

void VDisk::Write(const std::filesystem::path& disk, const std::filesystem::path& folder,
                  const std::vector<VFile>& files) {
  WriteDisk(disk, files, [&](const VFile& file) { return Source{folder / file.name, 0}; });
}

}  // namespace quor
