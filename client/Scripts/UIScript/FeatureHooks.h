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

// What features call in others that not every game has. The other one takes the place of these functions in its Init;
// until then they do nothing.
struct FeatureHooks {
  // Supervisors.
  std::function<const BuildingSupervisor*(int32_t supervisorId)> getSupervisor = [](int32_t) { return nullptr; };
  std::function<bool()> isThereAnIdleSupervisor = [] { return false; };
  std::function<void(int32_t supervisorId)> removeSupervisorFromProductBuilding = [](int32_t) {};
  // The server has put a supervisor into a building, or has taken the one there out: 0.
  std::function<void(int32_t buildingTypeId, int32_t supervisorId)> supervisorOnDuty = [](int32_t, int32_t) {};
  std::function<void(int32_t pieceID, int32_t count)> addSupervisorPiece = [](int32_t, int32_t) {};
  std::function<void(int32_t skinID)> unlockSupervisorSkin = [](int32_t) {};

  std::function<void()> initECom = [] {};                          // trading begins with its building
  std::function<void()> checkExploreDot = [] {};                   // of the expeditions
  std::function<void()> towerUnlocked = [] {};                     // of the friends; once a run
  std::function<float()> getPveGDPAddition = [] { return 0.0f; };  // to the power of all pets

  static FeatureHooks& Instance() {
    static FeatureHooks& hooks = *new FeatureHooks;
    return hooks;
  }
};
