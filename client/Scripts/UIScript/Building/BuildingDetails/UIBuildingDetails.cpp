/*
 * Fills the window that lists what a building's next step asks for: the unlock condition, the gold
 * and the GDP. Refresh drives it all. It takes the row id and the optional present level the
 * window was opened with, finds the config row, lets ShowBuilding and ShowUnlock draw their parts,
 * then writes gold and GDP itself. Limits and prices come from the controller, and each condition
 * goes through Show, which colours it by whether it is met.
 */
#include "client/Scripts/UIScript/Building/BuildingDetails/UIBuildingDetails.h"

#include "client/FrameWork/Localization/Localization.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/System/PlayerSystem/PlayerSystem.h"
#include "client/Scripts/System/SystemControl.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "engine/draw/Label.h"
#include "engine/scene/Type.h"
#include "tables/BuildingTables.h"
#include "tables/TableConfig.h"

COMPONENT(UIBuildingDetails, UIBase, FIELD(closeBtn), FIELD(titleTxt), FIELD(product), FIELD(committee), FIELD(Ecom),
          FIELD(Explore), FIELD(goldTxt), FIELD(gdpTxt), FIELD(committeeTitleTxt), FIELD(committeeLimitTxt),
          FIELD(power), FIELD(coinRate), FIELD(avater), FIELD(committeeBg))

using QuenmarkConfig::BuildingType;

// Both colours are looked up as text in the localization table and parsed, so they can be changed
// there without touching code.
static void Show(engine::Label* label, const std::string& text, bool isMet) {
  engine::Color color;
  engine::ParseColor(Localization::Get(isMet ? "TextNormalColor" : "TextColor"), color);
  label->SetText(text);
  label->SetColor(color);
}

void UIBuildingDetails::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(closeBtn, [this] { CloseUIBase(); });
}

void UIBuildingDetails::SetViewToControl() { Buildings().uiBuildingDetails = this; }

// Locks the button once closing has begun, so another click can't call CloseUIBase again. Refresh
// unlocks it.
void UIBuildingDetails::OnClosing() { closeBtn->SetInteractable(false); }

void UIBuildingDetails::Refresh() {
  // Comes before the early return, so the window can be closed even when there is no row to show.
  closeBtn->SetInteractable(true);
  const BuildingController& buildings = Buildings();
  const auto* id = Data<int32_t>();
  const auto* present = Type<int32_t>();
  const auto* row = id ? buildings.GetBuildingDefine(*id) : nullptr;
  if (!row) return;
  const bool isBuilt = present || row->buildLevel > 1;  // the committee gives its next row
  titleTxt->SetText(Localization::Get(isBuilt ? "UpgradeConditions" : "BuildConditions"));
  // Without a present level the building counts as level 1 for its power and its unlock limit.
  const int32_t level = present ? *present : 1;
  ShowBuilding(*row, level);
  ShowUnlock(*row, buildings.GetBuildUpgradeLimit(*id, level + 1));

  // With present level 3, limit, cost and GDP are all read for step 4. Without one, cost and GDP
  // are read for step 1 but the limit above for step 2. The step matters to production buildings
  // only, as the others take all three from their row.
  const int32_t asked = present ? level + 1 : level;
  const TokenNum cost = buildings.GetBuildCost(*id, asked);
  const TokenNum gdp = buildings.GetBuildLimitGdp(*id, asked);
  const PlayerSystem& player = *SystemControl::Get<PlayerSystem>();
  Show(goldTxt, ConvertTokenTools::ConverToString(cost), player.GetGold() >= cost);
  Show(gdpTxt, ConvertTokenTools::ConverToString(gdp), player.GetGdp() >= gdp);
}

void UIBuildingDetails::ShowBuilding(const QuenmarkConfig::BuildingDefine& row, int32_t level) {
  const BuildingController& buildings = Buildings();
  // Sets all four panels each time, so one left on by an earlier building goes off. At most one
  // stays on.
  product->SetActive(row.Type == BuildingType::Product);
  committee->SetActive(row.Type == BuildingType::Committee);
  Ecom->SetActive(row.Type == BuildingType::ECom);
  Explore->SetActive(row.Type == BuildingType::Merchants);
  if (row.Type == BuildingType::Product) {
    // Power is that of the level passed in, while the coin rate is read from the standing model
    // and shows "0" when there is none.
    power->SetText(Localization::Get("PVPPlayerPower", buildings.GetPowerByBuildTypeID(row.typeID, level)));
    coinRate->SetText(Localization::Get("GoldOutPut", buildings.GetCoinRateByBuildTypeID(row.typeID)));
    avater->SetSprite(AtlasMgr::Instance().LoadSpriteByAtlas(row.BookHeadAvater));
  } else if (row.Type == BuildingType::Committee) {
    const auto* picture = ConfigHelper::tableConfig->GetCommitteeById(row.Id);
    // A committee row without a picture clears the sprite, so the one shown before doesn't stay.
    committeeBg->SetSprite(picture ? AtlasMgr::Instance().LoadSpriteByAtlas(picture->detailIcon) : nullptr);
    committeeBg->SetNativeSize();
  }
}

// The committee needs other buildings, all others need the committee.
void UIBuildingDetails::ShowUnlock(const QuenmarkConfig::BuildingDefine& row, int32_t limit) {
  const BuildingController& buildings = Buildings();
  if (row.Type == BuildingType::Committee) {
    committeeTitleTxt->SetText(Localization::Get("BuildingUnlockLimit"));
    // The limit counts unlocked production buildings here: with 3 unlocked and a limit of 4 the
    // condition shows as unmet. NewOrUpgradeBuild compares the same two numbers.
    Show(committeeLimitTxt, Localization::Get("BuildingCount", limit), buildings.GetCurUnlockPbNum() >= limit);
  } else {
    committeeTitleTxt->SetText(Localization::Get("GovernmentCentre", "\n", limit));
    const auto& committeeModel = buildings.committeeModel;
    // The limit is a committee level here, shown by that level's name. Without a committee the
    // condition is unmet, whatever the limit.
    Show(committeeLimitTxt, buildings.GetCommitteeNameLvByLv(limit), committeeModel && committeeModel->level >= limit);
  }
}
