#pragma once

#include <cstdint>
#include <functional>
#include <memory>

namespace engine {
class FigureData;
}

// What a building has to know of the supervisor who works there.
struct BuildingSupervisor {
  int32_t ID = 0;
  float ProductAddition = 0;  // a fraction
  std::shared_ptr<const engine::FigureData> superBuildSkeletonData;
};

// What the buildings call in features that not every game has. An empty function does nothing.
struct BuildingNeeds {
  std::function<const BuildingSupervisor*(int32_t supervisorId)> getSupervisor;  // null when the player has none such
  std::function<void(int32_t supervisorId)> removeSupervisorFromProductBuilding;
  std::function<bool()> isThereAnIdleSupervisor;
  // The server has put a supervisor into a building, or has taken the one there out: 0.
  std::function<void(int32_t buildingTypeId, int32_t supervisorId)> supervisorOnDuty;

  std::function<void()> buildingUpdated;    // one step towards the goals that count upgrades
  std::function<void()> committeeUpgraded;  // the hidden tasks follow the committee's level
  std::function<void()> initECom;           // trading begins with its building
  std::function<void()> checkExploreDot;

  static BuildingNeeds& Instance();
};
