#include <gtest/gtest.h>

#include <fstream>
#include <regex>
#include <set>

#include "engine/base/Archive.h"
#include "tests/TempFolder.h"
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

  const TempFolder folder("templates");
  const auto file = folder / "archive";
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
}

// A played test meets only the keys and forms on its way, so this reads them from the sources.
TEST(Content, HasEveryTextAndFormThatTheCodeNames) {
  namespace fs = std::filesystem;
  std::set<std::string> texts, forms;
  for (const auto& file : fs::recursive_directory_iterator("content")) {
    if (file.path().parent_path().filename() == "templates") forms.insert(file.path().stem());
    if (file.path().filename() != "texts.txt") continue;
    std::ifstream lines(file.path());
    for (std::string line; std::getline(lines, line);) texts.insert(line.substr(0, line.find('=')));
  }

  // The name is the first argument, or either side of a choice there.
  const std::regex call(
      R"re((Localization::Get|PushKey|UIForms|UIPrefabs)(?:<\w+>)?\((?:[^"]* \? "(\w+)" : )?"(\w+)"[,)])re");
  int named = 0;
  for (const auto& file : fs::recursive_directory_iterator("client")) {
    if (file.path().extension() != ".cpp") continue;
    std::ifstream lines(file.path());
    for (std::string line; std::getline(lines, line);) {
      if (line.find("(\"") == std::string::npos && line.find("? \"") == std::string::npos) continue;
      for (std::sregex_iterator match(line.begin(), line.end(), call), end; match != end; ++match, ++named) {
        const auto& known = match->str(1).starts_with("UI") ? forms : texts;
        const bool isKnown = known.contains(match->str(3)) && (!(*match)[2].matched || known.contains(match->str(2)));
        EXPECT_TRUE(isKnown) << file.path() << ": " << line;
      }
    }
  }
  EXPECT_GT(named, 0);
}
