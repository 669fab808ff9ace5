/*
 * Describes items, props, specialties, market moves and risks, with the enumerations that sort
 * them. MarketQuotationDefine is the table behind the factors in MarketRules.cpp: there the
 * enumerator gives a change its direction and the row gives its size.
 */
#pragma once

#include "tables/Values.h"

namespace QuenmarkConfig {

// A name without a number takes the previous value plus 1, so Title = 5 leaves 4 unused and makes
// LiveProp 6; 12 is free as well. NameOf shows such a gap as its number.
RECORD_ENUM(ItemType, Property, Supervisor, Specialty, Popularity, Title = 5, LiveProp, RaffleProp, Ratio, Income,
            IslandProp, ClothingPieces, CharmCityIntegralBox = 13, Rune, SupervisorSkin, Hire, Arena);

RECORD_ENUM(PropertyDefine, Other, Gold = 1001, Diamond, GDP);

RECORD_ENUM(MarketMark, SpecMark, QuotationMark);

RECORD_ENUM(DiscountType, Normal, Increase_0, Increase_1, Discount_0, Discount_1);

// Normal comes last here and is 4, so an unset MarketDisType reads as Rise_0.
RECORD_ENUM(MarketType, Rise_0, Rise_1, Fall_0, Fall_1, Normal);

struct ItemDefine {
  int32_t Id = 0;
  std::string Description;
  int32_t MapID = 0;
  ItemType ItemTypeID{};
  AtlasStructure icon;
  RECORD_MEMBERS(Id, Description, MapID, ItemTypeID, icon);
};

struct LivePropsDefine {
  int32_t ItemID = 0;
  float ReduceRisk = 0;
  std::string effectSpine;
  std::string audioName;
  RECORD_MEMBERS(ItemID, ReduceRisk, effectSpine, audioName);
};

struct SpecialtyDefine {
  int32_t ItemID = 0;
  int32_t Level = 0;
  int32_t Price = 0;
  int32_t Sellprice = 0;
  int32_t BuildingID = 0;
  std::string RiseDes;
  std::string FallDes;
  RECORD_MEMBERS(ItemID, Level, Price, Sellprice, BuildingID, RiseDes, FallDes);
};

struct MarketQuotationDefine {
  // FindMarketMove checks this mark too, so a SpecMark row whose MarketDisType was left at 0 is
  // not taken for Rise_0.
  MarketMark DiscountMark{};
  DiscountType SpecDisType{};
  MarketType MarketDisType{};
  std::string TypeDes;
  // Holds the size without the direction: 0.25 becomes a factor of 1.25 for a rise and 0.75 for a
  // fall.
  float DiscountRate = 0;
  float Probability = 0;
  AtlasStructure LableIamge;
  std::string FontColor;
  std::string EmojiName;
  RECORD_MEMBERS(DiscountMark, SpecDisType, MarketDisType, TypeDes, DiscountRate, Probability, LableIamge, FontColor,
                 EmojiName);
};

struct RiskDefine {
  int32_t Id = 0;
  float RiskDegree = 0;
  float IncreaseRevenue = 0;
  RangeIntValue GDPReward;
  std::vector<RewardItem> PropReward;
  int32_t PropRewardNum = 0;
  int32_t failure = 0;
  std::string Des;
  RECORD_MEMBERS(Id, RiskDegree, IncreaseRevenue, GDPReward, PropReward, PropRewardNum, failure, Des);
};

}  // namespace QuenmarkConfig
