#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "engine/base/Object.h"

namespace engine {
class FigureData;
class Node;
class Sprite;
}  // namespace engine

// One supervisor: its table row, what the player has of it, and the values of its level. The roster's records keep
// their addresses for the whole run; the contest works on copies.
class Supervisor {
 public:
  int32_t ID = 0;
  std::string Name;
  std::string Rank;
  int32_t RankSequence = 0;
  bool Unlocked = false;  // false while it is hidden; ownership is Owned()

  int32_t Level = 0;  // 0: not owned
  int32_t PieceID = 0;
  int32_t PieceNum = 0;  // -1 at the top level
  int32_t PieceMax = 0;  // the price of the next level; -1 if there is none
  bool CanUpgrade = false;
  int32_t BuildingTypeID = 0;  // 0: off duty
  int32_t EnterpriseID = 0;
  int32_t AdsNum = 0;

  std::map<int32_t, bool> skins;        // skin id, owned
  std::map<int32_t, bool> skinChanged;  // skin id, worn at least once; without the first skin
  int32_t CurSkinId = 0;
  int32_t Property = 0;  // the worn skin's bonus in percent

  // The values of the level, without the skin.
  int32_t Popularity = 0;
  float productAddition = 0;
  float eComRisk = 0;
  float gdpAddition = 0;
  float enterpriseAddition = 0;

  std::shared_ptr<const engine::Sprite> PieceSprite;
  std::shared_ptr<const engine::Sprite> resultImg;  // the portrait
  std::shared_ptr<const engine::Sprite> buildingImg;
  std::shared_ptr<const engine::Sprite> rankImage;
  engine::Ref<engine::Node> aniPrefab;  // an inactive figure in the worn skin; a copy of it fills its parent
  std::shared_ptr<const engine::FigureData> superSkeletonData;
  std::shared_ptr<const engine::FigureData> superBuildSkeletonData;

  bool Owned() const { return Level >= 1; }
  bool OwnsSkin(int32_t skinID) const;

  // The worn skin's factor, and the bonuses multiplied by it. All bonuses are fractions.
  float GetProperty() const;
  float ProductAddition() const { return productAddition * GetProperty(); }
  float EComRisk() const { return eComRisk * GetProperty(); }
  float GdpAddition() const { return gdpAddition * GetProperty(); }
  float EnterpriseAddition() const { return enterpriseAddition * GetProperty(); }

  int CompareTo(const Supervisor& other) const;  // -1, 0 or 1; the higher rank comes first
  Supervisor Clone() const { return *this; }
};
