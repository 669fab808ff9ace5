#pragma once

#include <cstdint>

#include "engine/scene/Component.h"

class MyButton;
class UIIslandDevelopmentModel;
class UIIslandDevelopmentView;
namespace engine {
class ClipPlayer;
class Label;
}  // namespace engine

// A site of the island: its price until it is built, then the building with what can be done there.
class IslandBuildingView : public engine::Component {
 public:
  engine::Ref<engine::Label> LV;
  engine::Ref<engine::Label> costText;
  engine::Ref<engine::Node> tooDear;  // the gray ground of a price that can't be paid
  engine::Ref<MyButton> upgradeBtn;
  engine::Ref<MyButton> unlockBtn;
  engine::Ref<MyButton> buildingBtn;
  engine::Ref<MyButton> GetRewardsBtn;
  engine::Ref<engine::ClipPlayer> ani;

  void Awake() override;
  void UIInit(UIIslandDevelopmentView& window, UIIslandDevelopmentModel& island, int32_t type);

 private:
  static constexpr int32_t noNextLevel = -1;

  void UIUpdate();
  bool CanPay() const;
  void OnUnlockBtnClick();
  void ShowSmook();
  void OnUpgradeClick();
  void OnBuildingBtnClick();
  void GetRewardBtnCallBack(int32_t num);

  engine::Ref<UIIslandDevelopmentView> view;
  UIIslandDevelopmentModel* model = nullptr;  // until UIInit
  int32_t typeID = 0;
  int32_t lv = 0;  // as drawn: behind the model's while the smoke stands
  bool isGetReward = false;
  int32_t upgradeCost = noNextLevel;
};
