/*
 * Holds the design rows for buildings, from their levels and prices to the towers and scenery
 * around them. Each struct ends in RECORD_MEMBERS, from which Schema.cpp derives names, kinds and
 * offsets, so a record describes itself through that one list. The order of the list numbers the
 * members, and SchemaOf stops the build when the list misses one. Rows refer to each other by
 * plain integer ids, which nothing here checks.
 */
#pragma once

#include <cstddef>

#include "tables/Values.h"

namespace QuenmarkConfig {

constexpr int32_t committeeID = 20000;   // its typeID; the ids of its levels follow
constexpr std::size_t friendLimit = 10;  // how many neighbours can be friends

// Numbered from 0 in this order, so a row with no Type set counts as Product, and a value added in
// the middle would renumber those after it.
RECORD_ENUM(BuildingType, Product, ECom, Committee, Merchants);

RECORD_ENUM(TowerType, Tower, TowerBG, Top, Down, Board);

// FindBuildingRow relies on Id being typeID plus level: level 3 of type 20000 must have Id 20003,
// and a row whose typeID disagrees is not returned.
struct BuildingDefine {
  int32_t Id = 0;
  int32_t typeID = 0;
  BuildingType Type{};
  std::string buildName;
  int32_t buildLevel = 0;
  // Stored as text, like GDPLimit below, so it must be parsed before any arithmetic.
  std::string GoldConsume;
  int32_t tipsExtensionCount = 0;
  int32_t TransformationLimit = 0;
  std::string GDPLimit;
  int32_t nextBuildID = 0;
  AtlasStructure buildingSpine;
  int32_t triggerPlotID = 0;
  std::vector<RewardItem> RewardList;
  std::string PetSpine;
  std::string PetSpinePath;
  AtlasStructure BookHeadAvater;
  std::vector<RewardItem> BookHeadRewardList;
  int32_t Power = 0;
  RECORD_MEMBERS(Id, typeID, Type, buildName, buildLevel, GoldConsume, tipsExtensionCount, TransformationLimit,
                 GDPLimit, nextBuildID, buildingSpine, triggerPlotID, RewardList, PetSpine, PetSpinePath,
                 BookHeadAvater, BookHeadRewardList, Power);
};

struct BuildTypeDefine {
  int32_t typeID = 0;
  RECORD_MEMBERS(typeID);
};

struct BuildingInitInfoDefine {
  int32_t index = 0;
  int32_t ID = 0;
  std::string buildingName;
  RECORD_MEMBERS(index, ID, buildingName);
};

struct BuildTowerDefine {
  int32_t towerNum = 0;
  AtlasStructure towerBG;
  TowerType towerType{};
  RECORD_MEMBERS(towerNum, towerBG, towerType);
};

struct ProductBuildingDefine {
  int32_t Id = 0;
  int32_t NeedStars = 0;
  float CreateGoldTime = 0;
  int32_t GoldStorageTime = 0;
  RECORD_MEMBERS(Id, NeedStars, CreateGoldTime, GoldStorageTime);
};

// GetPetPower looks for the row by TypeID and CurrentLevel, where the level is the steps taken
// plus 1: a building with 0 steps uses level 1. If two rows match, the first one counts.
struct ProductBuildingLevelDefine {
  int32_t TypeID = 0;
  std::string Cost;
  int32_t CurrentLevel = 0;
  std::string GoldAddition;
  std::string GDPAddition;
  std::string GDPLimit;
  // The spelling is part of the schema: RECORD_MEMBERS turns it into the name that Schema::Find
  // compares, so a rename changes the lookup.
  int32_t Unlocklimt = 0;
  // The base of a pet's power; training is added to it, and the supervisor's bonus is a fraction
  // of that sum.
  int32_t Power = 0;
  RECORD_MEMBERS(TypeID, Cost, CurrentLevel, GoldAddition, GDPAddition, GDPLimit, Unlocklimt, Power);
};

struct CommitteeDefine {
  int32_t Id = 0;
  std::string name_lv;
  std::string villageSuffix;
  std::string sceneFrontSprite;
  std::string sceneLastSprite;
  AtlasStructure CommitteeIcon;
  std::string sceneSpine;
  std::string topColor;
  std::string downColor;
  std::vector<std::string> animalCall;
  int32_t EggLevel = 0;
  AtlasStructure icon;
  AtlasStructure detailIcon;
  RECORD_MEMBERS(Id, name_lv, villageSuffix, sceneFrontSprite, sceneLastSprite, CommitteeIcon, sceneSpine, topColor,
                 downColor, animalCall, EggLevel, icon, detailIcon);
};

struct TyphonDefine {
  int32_t ID = 0;
  std::string TyphonPrefab;
  std::vector<std::string> Des;
  RECORD_MEMBERS(ID, TyphonPrefab, Des);
};

struct TyphonPosDefine {
  int32_t ID = 0;
  GlobalsVector3 LeftTyphonPos;
  GlobalsVector3 LeftTyphonBGPos;
  GlobalsVector3 LeftTyphonMsgPos;
  GlobalsVector3 RightTyphonPos;
  GlobalsVector3 RightTyphonBGPos;
  GlobalsVector3 RightTyphonMsgPos;
  RECORD_MEMBERS(ID, LeftTyphonPos, LeftTyphonBGPos, LeftTyphonMsgPos, RightTyphonPos, RightTyphonBGPos,
                 RightTyphonMsgPos);
};

struct EComBuildingDefine {
  int32_t Id = 0;
  int32_t Capacity = 0;
  int32_t Level = 0;
  RECORD_MEMBERS(Id, Capacity, Level);
};

struct MerchantsBuildingDefine {
  int32_t id = 0;
  std::vector<int32_t> enterprises;
  RECORD_MEMBERS(id, enterprises);
};

struct MerchantEnterpriseDefine {
  int32_t id = 0;
  std::string name;
  AtlasStructure entImage;
  std::string createGold;
  int32_t createTime = 0;
  float BidPriceLower = 0;
  float AdsBidPriceLower = 0;
  RangeFloatValue BidPricelimit;
  std::string level;
  AtlasStructure levelImage;
  RECORD_MEMBERS(id, name, entImage, createGold, createTime, BidPriceLower, AdsBidPriceLower, BidPricelimit, level,
                 levelImage);
};

}  // namespace QuenmarkConfig
