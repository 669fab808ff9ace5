#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "tools/builder/Package.h"

namespace builder {

// Writes the folder that comes with the program: the resources, and in "Bundles" the archives, their manifest and the
// version list, the same files that a download server offers. What has not changed since the last time stays as it is.
class Packer {
 public:
  // `maker` stands for how things are made: when it changes, everything is made anew.
  Packer(const std::filesystem::path& output, const std::string& maker);

  void WriteResources(const Package& resources);
  void WriteBundles(const std::vector<Package>& packages);
  // Removes what is no longer packed.
  void Finish();

  // The archives that had changed.
  const std::vector<std::string>& Written() const { return written; }

 private:
  using Stamps = std::map<std::string, std::string>;  // of the parts of a file, by name: what they were made from
  void WriteArchive(const std::string& name, const Package& package);
  std::map<std::string, std::string> UnchangedParts(const std::string& name, const Stamps& parts) const;
  Package Manifest(const std::vector<Package>& packages) const;
  void WriteVersions();

  bool Unchanged(const std::string& name, const Stamps& parts);
  void Write(const std::string& name, const Stamps& parts,
             const std::function<void(const std::filesystem::path&)>& write);
  void SaveStamps() const;

  const std::filesystem::path output;
  const std::string maker;
  std::map<std::string, Stamps> stamps;  // by file below the output folder
  std::set<std::string> packed;          // the files that belong there
  std::vector<std::string> written;
};

}  // namespace builder
