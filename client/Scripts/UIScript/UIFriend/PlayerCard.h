#pragma once

#include <cstdint>
#include <string>

namespace engine {
class Image;
class Label;
}  // namespace engine

// How another player is shown: a head and a name.
struct PlayerCard {
  int32_t id = 0;
  std::string nickName;
  int32_t avatar = 0;  // a supervisor; 0 stands for the first

  std::string Name() const { return nickName.empty() ? std::to_string(id) : nickName; }
  // An unknown avatar shows the first supervisor too.
  void Show(engine::Image& head, engine::Label& name) const;
};
