#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/draw/Graphic.h"
#include "tools/builder/Json.h"

namespace builder {

using Picture = engine::AtlasPicture;

// All pictures of the game, as the files "pictures.json" describe them; content/Common/README.md tells how.
//
// They lie in sets: a path that ends with ".atlas" is a set of named pictures, and a path of any other ending
// is a single picture, whose name is empty.
class PictureBook {
 public:
  // Takes the descriptions of one file. Colours and parts are shared by all files, in whatever order they come.
  void Add(const std::string& file, const Json& description);

  // Somebody shows this picture: if nobody has described it when it is drawn, it becomes a plain tile with its name.
  void Want(const std::string& set, const std::string& name = {});

  // The rest wants every file to have been added, and throws ContentError, which names file, picture and fault.
  std::vector<std::string> Sets() const;
  // The same text as long as Draw would give the same pictures.
  std::string Fingerprint(const std::string& set) const;
  std::map<std::string, Picture> Draw(const std::string& set) const;
  std::vector<std::string> Undescribed() const;  // "set:name"

 private:
  struct Entry {
    std::string file;
    Json description;  // null: undescribed
  };
  // Each description with its variables filled in, one for each picture of a row.
  std::map<std::string, Entry> Entries(const std::string& set) const;

  std::map<std::string, std::vector<std::pair<std::string, Entry>>> sets;
  std::map<std::string, std::vector<std::string>> wanted;
  Json colors = Json::object();
  Json parts = Json::object();
};

}  // namespace builder
