#pragma once

#include "tables/Values.h"

namespace QuenmarkConfig {

RECORD_ENUM(TaskType, Empty, BuildUpgradeCount, LiveCommerceCount, MerchantCount, BeautyContestCount, SpvsrLevelUpCount,
            PVPCount, OfflineRevenueCount, LuckyDrawCount, ReceiveParcel, PVECount);

RECORD_ENUM(RuneType, All, ECom, TimeGift, DailyTask, Explore, Building, PVE, PVP, Friend);

RECORD_ENUM(TargetType, Add, Point);

struct TaskConfigDefine {
  int32_t Day = 0;
  int32_t Task = 0;
  TaskType TypeID{};
  int32_t CompleteNumber = 0;
  std::vector<RewardItem> RewardList;
  AtlasStructure icon;
  std::string desc;
  RECORD_MEMBERS(Day, Task, TypeID, CompleteNumber, RewardList, icon, desc);
};

struct HideTaskDefine {
  uint32_t ID = 0;
  uint32_t CompleteNumber = 0;
  uint32_t Next = 0;
  std::string taskInfo;
  std::string hideTaskSpine;
  std::vector<GlobalsVector3> taskPos;
  AtlasStructure imgPicture;
  std::string spineSkinName;
  RECORD_MEMBERS(ID, CompleteNumber, Next, taskInfo, hideTaskSpine, taskPos, imgPicture, spineSkinName);
};

struct RuneDefine {
  RuneType Order{};
  int32_t ID = 0;
  std::string HD_Path;
  std::vector<QuenmarkConfig::RewardItem> RewardItem;
  std::string Name;
  TargetType Target{};
  int32_t TargetNum = 0;
  std::string TargetExplain;
  float Reward = 0;
  std::string RewardExplain;
  RECORD_MEMBERS(Order, ID, HD_Path, RewardItem, Name, Target, TargetNum, TargetExplain, Reward, RewardExplain);
};

}  // namespace QuenmarkConfig
