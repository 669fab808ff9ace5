#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "client/Tessaly/Runtime/Core/VFile.h"

namespace quor {

// Many content files in one: an index, and behind it the bytes of all.
class VDisk {
 public:
  std::string name;  // the path of the disk file
  const std::vector<VFile>& Files() const { return files; }
  bool Exists() const { return !files.empty(); }
  void AddFile(const VFile& file);
  // False when there is no such file. Throws std::runtime_error for a damaged one and keeps what was loaded before.
  bool Load(const std::string& path);
  // By the last part of the path; null when there is none.
  const VFile* GetFile(const std::string& path) const;

  // Writes the disk anew: first the new files, which lie beside it and are taken away, then the kept ones. Until all is
  // written the old disk stays. The index in memory is that of the old one.
  void Update(const std::filesystem::path& dataPath, std::vector<VFile> newFiles, const std::vector<VFile>& kept);
  // Makes a disk of files that lie in a folder and stay there.
  static void Write(const std::filesystem::path& disk, const std::filesystem::path& folder,
                    const std::vector<VFile>& files);

 private:
  void Reindex(int64_t start);
  std::vector<VFile> files;
  std::map<std::string, VFile> data;
};

}  // namespace quor
