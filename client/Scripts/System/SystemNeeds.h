#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "tables/TokenNum.h"

// What the player system has to know of a production building.
struct PetBuilding {
  int32_t buildTypeId = 0;
  int32_t buildid = 0;
  int32_t level = 0;
  int32_t TrainingLevel = 0;  // of its pet
};

// What the systems call in the features, which fill this when they start. An empty function does nothing.
struct SystemNeeds {
  std::function<void(const std::string& text)> pushMessage;

  std::function<void(int32_t pieceID, int32_t count)> addSupervisorPiece;
  std::function<void(int32_t skinID)> unlockSupervisorSkin;

  std::function<TokenNum(int32_t seconds)> getCurPBGold;             // what all production buildings earn in this time
  std::function<std::vector<PetBuilding>()> getProductionBuildings;  // in the order in which they joined

  std::function<float()> getPveGDPAddition;

  static SystemNeeds& Instance();
};
