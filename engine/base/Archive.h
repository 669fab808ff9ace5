#pragma once

#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Asset.h"

namespace engine {

// A packed file of named assets. Names are paths with an ending, which tells how an asset is decoded:
// ".prefab" a template, ".png" and ".jpg" a picture, ".atlas" a set of pictures, ".wav" a sound,
// ".figure" a jointed figure, and anything else a text.
class Archive {
 public:
  // Throws std::runtime_error when the file is missing or damaged. The same file can be open more than once.
  static std::shared_ptr<Archive> Open(const std::filesystem::path& file);
  ~Archive();

  const std::filesystem::path file;
  std::vector<std::string> Names() const;
  bool Has(const std::string& name) const { return entries.count(name) != 0; }
  std::string Read(const std::string& name) const;  // the raw bytes; throws when it isn't there

  // The decoded asset, the same object for as long as the archive is open; null when it isn't there.
  // Throws when it can't be decoded.
  std::shared_ptr<const Asset> Load(const std::string& name);
  template <class T>
  std::shared_ptr<const T> Load(const std::string& name) {
    return std::dynamic_pointer_cast<const T>(Load(name));
  }

 private:
  struct Entry {
    uint64_t offset;
    uint32_t packed;  // bytes in the file
    uint32_t length;  // bytes when unpacked
  };
  Archive(const std::filesystem::path& file);
  mutable std::ifstream stream;  // stays open, as a new build puts another file in its place
  std::map<std::string, Entry> entries;
  std::map<std::string, std::shared_ptr<const Asset>> loaded;
};

// Looks through all open archives, the one opened last first. Templates find the pictures, sounds and clips
// that they name in this way. Null when no archive has it.
std::shared_ptr<const Asset> FindAsset(const std::string& name);
template <class T>
std::shared_ptr<const T> FindAsset(const std::string& name) {
  return std::dynamic_pointer_cast<const T>(FindAsset(name));
}

// The classes of assets add themselves while the program starts.
using Decoder = std::function<std::shared_ptr<Asset>(const std::string& name, std::string bytes)>;
bool RegisterDecoder(const std::string& ending, Decoder decoder);
// The asset that the bytes stand for. Throws when they can't be decoded.
std::shared_ptr<const Asset> Decode(const std::string& name, std::string bytes);

// Writes an archive; entries are packed in the order of their names, so that equal content gives equal files.
void WriteArchive(const std::filesystem::path& file, const std::map<std::string, std::string>& entries);

}  // namespace engine
