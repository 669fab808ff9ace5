#pragma once

#include <memory>
#include <string>

#include "client/Scripts/UIScript/UIShowRewards/TwoButtonShowRewards.h"

namespace engine {
class Sprite;
}
namespace QuenmarkConfig {
struct BuildingDefine;
}

// What a building brings when it reaches a new stage.
class UIBuildingShowRewards : public TwoButtonShowRewards {
 public:
  UIBuildingShowRewards(const QuenmarkConfig::BuildingDefine& buildingDefine, std::string buildingTitleName,
                        std::string redBgTitleText, RewardItemList rewardItems, ShowRewardsItemType itemType,
                        ClaimButtons claimButtons);
  void Show() override;

 private:
  const QuenmarkConfig::BuildingDefine& cacheBuildingDefine;
  std::string buildingTitleName;
  std::string redBgTitleText;
  // Of a production building, as it was when the rewards were earned.
  std::string createGoldDes;
  std::shared_ptr<const engine::Sprite> specSprite;
};
