#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "server/player/Feature.h"

namespace server {

struct Building {
  uint32_t level = 0;        // stage of a production building
  uint32_t updateCount = 0;  // stars within the stage
  uint32_t supervisorID = 0;
  uint32_t trainingLevel = 0;
  double earnsSince = 0;  // Unix time
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Building, level, updateCount, supervisorID, trainingLevel, earnsSince)
};

struct City {
  static constexpr const char* saveName = "city";
  static constexpr uint32_t committee = 20000;
  std::map<uint32_t, Building> buildings{{committee, {.level = 1}}};  // by type, without those to come
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(City, buildings)

  const Building* Find(uint32_t type) const;
  uint32_t CountProduction(const QuenmarkConfig::TableConfig& tables) const;
  // The steps of all stages so far, or the level of a building without stages; 0 also for one that isn't built.
  uint32_t TotalLevel(const QuenmarkConfig::TableConfig& tables, uint32_t type) const;
};

// An amount of the tables ("1.5W") as a whole number.
uint64_t WholeNumber(const std::string& amount);

}  // namespace server
