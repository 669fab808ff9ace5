#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "server/player/Feature.h"
#include "tables/BuildingTables.h"

namespace server {

struct Building {
  uint32_t level = 0;        // stage of a production building
  uint32_t updateCount = 0;  // stars within the stage
  uint32_t supervisorID = 0;
  uint32_t trainingLevel = 0;
  uint32_t coinRate = 0;  // gold per second; RenewIncome keeps it up
  double earnsSince = 0;  // Unix time
  uint64_t setAside = 0;  // gold that it earned at earlier rates, not yet collected
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Building, level, updateCount, supervisorID, trainingLevel, coinRate,
                                              earnsSince, setAside)
};

struct City {
  static constexpr const char* saveName = "city";
  static constexpr uint32_t committee = QuenmarkConfig::committeeID;
  std::map<uint32_t, Building> buildings{{committee, {.level = 1}}};  // by type, without those to come
  NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(City, buildings)

  const Building* Find(uint32_t type) const;
  uint32_t CommitteeLevel() const { return buildings.at(committee).level; }
  uint32_t CountProduction(const QuenmarkConfig::TableConfig& tables) const;
  // The steps of all stages so far, or the level of a building without stages; 0 also for one that isn't built.
  uint32_t TotalLevel(const QuenmarkConfig::TableConfig& tables, uint32_t type) const;
};

// Call it after the income factor or a building's bonus has changed: it renews each building's rate and the player's
// `coinRate`. What was earned at the old rates is set aside first.
void RenewIncome(Context& context);
// The same, and it sends the list of buildings with their new rates.
void SendBuildings(Context& context);
// Adds to the income factor where the client doesn't do so itself, and sends it with the new rates.
void RaiseIncome(Context& context, uint32_t hundredths);

// Steps, stages and levels until all buildings, the committee too, are at their top.
int64_t StepsLeft(const Context& context);

// An amount of the tables ("1.5W") as a whole number.
uint64_t WholeNumber(const std::string& amount);

}  // namespace server
