/*
 * Shows a building's new stage with its picture and titles, and for a production building also its
 * output, specialty and power. The constructor gathers what may change while the pop-up waits in
 * the queue, and Show puts it on the view after the two-button base has opened it. The building's
 * row is kept by reference, so it must outlive the pop-up.
 */
#include "client/Scripts/UIScript/UIShowRewards/UIBuildingShowRewards.h"

#include <utility>

#include "client/FrameWork/FrameTools/Logger/MyLog.h"
#include "client/FrameWork/Localization/Localization.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/Manager/AudioManager.h"
#include "client/Scripts/UIScript/Building/BuildingController.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsView.h"
#include "tables/BuildingTables.h"

using QuenmarkConfig::BuildingType;

UIBuildingShowRewards::UIBuildingShowRewards(const QuenmarkConfig::BuildingDefine& buildingDefine,
                                             std::string buildingTitleName, std::string redBgTitleText,
                                             RewardItemList rewardItems, ShowRewardsItemType itemType,
                                             ClaimButtons claimButtons)
    : TwoButtonShowRewards(std::move(rewardItems), itemType, std::move(claimButtons)),
      cacheBuildingDefine(buildingDefine),
      buildingTitleName(std::move(buildingTitleName)),
      redBgTitleText(std::move(redBgTitleText)) {
  if (buildingDefine.Type == BuildingType::Product) {
    createGoldDes = Buildings().GetPbModelCreateGoldDes(buildingDefine.Id);
    // Filled for production buildings alone; for the others the sprite stays null and the
    // description empty.
    specSprite = Buildings().GetSpecSpriteByBuildId(buildingDefine.Id);
  } else if (buildingDefine.Type < BuildingType::Product || buildingDefine.Type > BuildingType::Merchants) {
    // The check relies on the order of the enum, from Product up to Merchants. A type outside that
    // range is logged, and the pop-up is still made and shows its rewards.
    MyLog::LogError("建筑转型时，无此建筑类型！！！{0}", static_cast<int32_t>(buildingDefine.Type));
  }
}

void UIBuildingShowRewards::Show() {
  TwoButtonShowRewards::Show();
  View->titles.ShowRedTitleBG();
  View->titles.SetTitleText(redBgTitleText);
  View->titles.SetBuildingTitleText(FormatText(Localization::Get("BuildingName"), buildingTitleName));
  View->middleElement.ShowBuildingSpineRoot(AtlasMgr::Instance().LoadSpriteByAtlas(cacheBuildingDefine.buildingSpine));
  View->effects.ShowWinEffect();

  const bool isProduct = cacheBuildingDefine.Type == BuildingType::Product;
  if (isProduct || cacheBuildingDefine.Type == BuildingType::Committee) {
    PlayShortSound("ui_building_guzhang");
  }
  // The other types have neither a description nor a sprite to show.
  if (!isProduct) return;
  // Both calls need ShowBuildingSpineRoot to have run, as they don't turn on middleElementRoot
  // themselves.
  View->middleElement.ShowProductBuildingAddation(createGoldDes, specSprite);
  View->middleElement.ShowProductBuildingPower(cacheBuildingDefine.Id);
}
