/*
 * Answers questions about buildings by joining the config tables with the models the controller
 * holds. The tables tell what a building is and what belongs to it, the models what the player has
 * built and what it earns. A miss gives false, 0, "0" or an empty text, so callers needn't check
 * for a row or model first. DoFlySpecialty and BuildUpdate are the two that act: one starts an
 * effect, the other passes an update on to the model.
 */
#include <algorithm>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/ConfigTool/ConfigTool.h"
#include "client/Scripts/FXManager/FXManager.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIBackGround/UIBackGround.h"
#include "tables/BuildingTables.h"
#include "tables/ItemTables.h"
#include "tables/TableConfig.h"

using QuenmarkConfig::BuildingType;

bool BuildingController::IsPlotTarget(int32_t buildTypeId, int32_t level) const {
  const auto& rows = ConfigHelper::tableConfig->Building;
  // Searches from the end, so the type's last row in the table is the one used to find the model.
  const auto last =
      std::find_if(rows.rbegin(), rows.rend(), [&](const auto& row) { return row.typeID == buildTypeId; });
  const BuildingModel* model = last == rows.rend() ? nullptr : FindModel(*last);
  // A level below 1 asks only whether the building stands. Level 3 is met from model level 3 on.
  return model && (level < 1 || model->level >= level);
}

// Counts the places in the table that hold a production building, whether or not the player has
// built there.
int32_t BuildingController::GetPbCount() const {
  return static_cast<int32_t>(
      std::ranges::count_if(ConfigHelper::tableConfig->BuildingInitInfo, [this](const auto& place) {
        const auto* row = GetBuildingDefine(place.ID);
        return row && row->Type == BuildingType::Product;
      }));
}

// The first row for the building wins; 0 means it has no specialty.
int32_t BuildingController::GetSpecialtyIdByBuildingId(int32_t buildingId) const {
  for (const auto& row : ConfigHelper::tableConfig->Specialty) {
    if (row.BuildingID == buildingId) return row.ItemID;
  }
  return 0;
}

AtlasMgr::Sprite BuildingController::GetSpecSpriteByBuildId(int32_t buildingId) const {
  return ConfigTool::Instance().ItemTools.GetSpriteByItemID(GetSpecialtyIdByBuildingId(buildingId));
}

void BuildingController::DoFlySpecialty(const QuenmarkConfig::BuildingDefine& cfg) const {
  // Specialties fly to the ECom building, so nothing happens until the city has one.
  if (cfg.Type != BuildingType::Product || !eComBuildingModel) return;
  const int32_t itemID = GetSpecialtyIdByBuildingId(cfg.Id);
  const auto* item = ConfigTool::Instance().ItemTools.GetItemDefineByItemID(itemID);
  const auto* specialty = ConfigHelper::tableConfig->GetSpecialtyByItemID(itemID);
  const UIBaseBuilding* view = GetBuildingViewById(cfg.Id);
  BackGroundController& city = BackGroundController::Instance();
  FXManager* effects = FXManager::Instance();
  // The effect needs both ends and all its texts, so a single missing part drops it without a
  // message.
  if (!item || !specialty || !view || !city.uiBackGround || !effects) return;
  effects->DoFlySpecialty(view->parentRectTransform(), city.uiBackGround->node, city.GetEcomPos(), item->Description,
                          std::to_string(specialty->Level), GetSpecSpriteByBuildId(cfg.Id));
}

std::string BuildingController::GetPbModelCreateGoldDes(int32_t buildingId) const {
  const ProductBuildingModel* model = GetPbModelById(buildingId);
  if (!model) return {};
  // Without an earlier rate the present one stands in and the gain is nothing. From 100 to 150 the
  // text gets 100 and 50.
  const TokenNum before = model->LastCoinRate.value_or(model->CoinRate);
  return Localization::Get("CreateGoldDes", before.TokenCountText(), (model->CoinRate - before).TokenCountText());
}

// Sums the plain rates without the supervisor or income factor: rates of 10 and 20 over 60 seconds
// give 1800.
TokenNum BuildingController::GetCurPBGold(int32_t second) const {
  TokenNum gold;
  for (const auto& model : pbModels) gold = gold + model->CoinRate * second;
  return gold;
}

std::string BuildingController::GetCoinRateByBuildTypeID(int32_t typeID) const {
  const ProductBuildingModel* model = FindPbModel(typeID);
  return model ? model->CoinRate.TokenCountText() : "0";
}

int32_t BuildingController::GetPowerByBuildTypeID(int32_t typeID, int32_t BuildLevel) const {
  const auto* row = GetPbLevelDefineByTypeId(typeID, BuildLevel);
  return row ? row->Power : 0;
}

// What happens depends on the model: a production building redraws itself, the others ask the
// server for their next level.
void BuildingController::BuildUpdate(int32_t buildId) const {
  if (BuildingModel* model = GetBuildingModelById(buildId)) model->BuildingUpdate();
}
