#pragma once

#include <cstdint>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"

namespace QuenmarkConfig {
struct BuildingDefine;
}

// A building that stands in the city. Each level has a row of its own, whose id is that of the building's type plus the
// level.
class BuildingModel : public BaseModel {
 public:
  int32_t buildid = 0;   // the row of the present level
  int32_t curLevel = 0;  // a production building's stage, from 1; 0 for all others
  int32_t level = 0;     // of a production building: the steps of all its stages so far

  int32_t buildTypeId() const;  // 0 without a row
  const QuenmarkConfig::BuildingDefine* GetCurBuildDefine() const;
  // The row of the level that was just reached, when `buildid` is set already: its price is the one to pay.
  const QuenmarkConfig::BuildingDefine* GetNextBuildingDefine() const;

  // Asks for the next level, or shows what an answer has changed.
  virtual void BuildingUpdate() = 0;
  // Whether the next step is allowed now; told to the player on demand when it isn't.
  virtual bool GoldIsViewUpgradeBtn(bool isMessagePush) = 0;
  bool GDPIsViewUpgradeBtn(bool isMessagePush) { return GoldIsViewUpgradeBtn(isMessagePush); }
};
