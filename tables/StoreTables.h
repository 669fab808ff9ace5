/*
 * Declares the rows of the tables for the store, VIP rewards, policies, the secret shop, sign-in
 * and draws. TableConfig keeps a list of each and finds rows by their ID or day, except for
 * VIPRewards, which has no lookup and has to be searched through its list.
 */
#pragma once

#include "tables/Values.h"

namespace QuenmarkConfig {

RECORD_ENUM(StoreItemType, Diamond, Item, Income, VIP);

RECORD_ENUM(CostType, Money, Diamond, AD);

struct StoreDefine {
  int32_t ID = 0;
  StoreItemType ItemType{};
  // SectionOf casts this to StoreSection, so 2 gives Immediate; a value outside 0 to 3 gives no
  // named section.
  int32_t TitleID = 0;
  std::string TitleName;
  // The type is qualified because the member has the same name, which hides the type inside the
  // struct.
  std::vector<QuenmarkConfig::RewardItem> RewardItem;
  std::string Name;
  int32_t Number = 0;
  AtlasStructure Icon;
  float Price = 0;
  QuenmarkConfig::CostType CostType{};
  std::string Tag;
  RECORD_MEMBERS(ID, ItemType, TitleID, TitleName, RewardItem, Name, Number, Icon, Price, CostType, Tag);
};

struct VIPRewardsDefine {
  int32_t ID = 0;
  int32_t DayID = 0;
  std::vector<RewardItem> Day1RewardItem;
  std::vector<RewardItem> Day2RewardItem;
  int32_t AllDay = 0;
  RECORD_MEMBERS(ID, DayID, Day1RewardItem, Day2RewardItem, AllDay);
};

struct PolicyDefine {
  int32_t Id = 0;
  std::string name;
  std::string descTitle;
  std::string descContent;
  std::vector<RewardItem> RewardList;
  int32_t Cost = 0;
  AtlasStructure CloseIcon;
  RECORD_MEMBERS(Id, name, descTitle, descContent, RewardList, Cost, CloseIcon);
};

struct SecretShopItemDefine {
  int32_t ID = 0;
  std::string name;
  std::string descContent;
  QuenmarkConfig::RewardItem RewardItem;
  int32_t Cost = 0;
  RECORD_MEMBERS(ID, name, descContent, RewardItem, Cost);
};

struct SecretShopUnlockDefine {
  int32_t Id = 0;
  // Read according to the row's SecretShopCondition. With 5, a GDP of 5 is enough for Gdp, but
  // Chapter needs a stage order of 6.
  int32_t UnlockValues = 0;
  std::string unlockDes;
  std::string unlockSceneWords;
  std::string lockSceneWords;
  RECORD_MEMBERS(Id, UnlockValues, unlockDes, unlockSceneWords, lockSceneWords);
};

struct SignInConfigDefine {
  uint32_t Day = 0;
  std::vector<RewardItem> RewardList;
  std::string desc;
  int32_t itemID = 0;
  std::string name;
  RECORD_MEMBERS(Day, RewardList, desc, itemID, name);
};

struct LuckDrawDefine {
  uint32_t ID = 0;
  RewardItem Reward;
  float Probability = 0;
  RECORD_MEMBERS(ID, Reward, Probability);
};

struct PresentDefine {
  int32_t id = 0;
  int32_t value = 0;
  RECORD_MEMBERS(id, value);
};

}  // namespace QuenmarkConfig
