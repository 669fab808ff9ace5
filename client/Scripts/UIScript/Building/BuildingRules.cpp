/*
 * Decides whether a building may be built or upgraded, and looks up what that takes.
 * NewOrUpgradeBuild checks in turn the maximum level, the unlock limit, the GDP and the gold, and
 * stops at the first that fails. The lookups have two sources: a production building reads the
 * table of its type's steps, all others read their own row and ignore the level passed in.
 */
#include <algorithm>

#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIRemindMessage/Message.h"
#include "tables/BuildingTables.h"
#include "tables/TableConfig.h"

using QuenmarkConfig::BuildingType;

// A building without stages stands at its level; a production building of `level` steps stands one row above.
bool BuildingController::NewOrUpgradeBuild(int32_t buildId, int32_t level, bool isMessagePush, int32_t curLevel) const {
  const auto* row = buildId < 1 ? nullptr : GetBuildingDefine(buildId);
  const auto* player = SystemControl::Get<PlayerSystem>();
  if (!row || !player) return false;
  // Only the maximum level and the GDP are reported to the player; a refusal for the unlock limit
  // or for gold is silent.
  if (BuildIsMaxLevel(buildId, level)) {
    if (isMessagePush) Message::PushKey("BuildingLvReachedHigh", row->buildName);
    return false;
  }
  const int32_t committeeLevel = committeeModel ? committeeModel->level : 0;
  // The committee waits for production buildings, all others wait for the committee, whose level
  // counts as 0 while there is none.
  const int32_t standing = row->Type == BuildingType::Committee ? GetCurUnlockPbNum() : committeeLevel;
  // After 4 steps a production building stands at row 5, so its next limit is in row 6, hence the
  // 2.
  if (standing < GetBuildUpgradeLimit(buildId, level + 2)) return false;

  // A `curLevel` of 0 means a building without stages or one not yet built, whose next row is
  // `level` + 1. A production building with 4 steps takes its price from row 6.
  const int32_t next = level + (curLevel == 0 ? 1 : 2);
  const std::string cost = GetBuildCost(buildId, next);
  const std::string gdp = GetBuildLimitGdp(buildId, next);
  // A missing row or step gives empty texts, and the answer is no before they are turned into
  // numbers.
  if (cost.empty() || gdp.empty()) return false;
  if (player->GetGdp() < TokenNum(gdp)) {
    if (isMessagePush) Message::PushKey("PbLvReachedHighIncreaseGDP");
    return false;
  }
  return player->GetGold() >= TokenNum(cost);
}

bool BuildingController::BuildIsMaxLevel(int32_t buildId, int32_t level) const {
  const auto* row = GetBuildingDefine(buildId);
  if (!row) return false;
  // A production building is at its end when its row names no next one, whatever its level.
  // Otherwise the level must be above the type's maximum: with a maximum of 5, level 5 still
  // passes and 6 doesn't.
  return (row->Type == BuildingType::Product && row->nextBuildID < 1) || level > GetBuildLeveMax(row->Type);
}

std::string BuildingController::GetBuildCost(int32_t buildId, int32_t level) const {
  const auto* row = GetBuildingDefine(buildId);
  if (!row) return {};
  if (row->Type != BuildingType::Product) return row->GoldConsume;
  const auto* step = GetPbLevelDefineByTypeId(row->typeID, level);
  return step ? step->Cost : std::string();
}

std::string BuildingController::GetBuildLimitGdp(int32_t buildId, int32_t level) const {
  const auto* row = GetBuildingDefine(buildId);
  if (!row) return {};
  if (row->Type != BuildingType::Product) return row->GDPLimit;
  const auto* step = GetPbLevelDefineByTypeId(row->typeID, level);
  return step ? step->GDPLimit : std::string();
}

// A missing row or step gives 0, a limit that is met even without a committee.
int32_t BuildingController::GetBuildUpgradeLimit(int32_t buildId, int32_t level) const {
  const auto* row = GetBuildingDefine(buildId);
  if (!row) return 0;
  if (row->Type != BuildingType::Product) return row->TransformationLimit;
  const auto* step = GetPbLevelDefineByTypeId(row->typeID, level);
  return step ? step->Unlocklimt : 0;
}

std::string BuildingController::GetCommitteeNameLvByLv(int32_t level) const {
  for (const auto& row : ConfigHelper::tableConfig->Building) {
    if (row.Type != BuildingType::Committee || row.buildLevel != level) continue;
    const auto* committee = ConfigHelper::tableConfig->GetCommitteeById(row.Id);
    return committee ? committee->name_lv : std::string();
  }
  return {};
}
