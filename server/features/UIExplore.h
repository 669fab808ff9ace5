#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "server/player/Daily.h"

namespace server {

struct Exploration {
  struct Member {
    int32_t kind = 0;
    int32_t quality = 0;
    bool isUpgraded = false;
    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Member, kind, quality, isUpgraded)
  };
  struct Team {
    std::vector<uint32_t> members;
    double endsAt = 0;  // Unix time
    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Team, members, endsAt)
  };

  static constexpr const char* saveName = "explore";
  std::map<uint32_t, Member> members;  // by id
  uint32_t nextId = 1;
  std::map<uint32_t, Team> teams;  // by stage, until they are settled
  Daily<int32_t> speedUps;
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Exploration, members, nextId, teams, speedUps)

  uint32_t Add(const Member& member);  // returns its id, which was never used before
  bool IsWorking(uint32_t id) const;
};

}  // namespace server
