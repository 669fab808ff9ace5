/*
 * Describes assorted small rows: modules, red dots, descriptions, counters, names, titles and
 * packages. The enumerations come first, since the records use them as member types, and each
 * record lists its members for the schema. Enumeration members start as value 0, which is the
 * first name of their list.
 */
#pragma once

#include "tables/Values.h"

namespace QuenmarkConfig {

RECORD_ENUM(FucntionModuleType, None, Ecom, BeautyContest, Merchant, CharmCity, PVE, Target, LuckyDraw, SpvsrPieces,
            OfflineRevenue, DailyTask, DailyGift, BuildingUpgrade);

// Numbered apart from FucntionModuleType although some names recur: Target is 0 here and 6 there,
// so numbers must not be exchanged between the two.
RECORD_ENUM(ModuleType, Target, LuckyDraw, SecretShop, DailyTask, ChestTask, HiddenTask, RuneActive, RuneCombine,
            SignIn, BuySkin, LiveCommerce, HiddenSpvsr, BeautyContest, MerchantClear, CharmCity, MyBuild, HelpBuild,
            FriendQuest, IslandUnlock, IslandGoldBar, IslandSuitPiece, SupervisorLevelUp, SupervisorSkinChanged,
            MerchantAuction, ChangeSkin, IslandBuildingUpgrade, PVEChallenge, PVETraining, Arena, Explore);

RECORD_ENUM(DescriptionType, EcomDes, EcomMarket, Explain, Record, BuildTower);

// NameOf returns the names exactly as spelled here, so a changed spelling changes that text.
RECORD_ENUM(TitleType, Title, VillageCheif);

RECORD_ENUM(AddationType, None, All);

struct ModulesDefine {
  // Within this struct ModuleType means this member, which hides the enumeration of that name; its
  // type is FucntionModuleType.
  FucntionModuleType ModuleType{};
  std::string Name;
  std::string EventID;
  RECORD_MEMBERS(ModuleType, Name, EventID);
};

struct RedDotDefine {
  int32_t moduleID = 0;
  ModuleType moduleType{};
  std::string path;
  RECORD_MEMBERS(moduleID, moduleType, path);
};

struct DescriptionDefine {
  // The type is written with its namespace because the member takes the same name, and an
  // unqualified use would change its meaning within the struct.
  QuenmarkConfig::DescriptionType DescriptionType{};
  std::string DescriptionTitle;
  std::string DescriptionEntry;
  RECORD_MEMBERS(DescriptionType, DescriptionTitle, DescriptionEntry);
};

struct CounterDefine {
  int32_t typeID = 0;
  int32_t totalCount = 0;
  int32_t refreshInterval = 0;
  RECORD_MEMBERS(typeID, totalCount, refreshInterval);
};

struct RandomNameDefine {
  std::string FirstName;
  std::string LastName;
  RECORD_MEMBERS(FirstName, LastName);
};

struct OfflineInfoDefine {
  int32_t ID = 0;
  AtlasStructure Image;
  std::string Content;
  RECORD_MEMBERS(ID, Image, Content);
};

struct TitleConfigDefine {
  int32_t id = 0;
  std::string desc;
  std::string title;
  TitleType type{};
  AddationType buffType{};
  float additionalNum = 0;
  RECORD_MEMBERS(id, desc, title, type, buffType, additionalNum);
};

struct PackageConfigDefine {
  int32_t time = 0;
  std::vector<RewardItem> rewards;
  int32_t diamondCost = 0;
  RECORD_MEMBERS(time, rewards, diamondCost);
};

}  // namespace QuenmarkConfig
