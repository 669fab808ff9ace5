/*
 * Finds the config row of a building through the controller. The row is looked up by `buildid` on
 * each call and not kept, so the answers follow as soon as that id changes.
 */
#include "client/Scripts/UIScript/Building/BuilingModel/BuildingModel.h"

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "tables/BuildingTables.h"

const QuenmarkConfig::BuildingDefine* BuildingModel::GetCurBuildDefine() const {
  return Buildings().GetBuildingDefine(buildid);
}

// Gives the same row as GetCurBuildDefine but logs a missing one, with the present `buildid` in
// the message.
const QuenmarkConfig::BuildingDefine* BuildingModel::GetNextBuildingDefine() const {
  const auto* row = GetCurBuildDefine();
  if (!row) MyLog::LogError("未找到该建筑下一级配置，下一级ID为：" + std::to_string(buildid));
  return row;
}

int32_t BuildingModel::buildTypeId() const {
  const auto* row = GetCurBuildDefine();
  return row ? row->typeID : 0;
}
