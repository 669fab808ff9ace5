/*
 * Finds a stage's table row and opens the stage once the player's GDP is at or above the row's
 * limit.
 */
#include "client/Scripts/UIScript/UIBeautyContest/Stage/BeautyStageController.h"

#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"

const QuenmarkConfig::BeautyStageDefine& UIBeautyStageModel::Row(int32_t stage) {
  // Static, because the getters return references into the row, which must outlive the call.
  static const QuenmarkConfig::BeautyStageDefine none;
  return *ConfigHelper::tableConfig->GetBeautyStageBystage(stage, &none);
}

bool UIBeautyStageModel::IsStageOpen(int32_t stage) const {
  return SystemControl::Get<PlayerSystem>()->GetGdpNum() >= static_cast<uint64_t>(GetStageLimit(stage));
}
