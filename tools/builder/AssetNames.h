#pragma once

#include <map>
#include <set>
#include <string>

#include "tools/builder/Json.h"

namespace builder {

// Where assets lie, and the short names that templates have for them.
class AssetNames {
 public:
  static constexpr const char* folder = "Assets/GameAssets/";

  void Add(const std::string& path);
  // The path that a short name stands for, such as "Common/button" for a picture of a set.
  std::string Full(const std::string& name) const;
  // Writes the paths into the components of an expanded template. Returns all that it refers to.
  std::set<std::string> WriteInto(Json& node) const;

 private:
  void WriteInto(Json& value, const std::string& field, std::set<std::string>& used) const;
  std::map<std::string, std::string> paths;  // by short name
  std::map<std::string, std::string> sets;   // of pictures, by name
};

}  // namespace builder
