#pragma once

#include <cstdint>
#include <nlohmann/json.hpp>

namespace server {

// How far a player is with the hidden task.
struct HideTask {
  static constexpr const char* saveName = "hideTask";
  static constexpr uint32_t lastStage = 4;
  uint32_t stage = 1;
  uint32_t finds = 0;      // in that stage
  bool finish = false;     // the last stage is claimed
  int64_t rewardDay = -1;  // the last day on which the statue gave its reward
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(HideTask, stage, finds, finish, rewardDay)
};

}  // namespace server
