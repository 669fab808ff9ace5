/*
 * Describes exploration teams, the explorers who can be hired and the qualities they can have,
 * with the limit and enumerations that go with them.
 */
#pragma once

#include <cstddef>

#include "tables/Values.h"

namespace QuenmarkConfig {

constexpr std::size_t explorerLimit = 3000;  // how many can be hired: one message tells of them all

RECORD_ENUM(ExplorerType, Gold, Diamonds);

// In rising order: C is 0 and SS is 4, so the values compare by rank. A row with no quality set
// reads as C.
RECORD_ENUM(ExplorerQuality, C, B, A, S, SS);

struct ExploreDefine {
  int32_t Team = 0;
  int32_t Level = 0;
  AtlasStructure BG;
  std::string Name;
  RECORD_MEMBERS(Team, Level, BG, Name);
};

struct ExplorerDefine {
  int32_t ExplorerID = 0;
  ExplorerType Type{};
  std::string Name;
  std::string EarningType;
  AtlasStructure Icon;
  RECORD_MEMBERS(ExplorerID, Type, Name, EarningType, Icon);
};

struct ExplorerQualityDefine {
  ExplorerQuality Quality{};
  int32_t Order = 0;
  float Probably = 0;
  std::vector<RewardItem> Severance;
  float GoldAddition = 0;
  float DiamAddition = 0;
  // The elements are enumeration values, so the schema gives this list the names of
  // ExplorerQuality along with its element access.
  std::vector<ExplorerQuality> UpgradeQuality;
  std::vector<float> UpgradeProbably;
  std::vector<std::string> GoldUpgradeEffect;
  std::vector<std::string> DiamUpgradeEffect;
  RECORD_MEMBERS(Quality, Order, Probably, Severance, GoldAddition, DiamAddition, UpgradeQuality, UpgradeProbably,
                 GoldUpgradeEffect, DiamUpgradeEffect);
};

}  // namespace QuenmarkConfig
