#pragma once

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "tools/builder/AssetNames.h"
#include "tools/builder/Json.h"
#include "tools/builder/Package.h"
#include "tools/builder/Pictures.h"
#include "tools/builder/Templates.h"
#include "tools/builder/Texts.h"

namespace builder {

// Reads the folders of all features and says what has to be packed: for each of them an archive of what is drawn and
// played, and one of what refers to it; before them what is joined from all.
//
// Throws std::runtime_error, which names file, place and fault.
class Content {
 public:
  explicit Content(const std::filesystem::path& source);
  Content(const Content&) = delete;

  const std::vector<Package>& Packages() const { return packages; }
  // What comes with the program, with all that it uses.
  const Package& Resources() const { return resources; }
  const std::string& TableFile() const { return tableFile; }
  // Pictures that nobody described, and other assets that are named but missing.
  const std::vector<std::string>& Missing() const { return missing; }

 private:
  void ReadFeature(const std::filesystem::path& folder, const std::string& feature);
  void ReadPictures(const std::string& file, const std::string& feature);
  void ReadSounds(const std::string& file, const std::string& feature);
  void ReadFigures(const std::filesystem::path& file, std::filesystem::path name, const std::string& feature);
  void ReadFigure(Json figure, const std::string& path, const std::string& feature);
  void PackTemplates();
  void PackData(const std::filesystem::path& source);
  void PackPictures();
  void PackResources();

  // Takes an asset into a package and sees to what it uses.
  void Add(const std::string& package, const std::string& path, Entry entry);
  void AddText(const std::string& package, const std::string& path, const std::string& text,
               const std::set<std::string>& uses = {});
  void Use(const std::string& user, const std::set<std::string>& uses);

  std::vector<TemplateFile> templates;
  std::set<std::string> tableUses;
  std::string tableFile;
  std::map<std::string, std::string> pictureOwners;
  AssetNames names;
  PictureBook pictures;
  TextBook texts;

  std::vector<Package> packages;
  Package resources{"Resources", {}};
  std::map<std::string, std::shared_ptr<Entry>> entries;  // of all packages
  std::map<std::string, std::string> users;               // of assets, one for each
  std::vector<std::string> missing;
};

}  // namespace builder
