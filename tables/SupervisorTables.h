/*
 * Declares the rows for supervisors, their levels, skins and pieces, with helpers that search
 * them. A supervisor is one row, found through TableConfig, but has several levels and skins,
 * whose rows repeat its Id. The helpers therefore scan a list from front to back and return
 * pointers into it, which hold only as long as the list keeps its rows in place.
 */
#pragma once

#include <algorithm>

#include "tables/Values.h"

namespace QuenmarkConfig {

RECORD_ENUM(SkinType, normal, swim, suit);

constexpr int32_t giftSupervisorID = 2;  // the one that the guide gives away

// What a worn skin with this `PropertyAdd` multiplies all bonuses by.
inline float SkinFactor(int32_t percent) { return percent <= 0 ? 1.0f : static_cast<float>(percent) / 100.0f + 1.0f; }

struct SupervisorDefine {
  int32_t Id = 0;
  std::string name;
  int32_t PieceID = 0;
  bool hidden = false;
  bool hiddenMission = false;
  AtlasStructure pieceSprite;
  std::string spinePrefab;
  AtlasStructure resultImg;
  AtlasStructure buildingPhoto;
  std::string SupervisorSpine;
  std::string buildingSpine;
  std::string rank;
  int32_t rankSequence = 0;
  AtlasStructure rankImage;
  RECORD_MEMBERS(Id, name, PieceID, hidden, hiddenMission, pieceSprite, spinePrefab, resultImg, buildingPhoto,
                 SupervisorSpine, buildingSpine, rank, rankSequence, rankImage);
};

struct SupervisorLevelDefine {
  // Repeats for each level of a supervisor, so only Id and Level together name a row.
  // TableConfig's indexes take a single column, which is why FindSupervisorLevel scans instead.
  int32_t Id = 0;
  int32_t Level = 0;
  int32_t UpgradeCost = 0;
  int32_t popularity = 0;
  float ProductAddition = 0;
  float EComRisk = 0;
  float PveGDPAddition = 0;
  float EnterpriseAddition = 0;
  std::vector<RewardItem> Rewards;
  int32_t DiamondCost = 0;
  int32_t PieceInterval = 0;
  RECORD_MEMBERS(Id, Level, UpgradeCost, popularity, ProductAddition, EComRisk, PveGDPAddition, EnterpriseAddition,
                 Rewards, DiamondCost, PieceInterval);
};

struct SupervisorSkinDefine {
  int32_t Id = 0;
  // The key of GetSupervisorSkinBySkinID, so it must be unique across all supervisors, not just
  // within one.
  int32_t SkinID = 0;
  std::string skinName;
  QuenmarkConfig::SkinType SkinType{};
  // A RewardItem, not the enumeration CostType from StoreTables.h.
  RewardItem CostType;
  int32_t SkinID_Item = 0;
  // A percentage for SkinFactor: 25 gives 1.25, while 0 and negative values give 1, so a skin
  // never lowers the bonuses.
  int32_t PropertyAdd = 0;
  RECORD_MEMBERS(Id, SkinID, skinName, SkinType, CostType, SkinID_Item, PropertyAdd);
};

// The levels or skins of a supervisor, in the table's order. The first skin is the one that they come with.
template <class Row>
std::vector<const Row*> RowsOfSupervisor(const std::vector<Row>& rows, int64_t id) {
  std::vector<const Row*> found;
  for (const Row& row : rows) {
    // Id widens to 64 bits for the comparison, so an id beyond the int32_t range matches nothing
    // instead of wrapping to another supervisor.
    if (row.Id == id) found.push_back(&row);
  }
  return found;
}

// Null when there is none.
inline const SupervisorLevelDefine* FindSupervisorLevel(const std::vector<SupervisorLevelDefine>& rows, int64_t id,
                                                        int64_t level) {
  const auto found = std::ranges::find_if(rows, [=](const auto& row) { return row.Id == id && row.Level == level; });
  return found == rows.end() ? nullptr : &*found;
}

struct PieceCollectionDefine {
  int32_t collectionID = 0;
  std::vector<int32_t> pieces;
  RECORD_MEMBERS(collectionID, pieces);
};

}  // namespace QuenmarkConfig
