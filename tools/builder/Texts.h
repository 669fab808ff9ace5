#pragma once

#include <map>
#include <string>

namespace builder {

// The texts that players read, from the features' files of "Key=text" lines.
class TextBook {
 public:
  void Add(const std::string& file, const std::string& lines);
  // All of them in the form that the game reads.
  std::string Joined() const;

 private:
  struct Text {
    std::string place;
    std::string value;
  };
  std::map<std::string, Text> texts;
};

}  // namespace builder
