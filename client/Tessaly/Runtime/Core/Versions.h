#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "client/Tessaly/Runtime/Core/VDisk.h"
#include "client/Tessaly/Runtime/Core/VFile.h"

namespace quor {

enum class VerifyBy : int32_t { Size, Hash };

// The lists of downloadable content, and what they say about the files on this device.
class Versions {
 public:
  static constexpr const char* Filename = "ver";
  static constexpr const char* Dataname = "res";
  static inline VerifyBy verifyBy = VerifyBy::Hash;

  // The number of a version list; -1 when it is missing or can't be read.
  static int32_t LoadVersion(const std::string& filename);
  // The files of a list, entry 0 being the disk. It becomes the update list, or else the base list, and the folders of
  // its files are made beside it. Throws std::runtime_error for a damaged or unsafe list.
  static std::vector<VFile> LoadVersions(const std::string& filename, bool update = false);
  static void SaveVersions(const std::filesystem::path& filename, int32_t version, const std::vector<VFile>& files);

  static bool LoadDisk(const std::string& filename) { return disk.Load(filename); }
  // Whether a file has to be downloaded. Throws when the local one can't be read.
  static bool IsNew(const std::string& path, int64_t len, const std::string& hash);
  // Takes the new files, which lie beside the disk, into it and drops what the update list no longer names.
  static void UpdateDisk(const std::string& dataPath, const std::vector<VFile>& newFiles);

 private:
  static inline VDisk disk;
  static inline std::map<std::string, VFile> baseData;
  static inline std::map<std::string, VFile> updateData;
};

}  // namespace quor
