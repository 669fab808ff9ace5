#pragma once

#include "tables/Values.h"

namespace QuenmarkConfig {

struct ArenaDefine {
  uint32_t Id = 0;
  std::string Name;
  uint64_t ConsumeCoin = 0;
  float Bonus = 0;
  uint64_t Unlock = 0;
  RECORD_MEMBERS(Id, Name, ConsumeCoin, Bonus, Unlock);
};

struct CharmCityDefine {
  int32_t Group = 0;
  std::vector<RewardItem> First;
  std::vector<RewardItem> Second;
  std::vector<RewardItem> Third;
  std::vector<RewardItem> Last;
  RECORD_MEMBERS(Group, First, Second, Third, Last);
};

struct CharmCityRankDefine {
  int32_t ranking = 0;
  AtlasStructure RankPhoto;
  RECORD_MEMBERS(ranking, RankPhoto);
};

constexpr uint32_t mostLadderChallenges = 11;  // a day, with the bought ones
constexpr int32_t ladderBoxItem = 13001;       // its count names the stage whose box it is

struct CharmCityStageDataDefine {
  int32_t StageID = 0;
  std::string stageTitle;
  std::string stageTitleName;
  std::vector<int32_t> StageIntegral;
  std::vector<int32_t> Integral;
  std::vector<RewardItem> StageRewardList;
  std::vector<RewardItem> IntegralRewardList;
  std::vector<int32_t> IntegralID;
  std::vector<RewardItem> IntegralBoxRewardList;
  AtlasStructure iconTrophy;
  RECORD_MEMBERS(StageID, stageTitle, stageTitleName, StageIntegral, Integral, StageRewardList, IntegralRewardList,
                 IntegralID, IntegralBoxRewardList, iconTrophy);
};

struct PVEDefine {
  int32_t TypeID = 0;
  int32_t ID = 0;
  int32_t Order = 0;
  std::string PointName;
  std::string Target;
  std::string Name;
  std::vector<QuenmarkConfig::RewardItem> RewardItem;
  std::string RewardExplan;
  bool IsDouble = false;
  bool IsShowReward = false;
  std::vector<KeyInt_ValueString> topic_front;
  std::vector<int32_t> names_front_ID;
  std::vector<std::string> names_front;
  std::string spinePath;
  bool Gender = false;
  AtlasStructure npc_head_pic;
  std::vector<KeyInt_ValueString> topic_front_end;
  std::vector<int32_t> names_front_end_ID;
  std::vector<std::string> names_front_end;
  int32_t unlocklimt = 0;
  int32_t mapPath = 0;
  int32_t Power = 0;
  RECORD_MEMBERS(TypeID, ID, Order, PointName, Target, Name, RewardItem, RewardExplan, IsDouble, IsShowReward,
                 topic_front, names_front_ID, names_front, spinePath, Gender, npc_head_pic, topic_front_end,
                 names_front_end_ID, names_front_end, unlocklimt, mapPath, Power);
};

struct PVERewardDefine {
  int32_t ID = 0;
  std::vector<RewardItem> SpecialRewards;
  bool OnlySingle = false;
  RECORD_MEMBERS(ID, SpecialRewards, OnlySingle);
};

struct PVETypeDefine {
  int32_t TypeID = 0;
  std::string Name;
  std::string Title;
  AtlasStructure Picture;
  int32_t index = 0;
  RECORD_MEMBERS(TypeID, Name, Title, Picture, index);
};

}  // namespace QuenmarkConfig
