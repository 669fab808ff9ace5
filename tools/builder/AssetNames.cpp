#include "tools/builder/AssetNames.h"

#include <algorithm>
#include <cctype>
#include <filesystem>

namespace builder {
namespace {

bool NamesSprites(std::string field) {
  std::transform(field.begin(), field.end(), field.begin(), [](unsigned char letter) { return std::tolower(letter); });
  return field.find("sprite") != std::string::npos;
}

}  // namespace

void AssetNames::Add(const std::string& path) {
  if (path.rfind(folder, 0) != 0) return;
  const std::filesystem::path name = path.substr(std::string(folder).size());
  paths[name.string()] = path;
  if (name.extension() == ".figure") paths[std::filesystem::path(name).replace_extension().string()] = path;
  if (name.extension() == ".atlas") sets[name.stem().string()] = path;
}

std::string AssetNames::Full(const std::string& name) const {
  if (name.rfind("Assets/", 0) == 0) return name;
  const auto known = paths.find(name);
  if (known != paths.end()) return known->second;
  const size_t slash = name.find('/');
  if (name.find('.') != std::string::npos) return folder + name;
  const auto set = sets.find(name.substr(0, slash));
  const std::string path = set != sets.end() ? set->second : folder + ("Atlas/" + name.substr(0, slash)) + ".atlas";
  return slash == std::string::npos ? path : path + ":" + name.substr(slash + 1);
}

std::set<std::string> AssetNames::WriteInto(Json& node) const {
  std::set<std::string> used;
  for (const auto& [member, value] : node.items()) {
    if (member == "children") {
      for (Json& child : value) used.merge(WriteInto(child));
    } else if (value.is_object()) {
      WriteInto(value, member, used);
    }
  }
  return used;
}

void AssetNames::WriteInto(Json& value, const std::string& field, std::set<std::string>& used) const {
  if (value.is_object()) {
    for (const auto& [member, element] : value.items()) WriteInto(element, member, used);
  } else if (value.is_array()) {
    for (Json& element : value) WriteInto(element, field, used);
  } else if (value.is_string() && field != "text") {
    std::string name = value.get<std::string>();
    const bool marked = name.rfind('@', 0) == 0;
    if (marked) name.erase(0, 1);
    if (marked || (NamesSprites(field) && !name.empty())) value = name = Full(name);
    if (name.rfind("Assets/", 0) == 0) used.insert(name);
  }
}

}  // namespace builder
