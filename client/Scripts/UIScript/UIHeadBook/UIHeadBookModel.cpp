#include "client/Scripts/UIScript/UIHeadBook/UIHeadBookModel.h"

#include <algorithm>

#include "client/FrameWork/FrameTools/RunOnce.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Network/Request/UIHeadBook.h"
#include "protocol/achievement.pb.h"
#include "tables/BuildingTables.h"
#include "tables/TableConfig.h"

void UIHeadBookModel::GetAchievementBook(std::function<void()> callBack) {
  GetAchievementBookCallBack = std::move(callBack);
  NetWorkRequest::GetAchievementBook();
}

static HandBookLevel MakeLevel(const protoDef::achievementBookInfo& info) {
  HandBookLevel level{static_cast<int32_t>(info.buildinglevel()), {}};
  for (const auto& type : ConfigHelper::tableConfig->BuildType) {
    auto entry = std::make_shared<PetItemInfo>(PetItemInfo{level.BuildLevel, type.typeID});
    for (const auto& detail : info.detail()) {
      if (static_cast<int32_t>(detail.buildingid()) == type.typeID) entry->isGetReward = detail.reward();
    }
    level.PetCellInfoList.push_back(std::move(entry));
  }
  return level;
}

void UIHeadBookModel::ResGetAchievementBook(const protoDef::resGetAchievementBook& answer) {
  HandBookInfoList.clear();
  for (const auto& info : answer.achievementbookinfo()) HandBookInfoList.push_back(MakeLevel(info));
  std::ranges::sort(HandBookInfoList, {}, &HandBookLevel::BuildLevel);
  if (GetAchievementBookCallBack) GetAchievementBookCallBack();
}

void UIHeadBookModel::AchievementBookReward(int32_t buildingID, int32_t buildingLevel, std::function<void()> callBack) {
  AchievementBookRewardCallBack = std::move(callBack);
  NetWorkRequest::AchievementBookReward(buildingID, buildingLevel);
}

void UIHeadBookModel::ResAchievementBookReward() { RunOnce(AchievementBookRewardCallBack); }
