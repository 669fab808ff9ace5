/*
 * Turns the building list of the last login into models. The table row gives each building its
 * kind and row id, while the level and the counts come from the server. Production buildings are
 * collected in dicOwnPB, and the other kinds hand themselves over through SetModelToControl.
 */
#include "client/Scripts/UIScript/UIBackGround/UIBackGroundModel.h"

#include <algorithm>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/DataStructure/LoginData.h"
#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "tables/BuildingRow.h"
#include "tables/BuildingTables.h"

using QuenmarkConfig::BuildingType;

UIBackGroundModel::UIBackGroundModel() {
  for (const protoDef::building& building : NetWorkRespond::LastLogin().Buildings) AddBuilding(building);
  // Waits until the whole list is read, so the other buildings are in place wherever they stand in
  // it.
  for (const auto& model : dicOwnPB) Buildings().AddProductBuildingModel(model);
}

const std::vector<QuenmarkConfig::BuildingInitInfoDefine>& UIBackGroundModel::PbloadOrderCfgList() const {
  return ConfigHelper::tableConfig->BuildingInitInfo;
}

void UIBackGroundModel::UpdateAnimalCall() {
  // Copies the sounds, so it has to be called again when the committee's level changes; without a
  // row the old ones stay.
  if (const auto* row = Buildings().GetCurCommitteeDefine()) animalCall = row->animalCall;
}

void UIBackGroundModel::AddBuilding(const protoDef::building& building) {
  if (building.level() == 0) return;
  const auto typeId = static_cast<int32_t>(building.buildingid());
  const auto level = static_cast<int32_t>(building.level());
  // Type and level together find the row, and the models take that row's id.
  const auto* row = FindBuildingRow(*ConfigHelper::tableConfig, building.buildingid(), building.level());
  if (!row) return MyLog::LogError("no row for building {0} at level {1}", building.buildingid(), building.level());
  const int32_t id = row->Id;

  switch (row->Type) {
    case BuildingType::Product:
      // The first entry of a type stays; a repeated one is logged and dropped, so no building gets
      // two models.
      if (std::ranges::any_of(dicOwnPB, [&](const auto& known) { return known->buildTypeId() == typeId; })) {
        return MyLog::LogError("the server lists building {0} twice", typeId);
      }
      dicOwnPB.push_back(std::make_shared<ProductBuildingModel>(
          id, level, static_cast<int32_t>(building.updatecount()), building.coinrate(),
          static_cast<int32_t>(building.supervisorid()), static_cast<int32_t>(building.traininglevel())));
      break;
    case BuildingType::ECom:
      eComId = id;
      std::make_shared<EComBuildingModel>(id, level)->SetModelToControl();
      break;
    case BuildingType::Committee:
      std::make_shared<CommitteeModel>(id, level)->SetModelToControl();
      // Has to follow SetModelToControl, because it asks for the row of the current committee.
      UpdateAnimalCall();
      break;
    case BuildingType::Merchants:
      merchantId = id;
      std::make_shared<MerchantBuildingModel>(id, level)->SetModelToControl();
      break;
  }
}
