#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "tools/builder/Package.h"

namespace builder {

// Writes the folder that comes with the program: the resources, and in "Bundles" the archives, their manifest and the
// version list, the same files that a download server offers. What has not changed since the last time stays as it is.
class Packer {
 public:
  // `maker` stands for the program that packs: another one packs everything anew.
  Packer(const std::filesystem::path& output, const std::string& maker);

  void WriteResources(const Package& resources);
  void WriteBundles(const std::vector<Package>& packages);
  // Removes what is no longer packed, and remembers the rest for the next time.
  void Finish();

  // The archives that had changed.
  const std::vector<std::string>& Written() const { return written; }

 private:
  void WriteArchive(const std::string& name, const Package& package);
  Package Manifest(const std::vector<Package>& packages) const;
  void WriteVersions();
  bool Unchanged(const std::string& name, const std::string& stamp);

  const std::filesystem::path output;
  const std::string maker;
  std::map<std::string, std::string> oldStamps;  // by file below the output folder
  std::map<std::string, std::string> stamps;
  std::vector<std::string> written;
};

}  // namespace builder
