/*
 * Describes the contest's stages, combos, rewards and AI actions. AIAction and ActionType are
 * element records: BeautyContestDefine holds lists of them, and the schema reaches them through
 * that row.
 */
#pragma once

#include "tables/Values.h"

namespace QuenmarkConfig {

struct AIAction {
  int32_t Do = 0;
  int32_t NotDo = 0;
  RECORD_MEMBERS(Do, NotDo);
};

struct ActionType {
  int32_t DoAds = 0;
  int32_t DoSupport = 0;
  int32_t DoGift = 0;
  RECORD_MEMBERS(DoAds, DoSupport, DoGift);
};

struct BeautyContestDefine {
  int32_t stage = 0;
  RangeIntValue popularity;
  int32_t time = 0;
  int32_t cheer = 0;
  int32_t adsCount = 0;
  float strikeInterval = 0;
  // Each element is described by the schema of AIAction, so a member added there also changes what
  // this table holds.
  std::vector<AIAction> AIActionWeights;
  std::vector<ActionType> AIActionType;
  RECORD_MEMBERS(stage, popularity, time, cheer, adsCount, strikeInterval, AIActionWeights, AIActionType);
};

struct BeautyStageDefine {
  int32_t stage = 0;
  int32_t GDPLimit = 0;
  std::string contestTitle;
  std::string BG;
  std::vector<AtlasStructure> tables;
  std::vector<AtlasStructure> tables_blue;
  std::vector<std::string> circleLight;
  std::vector<std::string> circleLight2;
  RECORD_MEMBERS(stage, GDPLimit, contestTitle, BG, tables, tables_blue, circleLight, circleLight2);
};

struct ContestComboLevelDefine {
  int32_t rank = 0;
  int32_t comboStrike = 0;
  int32_t power = 0;
  int32_t time = 0;
  std::string image;
  RECORD_MEMBERS(rank, comboStrike, power, time, image);
};

struct ContestRewardDefine {
  int32_t Rank = 0;
  int32_t Stage = 0;
  std::vector<RewardItem> Rewards;
  // Unsigned elements have a kind of their own, and the kind goes into the member's tag, so a
  // switch to int32_t would change the tag too.
  std::vector<uint32_t> BeautyPiecesId;
  int32_t BeautyPiecesNum = 0;
  RECORD_MEMBERS(Rank, Stage, Rewards, BeautyPiecesId, BeautyPiecesNum);
};

}  // namespace QuenmarkConfig
