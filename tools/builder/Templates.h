#pragma once

#include <string>
#include <vector>

#include "tools/builder/Json.h"

namespace builder {

// A file of a feature's folder "templates".
struct TemplateFile {
  std::string file;  // for messages
  std::string feature;
  std::string name;
  Json content;

  // One with parameters only serves others.
  bool IsBlock() const { return content.contains("params"); }
  // Where the game finds it.
  std::string AssetPath() const;
};

// The templates of all features, which use each other as building blocks; content/README.md tells how.
class TemplateBook {
 public:
  explicit TemplateBook(std::vector<TemplateFile> files);

  const std::vector<TemplateFile>& Files() const { return files; }
  // The plain nodes that the engine reads. Throws ContentError, which names file, node and member.
  Json Expand(const TemplateFile& file) const;

 private:
  struct Place;
  Json Root(const TemplateFile& file, const Place& place) const;
  Json Expand(const Json& node, const Place& place) const;
  Json Plain(const Json& node, const Place& place) const;
  Json Children(const Json& children, const Place& place) const;
  Json Block(const Json& user, const Place& place) const;
  static void FillIn(Json& value, const Json& params, const Place& place);
  const TemplateFile& Find(const std::string& name, const Place& place) const;

  std::vector<TemplateFile> files;
};

}  // namespace builder
