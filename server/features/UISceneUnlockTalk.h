#pragma once

#include <cstdint>
#include <nlohmann/json.hpp>
#include <set>

namespace server {

// How far the player has come in the story talks and the guide.
struct Guide {
  static constexpr const char* saveName = "guide";
  uint32_t talk = 0;  // the one that comes next; 0 means the first
  bool talksFinished = false;
  uint32_t step = 0;
  bool chainFinished = false;
  std::set<int32_t> paidSteps;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Guide, talk, talksFinished, step, chainFinished, paidSteps)
};

}  // namespace server
