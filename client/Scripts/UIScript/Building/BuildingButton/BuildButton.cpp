/*
 * Fills the sign for one building id with the name from its table row and the price that
 * BuildingController gives, and hands the click to the caller's function.
 */
#include "client/Scripts/UIScript/Building/BuildingButton/BuildButton.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "engine/draw/Label.h"
#include "engine/scene/Type.h"
#include "tables/BuildingTables.h"

COMPONENT(BuildButton, engine::Component, FIELD(buildBtn), FIELD(buildNameTxt), FIELD(costTxt),
          OPTIONAL_FIELD(limitGdpTxt), FIELD(isViewGdp))

void BuildButton::SetInfo(int32_t id, std::function<void()> func) {
  const BuildingController& buildings = Buildings();
  const auto* row = buildings.GetBuildingDefine(id);
  // An unknown id leaves the sign and its click as they were; GetBuildingDefine has already
  // written the error line.
  if (!row) return;
  buildId = id;
  buildingType = row->Type;
  UIUtils::ButtonAddListener(buildBtn, std::move(func));
  buildNameTxt->SetText(row->buildName);
  // Nothing stands here yet, so the price is that of level 1.
  costTxt->SetText(ConvertTokenTools::ConverToString(buildings.GetBuildCost(id, 1)));
  if (isViewGdp && limitGdpTxt) {
    limitGdpTxt->SetText(ConvertTokenTools::ConverToString(buildings.GetBuildLimitGdp(id, 1)));
  }
}
