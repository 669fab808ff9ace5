#pragma once

#include <cstdint>
#include <nlohmann/json.hpp>

namespace server {

// How far a player is with the hidden tasks.
struct HideTask {
  static constexpr const char* saveName = "hideTask";
  bool finish = false;
  int64_t rewardDay = -1;  // the last day on which the statue gave its reward
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(HideTask, finish, rewardDay)
};

}  // namespace server
