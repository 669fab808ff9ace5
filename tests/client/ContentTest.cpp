#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/base/Archive.h"
#include "tools/builder/Content.h"

// Forms, list items and figures of all features, with the classes of their components. Pictures and sounds only have
// to be described, because drawing them takes long.
TEST(Content, EveryTemplateAndFigureLoads) {
  const builder::Content content("content");
  std::map<std::string, std::string> bytes;
  const auto take = [&](const builder::Package& package) {
    for (const auto& [path, entry] : package.entries) {
      if (path.ends_with(".prefab") || path.ends_with(".figure")) bytes[path] = entry->Bytes();
    }
  };
  for (const std::string& asset : content.Missing()) ADD_FAILURE() << "Not described: " << asset;
  take(content.Resources());
  for (const builder::Package& package : content.Packages()) take(package);

  const auto file = std::filesystem::temp_directory_path() / ("village-templates-" + std::to_string(getpid()));
  engine::WriteArchive(file, bytes);
  const auto archive = engine::Archive::Open(file);
  EXPECT_FALSE(bytes.empty());
  for (const auto& [path, text] : bytes) {
    try {
      archive->Load(path);
    } catch (const std::exception& fault) {
      ADD_FAILURE() << fault.what();
    }
  }
  std::filesystem::remove(file);
}
