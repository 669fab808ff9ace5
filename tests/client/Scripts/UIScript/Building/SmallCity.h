/*
 * Fills the tables with a few buildings whose numbers are easy to work out by hand. Fill writes
 * the building rows of every type through one lambda, then the farm's stages and steps and the
 * click settings, and builds the indexes last, when all rows are in place. Building and
 * ProductBuildingLevel are appended to while the other tables are replaced, so a second call on
 * the same tables would double those rows.
 */
#pragma once

#include "tables/BuildingTables.h"
#include "tables/GeneralTables.h"
#include "tables/TableConfig.h"

// One building of each kind: a farm with stages of 3, 4 and 1 steps, a market, a committee and a trade office.
namespace SmallCity {

// Unscoped, so that a type and a level add up to a row's id without a cast: Farm + 2 is 11002.
enum Type : int32_t { Farm = 11000, Market = 18000, Office = 19000, Committee = 20000 };

inline void Fill(QuenmarkConfig::TableConfig& tables) {
  using Kind = QuenmarkConfig::BuildingType;
  // The market's level 2, for example, gets Id 18002, GoldConsume "200", GDPLimit "20" and
  // nextBuildID 18003. The last level has nextBuildID 0, which ends the chain.
  const auto add = [&](int32_t type, Kind kind, int32_t levels, const char* name) {
    for (int32_t level = 1; level <= levels; ++level) {
      tables.Building.push_back({.Id = type + level,
                                 .typeID = type,
                                 .Type = kind,
                                 .buildName = name,
                                 .buildLevel = level,
                                 .GoldConsume = std::to_string(level * 100),
                                 .TransformationLimit = level,
                                 .GDPLimit = std::to_string(level * 10),
                                 .nextBuildID = level < levels ? type + level + 1 : 0,
                                 .RewardList = {{1002, level}},
                                 .BookHeadRewardList = {{1002, 7}}});
    }
  };
  add(Farm, Kind::Product, 3, "Farm");
  add(Market, Kind::ECom, 3, "Market");
  add(Office, Kind::Merchants, 3, "Office");
  add(Committee, Kind::Committee, 3, "Committee");
  tables.BuildType = {{Farm}};
  // The steps 3 + 4 + 1 make 8, the number of level rows written below; change both together.
  tables.ProductBuilding = {{Farm + 1, 3, 0.5f, 100}, {Farm + 2, 4, 0.5f, 100}, {Farm + 3, 1, 0.5f, 100}};
  for (int32_t level = 1; level <= 8; ++level) {
    tables.ProductBuildingLevel.push_back({.TypeID = Farm,
                                           .Cost = std::to_string(level * 10),
                                           .CurrentLevel = level,
                                           .GoldAddition = "2",
                                           .GDPAddition = "5",
                                           .GDPLimit = std::to_string(level - 1),
                                           .Unlocklimt = level < 5 ? 1 : 2,
                                           .Power = level * 3});
  }
  tables.General = {{.General_Type = QuenmarkConfig::GeneralType::ConnectingClick,
                     .Int_Arg0 = 5,
                     .Float_Arg0 = 1,
                     .FloatList_Arg0 = {0, 5}}};
  tables.BuildIndexes();
}

}  // namespace SmallCity
