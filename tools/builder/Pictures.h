#pragma once

#include <cstdint>
#include <map>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

namespace builder {

// A drawn picture: straight 8-bit red, green, blue and opacity, the top row first.
struct Picture {
  int width = 0;
  int height = 0;
  std::vector<uint32_t> pixels;
  struct Border {
    int left = 0, bottom = 0, right = 0, top = 0;
  } border;  // keeps its size when the picture is stretched
};

// All pictures of the game, as the files "pictures.json" describe them; content/README.md tells how.
//
// They lie in sets: a path that ends with ".atlas" is a set of named pictures, and a path of any other ending
// is a single picture, whose name is empty.
class PictureBook {
 public:
  // Takes the descriptions of one file. Colours and parts are shared by all files, in whatever order they come.
  void Add(const std::string& file, const nlohmann::json& description);

  // Somebody shows this picture: if nobody has described it when it is drawn, it becomes a plain tile with its name.
  void Want(const std::string& set, const std::string& name = {});

  // The rest wants every file to have been added, and throws std::runtime_error, which names file, picture and fault.
  std::vector<std::string> Sets() const;
  // The same text as long as Draw would give the same pictures.
  std::string Fingerprint(const std::string& set) const;
  std::map<std::string, Picture> Draw(const std::string& set) const;
  std::vector<std::string> Undescribed() const;  // "set:name"

 private:
  struct Entry {
    std::string file;
    nlohmann::json description;  // null: undescribed
  };
  // Each description with its variables filled in, one for each picture of a row.
  std::map<std::string, Entry> Entries(const std::string& set) const;

  std::map<std::string, std::vector<std::pair<std::string, Entry>>> sets;
  std::map<std::string, std::vector<std::string>> wanted;
  nlohmann::json colors = nlohmann::json::object();
  nlohmann::json parts = nlohmann::json::object();
};

}  // namespace builder
